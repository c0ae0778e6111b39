#pragma once

#include "animation3d/body/BodyPose.h"
#include "engine/ModelFormat.h"
#include "view3d/PlayerParts.h"

#include <array>
#include <span>

/// Turns the numbers of a pose into the places of a body's bones: knees and elbows follow from where feet and hands
/// are. It fits any build. The tool that makes the models uses it, too.
class BodyPoser
{
public:
    static constexpr std::size_t BONES = std::size_t(BodyBone::Count);
    using Joints = std::array<Vector3, BONES>;

    explicit BodyPoser(const Joints& rest); ///< metres
    explicit BodyPoser(std::span<const ModelFormat::Bone, BONES> bones);

    void Take(const BodyPose& pose);
    /// How much lower his hips would have to be for both feet to reach their places on the ground: 0 when they do.
    float Missing(const BodyPose& pose);

    /// Rows, and a box that he fits into.
    const ModelFormat::Pose& Pose() const { return m_Pose; }
    Vector3 Place(BodyBone bone) const { return m_Places[std::size_t(bone)]; } ///< a joint
    float Size() const { return m_Size; }                                      ///< 1 for a man

private:
    /// Its columns.
    struct Matrix
    {
        Vector3 X{1, 0, 0};
        Vector3 Y{0, 1, 0};
        Vector3 Z{0, 0, 1};

        Vector3 operator*(Vector3 v) const { return X * v.x + Y * v.y + Z * v.z; }
        Matrix operator*(const Matrix& b) const { return {*this * b.X, *this * b.Y, *this * b.Z}; }
        Matrix Inverse() const { return {{X.x, Y.x, Z.x}, {X.y, Y.y, Z.y}, {X.z, Y.z, Z.z}}; }
    };
    struct Limb
    {
        Vector3 Upper; ///< directions
        Vector3 Lower;
    };
    static Matrix Turned(BodyPose::Turn turn);
    static Matrix Frame(Vector3 along, Vector3 fold);
    static Matrix About(Vector3 axis, float degrees);
    static Limb Bent(Vector3 from, Vector3 to, float upper, float lower, Vector3 pole);

    Limb AboveGround(Vector3 from, Limb limb, const float (&lengths)[2], float beyond, float thick) const;

    static std::size_t Index(BodyBone bone, int side) { return std::size_t(bone) + std::size_t(side); }
    Vector3 Rest(BodyBone bone, int side) const { return m_Rest[Index(bone, side)]; }
    Vector3& At(BodyBone bone, int side = 0) { return m_Places[Index(bone, side)]; }
    Matrix& Turning(BodyBone bone, int side = 0) { return m_Turns[Index(bone, side)]; }
    void Hang(BodyBone bone, BodyBone parent, const Matrix& turn, int side = 0, int parentSide = 0);
    Vector3 Sized(Vector3 place, int side) const;
    static Matrix FootTurn(const BodyPose::Foot& foot, int side);
    Vector3 Ankle(const BodyPose::Foot& foot, int side) const;
    void PoseTrunk(const BodyPose& pose);
    void PoseArm(const BodyPose::Arm& arm, int side);
    void PoseLeg(const BodyPose::Foot& foot, int side);
    void Finish();

    Joints m_Rest;
    float m_Size;
    float m_Lower;  ///< how much so his trunk is, before he is made smaller
    float m_Arm[2]; ///< lengths
    float m_Leg[2];
    Matrix m_RestArm[2][2]; ///< upper arms and forearms of both sides
    Matrix m_RestLeg[2][2];
    std::array<Vector3, BONES> m_Places;
    std::array<Matrix, BONES> m_Turns;
    ModelFormat::Pose m_Pose{};
};
