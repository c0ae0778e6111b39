#pragma once

#include "board/AnimatedObjectView.h"
#include "engine/Color.h"

/// A text box on one board.
class TextView : public AnimatedObjectView
{
public:
    /// What a text says and how it looks; what files store of it.
    struct TextProperties
    {
        static constexpr int MAX_SIZE = 45;
        static constexpr int MIN_SIZE = -3;
        static constexpr int ROTATION_ANGLE = 45;
        static constexpr float MAX_3D_SIZE_MULTIPLIER = 5.0f;

        QString text; ///< lines end with a line feed
        float width = DEFAULT_WIDTH;
        float height = DEFAULT_HEIGHT; ///< the font scale once the text is laid out
        bool isBgTransparent = false;
        Color fontColor; ///< 0 to 1, or 0 to 255 as older files have it
        Color bgColor;
        int fontSize = 0; ///< a step n scales by (n + 10) / 10
        int rotation = 0;
        bool showsIn3D = true;
        bool isBillboard = false;
        int angle2d = 0; ///< in steps of 45 degrees

        /// A new text box as it suits the current board's field and camera.
        static TextProperties ForCurrentBoard();

        /// "255/255/255"
        QString GetFontColorString() const { return ColorString(fontColor); }
        QString GetBackgroundColorString() const { return ColorString(bgColor); }
        static int ConvertColorToInt(float channel);

    private:
        static QString ColorString(Color color);
    };

    static constexpr float DEFAULT_WIDTH = 0.5f;
    static constexpr float DEFAULT_HEIGHT = 1.0f;
    static constexpr float WIDTH_MULTIPLIER = 0.021f;
    static constexpr float POSITION_X_MULTIPLIER = 0.475f;
    static constexpr float BACKGROUND_Z = 0.01f;
    static constexpr float BACKGROUND_OUTLINE_Z = 0.015f;
    static constexpr float BACKGROUND_OUTLINE = 0.1f;
    static constexpr int MAX_FONT_SIZE = 20;
    static constexpr int MIN_FONT_SIZE = -3;
    static constexpr int REFERENCE_FONT_SIZE = 20;
    static constexpr Vector3 CONSTANT_TEXT_MESH_GLOBAL_SCALE{0.2f, 0.2f, 0.2f};

    TextView(std::shared_ptr<ObjectModel> model, bool animated, bool movable);

    inline static Event<TextView&> LaidOut;         ///< everything about it may be new
    inline static Event<TextView&, bool> Rewritten; ///< whether it has as many lines as before
    inline static Event<TextView&, int> Resized;    ///< the font size before
    inline static Event<TextView&> Recolored;
    inline static Event<TextView&> Turned; ///< by one step
    inline static Event<TextView&, bool> MirroredAt;

    float currentScale2D = 1.0f;
    TextProperties properties;

    void CopyObjectViewTo(ObjectView& destination) const override;
    void SetTextProperties(const TextProperties& properties);
    /// Works out size and font from what a file or a copy says.
    void SetGameObjectProperties(bool verifyFontSize);
    void SetText(const QString& text);

    // ---- Angle
    void SetAngle2d(int steps); ///< -1: as the camera preset suits
    static int NearestStep(float angle);
    void Rotate();
    void TurnTo(float angle) override; ///< to the nearest step on the 2D board
    int GetRotationAngle() const { return properties.angle2d * -TextProperties::ROTATION_ANGLE; }

    // ---- Looks
    void SetFontColor(Color color);
    void SetBackgroundColor(Color color);
    /// True shows the background: callers pass the state of the background's switch.
    void SetTransparentBackground(bool shown);
    void UpdateBackgroundColor();

    // ---- Size. Changes answer whether the limit is reached.
    bool IncreaseFontSize();
    bool DecreaseFontSize();
    float GetObjectScale() const { return ConvertFontSizeToScale(properties.fontSize); }
    static float ConvertFontSizeToScale(int fontSize) { return (fontSize + 10) / 10.0f; }
    Vector2 GetWidthHeight() const { return {properties.width, properties.height}; }
    Vector2 GetWidthHeightNormalized() const; ///< as files store it

    // ---- On animated boards
    bool GetIsPinned() const { return m_NotMovable; }
    void SetMovable(bool movable);

protected:
    void Mirror(bool vertically) override;

private:
    void ChangeFontSize(int size);
    static float MeasuredWidth(const QString& text);
};
