#pragma once

#include "board/AnimatedPlayerFrameModel.h"
#include "engine/Color.h"
#include "engine/Picture.h"

#include <algorithm>
#include <vector>

/// Small operations that several rooms share and that belong to none of them. What is of use without the board is in
/// engine/: paths between new ends in Paths, numbers as text in Text.
class ExtensionMethods
{
public:
    // ---- Lines
    struct NearestPoint
    {
        Vector2 point;
        bool isInsideLine;     ///< the foot of the perpendicular lies on the segment
        float parameterOnLine; ///< 0..1 from origin to end
    };
    static NearestPoint FindNearestPointOnLine(Vector2 origin, Vector2 end, Vector2 point);

    struct ClosestPoints
    {
        Vector3 p0; ///< on the segment a-b
        Vector3 p1; ///< on the segment c-d
        float t0;   ///< where the lines come closest, 0..1 within the segment
        float t1;
        bool onSegment0;
        bool onSegment1;
        float distanceInfiniteIntersecttion; ///< of the lines without their ends
        float minDistanceInSegments;         ///< from p0 to p1
        bool intersects;
    };
    static ClosestPoints GetLinesClosestPointAndDistance(Vector3 a, Vector3 b, Vector3 c, Vector3 d);

    // ---- Colours
    static float Luminance(Color color); ///< as bright as the eye sees it, 0..1
    static bool IsDark(Color color) { return Luminance(color) < 0.5f; }
    static float Constrast(Color color, Color color2); ///< 1..21
    /// Black or white, whichever stands out more.
    static Color OfMoreContrast(Color ground);
    /// The colour itself where one can read it beside the other, or as much darker or lighter as that needs.
    static Color MadeReadable(Color color, Color beside);
    static Color InvertLuminosity(Color color); ///< light for dark in the same hue; opaque
    /// Not held within both colours.
    static Color OverlayWith(Color bottomColor, Color overlayColor, float alpha);

    // ---- Lists. An index that is out of range changes nothing.
    template <class T>
    static void Move(std::vector<T>& list, int previousIndex, int newIndex)
    {
        if (!AreIndexes(list.size(), previousIndex, newIndex))
            return;
        const auto from = list.begin() + previousIndex;
        const auto to = list.begin() + newIndex;
        if (from < to)
            std::rotate(from, from + 1, to + 1);
        else
            std::rotate(to, from, from + 1);
    }
    template <class T>
    static void Swap(std::vector<T>& list, int firstIndex, int secondIndex)
    {
        if (AreIndexes(list.size(), firstIndex, secondIndex))
            std::swap(list[firstIndex], list[secondIndex]);
    }

    // ---- Texts
    static QString ConcatToString(const std::vector<int>& list, const QString& separator);
    static bool IsHex(QChar c);
    /// Null without a picture.
    static QString EncodeToPngBase64(const Picture* picture);

    // ---- Objects
    static BodyOrientation InvertOrientation(BodyOrientation orientation);

private:
    static bool AreIndexes(size_t size, int a, int b)
    {
        return a >= 0 && b >= 0 && size_t(a) < size && size_t(b) < size;
    }
};
