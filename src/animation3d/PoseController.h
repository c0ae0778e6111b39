#pragma once

#include "engine/Component.h"
#include "engine/ModelFormat.h"

#include <vector>

class ObjectView;

/// Gives a player in the 3D view the pose that was chosen for him, and keeps the choice in the board. What changes it
/// there marks the project as edited. On animated boards players just stand.
class PoseController : public Component
{
public:
    void SetPose(int poseIndex); ///< 0: he stands as he likes
    /// The same, by hand.
    void ChoosePose(int poseIndex);
    void SetMirrored(bool isMirrored); ///< left and right change sides
    int GetCurrentStaticPose() const { return m_Pose; }
    bool GetMirroredState() const { return m_IsMirrored; }
    /// Those that suit him, 0 first: a goalkeeper has others, and in basketball, too.
    std::vector<int> PossiblePoses() const;

    /// A pose of the moment. His box to tap on and his eyes go along.
    void Show(const ModelFormat::Pose& pose);

private:
    std::shared_ptr<ObjectView> StillView() const; ///< none on an animated board and in previews
    void Show();

    int m_Pose = 0;
    bool m_IsMirrored = false;
};
