#pragma once

#include "board/AnimatedObjectView.h"
#include "engine/Color.h"

#include <QByteArray>

#include <optional>

class FieldModel;
class Picture;
struct Sprite;

/// A training item, a ball or a picture of the user's own on one board.
class ItemView : public AnimatedObjectView
{
public:
    static constexpr int MAX_SIZE = 90;
    static constexpr int MIN_SIZE = -9;
    static constexpr int ROTATION_ANGLE = 45;
    static constexpr float MAX_3D_SIZE_MULTIPLIER = 10.0f;

    /// The picture of a custom item. Copies share it.
    struct CustomProperties
    {
        static constexpr float BILLBOARD_SCALE_FACTOR_3D = 0.6f;
        static constexpr float DEFAULT_3D_LOCAL_HEIGHT = 0.5f;
        static constexpr Vector3 DEFAULT_CUSTOM_ITEM_3D_LOCAL_SCALE{2.0f, 2.0f, 2.0f};

        QString itemName;
        std::shared_ptr<Picture> itemTexture;
        QByteArray itemTextureBytes; ///< as read from a file, until the picture is decoded
        int textureWidth = -1;       ///< -1: not set
        int textureHeight = -1;
        Vector2 scale{-1.0f, -1.0f}; ///< the picture's sides, the longer one 1
        bool showIn3D = true;
        bool isBillboard = true; ///< in 3D it turns to face the camera

        void SetTexture(std::shared_ptr<Picture> texture);
        std::shared_ptr<Picture> GetItemTexture();
        std::shared_ptr<Sprite> GetItemSprite();
        bool HasTexture() const { return itemTexture || !itemTextureBytes.isEmpty(); }
    };

    ItemView(std::shared_ptr<ObjectModel> model, bool animated);

    inline static Event<ItemView&> Recolored;
    inline static Event<ItemView&> Resized; ///< by GetTotalSizeMultiplier()
    inline static Event<ItemView&, const FieldModel&> SuitsField;

    std::optional<CustomProperties> customProp; ///< of a CUSTOM_ITEM
    int previousSize = 0;
    int size = 0; ///< a step n scales by n / 10 + 1
    Color customColor;
    bool overrideColor = false; ///< the user chose a colour

    // ---- Rotation in steps of 45 degrees
    int rotation() const { return m_Rotation; }
    void SetRotation(int steps);
    void SetAngleFromRotation();
    void SetRotationFromAngle();
    void TurnTo(float angle) override; ///< to the nearest step on the 2D board
    void SetRotationFromCameraIndex();
    /// How far to turn the scene object after it took the camera preset's object rotation.
    Vector3 GetRotationVector() const;

    // ---- Colour
    Color defaultColor() const;
    void SetCustomColor(Color color);
    void ApplyCustomColor() { Recolored(*this); }
    /// Goals without a colour of their own are drawn dark on a bright field of one colour, and on ice.
    void SuitToField(const FieldModel& field) { SuitsField(*this, field); }
    void SetCustomProperties(const CustomProperties& properties);

    // ---- Size. Changes answer whether the limit is reached.
    Vector3 GetLocalScaleWithPlayerScale() const override;
    bool ChangeSize(bool up);
    bool ChangeItemScale(bool up);
    void UpdateItemScale() { Resized(*this); }
    static int GetNextUp(int current);
    static int GetNextDown(int current);
    static float GetSizeMultiplier(int step) { return step / 10.0f + 1.0f; }
    float GetSizeMultiplier(bool current) const { return GetSizeMultiplier(current ? size : previousSize); }
    float GetSizeMultiplier3D(bool current) const;
    float GetTotalSizeMultiplier() const { return GetSizeMultiplier(true) / GetSizeMultiplier(false); }

protected:
    void Mirror(bool vertically) override;

private:
    int m_Rotation = 0;
};
