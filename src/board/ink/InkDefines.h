#pragma once

#include <QUuid>

/// The keys of stroke properties. Strokes refer to one another by Id through them; files carry them as text.
namespace InkDefines {
/// On a line: Id of the arrow head or screen bar at its end.
inline constexpr QUuid ARROW_LINE_GUID{10, 11, 12, 0, 1, 2, 3, 4, 5, 6, 7};
/// On an arrow head or screen bar: Id of its line.
inline constexpr QUuid ARROW_POINT_GUID{10, 11, 12, 0, 1, 2, 3, 4, 5, 6, 8};
/// The Id that a stroke had when it was written, read or cloned; re-links lines and their ends after new Ids.
inline constexpr QUuid ARROW_OLD_STROKEID{10, 11, 12, 0, 1, 2, 3, 4, 5, 6, 9};

/// On each dash, or each part of a double line: Id of the next one. They form a ring.
inline constexpr QUuid STROKE_DASHED_LINKEDLIST{10, 11, 12, 10, 1, 2, 3, 4, 5, 6, 9};
/// On each of them: Id of the reference, the last one.
inline constexpr QUuid STROKE_DASHED_LINKTOREFERENCE{10, 11, 10, 2, 1, 2, 3, 4, 5, 6, 9};
/// On the reference: 1.
inline constexpr QUuid STROKE_DASHED_REFERENCE{11, 11, 10, 2, 1, 2, 3, 4, 5, 6, 9};

// How an animation path was drawn.
inline constexpr QUuid STROKE_SINE{10, 15, 12, 0, 1, 2, 3, 4, 5, 6, 8};
inline constexpr QUuid STROKE_SCREEN{15, 15, 12, 0, 1, 2, 3, 4, 5, 6, 8};
inline constexpr QUuid DOUBLE_LINE{11, 15, 12, 0, 1, 2, 3, 4, 5, 6, 8};
/// On any that a hand drew: 1.
inline constexpr QUuid STROKE_DRAWN{12, 15, 12, 0, 1, 2, 3, 4, 5, 6, 8};

// Filled shapes: 1.
inline constexpr QUuid STROKE_SHADED_RECT{10, 15, 12, 8, 1, 2, 3, 4, 5, 6, 8};
inline constexpr QUuid STROKE_SHADED_CIRCLE{10, 15, 12, 8, 2, 2, 3, 4, 5, 6, 8};
inline constexpr QUuid STROKE_SHADED_POLY{10, 15, 12, 8, 4, 4, 3, 4, 5, 6, 8};

/// On a decoration of an animation path: Id of the path.
inline constexpr QUuid STROKE_MODIFIED_PATH{10, 15, 12, 8, 2, 2, 3, 0, 0, 0, 3};
/// On an animation path and its end symbol: 1.
inline constexpr QUuid STROKE_ASSOCIATED_PATH{10, 15, 12, 8, 2, 2, 3, 0, 0, 0, 2};
/// On an animation path: Id of its last decoration.
inline constexpr QUuid STROKE_MODIFIED_PATH_LINK_TO_MODIFIED{10, 15, 12, 8, 2, 2, 3, 0, 0, 0, 4};
/// On a stroke copied from another key frame: that frame's number.
inline constexpr QUuid AUX_FRAME_NUM{10, 15, 12, 8, 2, 2, 3, 0, 0, 0, 5};
/// A stroke that cannot be erased; its presence is what counts.
inline constexpr QUuid STROKE_LOCKED{10, 15, 12, 8, 2, 2, 3, 0, 0, 11, 10};
} // namespace InkDefines
