#pragma once

#include "board/files/XmlValues.h"

#include <memory>

class AnimatedBoardView;
class AnimatedObjectView;
class BoardView;
class Ink;
class ItemView;
class ObjectView;
class PlayerView;
class RegularBoardView;
class TeamModel;
class TextView;
class XmlOutput;

/// The elements that hold boards in project files. Positions are fractions of the field.
namespace BoardElements {

void Write(XmlOutput& xml, BoardView& board);
void Write(XmlOutput& xml, AnimatedBoardView& board);

/// What all elements of one file are read with.
struct Reading : XmlReading
{
    using XmlReading::XmlReading;

    std::shared_ptr<TeamModel> team1;
    std::shared_ptr<TeamModel> team2;
    bool invertGoals = false;   ///< older files name left and right the other way round
    bool hasForeignInk = false; ///< drawn by other programs, in a form that this one does not read

    /// Each board and each key frame, before it is read. Throws when they would fill the memory: a few letters each do.
    void CountBoard();

private:
    size_t m_Players = 0; ///< on all boards so far
};
std::shared_ptr<RegularBoardView> ReadBoard(Reading& reading);
std::shared_ptr<AnimatedBoardView> ReadAnimatedBoard(Reading& reading);

// ---- What both kinds of boards share
constexpr auto INK_FORMAT = QLatin1String("1");
void WriteIdentity(XmlOutput& xml, BoardView& board);
void WriteSettings(XmlOutput& xml, const BoardView& board);
void WriteNotes(XmlOutput& xml, BoardView& board);
void ReadSettings(const XmlValues& values, BoardView& board);
void ReadNotes(Reading& reading, BoardView& board);

void WritePlace(XmlOutput& xml, Vector3 position);
void WriteAngle(XmlOutput& xml, const ObjectView& object, float angle);
bool HasSigns(const PlayerView& player); ///< badges, a bib of this board, or a lock
void WriteBib(XmlOutput& xml, const PlayerView& player);
void WriteItem(XmlOutput& xml, const ItemView& item);
void WriteText(XmlOutput& xml, const TextView& text);
/// One that was begun and has no letters yet. It is not written: without them nobody could see it or take it away.
bool IsEmptyText(const AnimatedObjectView& object);
/// On the field or right beside it, whatever the file says.
Vector2 ReadPlace(const XmlValues& values);
/// Badges and bib.
void ReadSigns(const XmlValues& values, PlayerView& player);
/// All that an element can say of an object.
void KnowObject(const XmlValues& values);
/// The object that an element describes, on the field; none for a kind that there is not.
std::shared_ptr<AnimatedObjectView> ReadObject(Reading& reading, const XmlValues& values, BoardView& board);

/// Formats 0 and 2 are of other programs.
bool IsReadableInk(Reading& reading, const XmlValues& values);
/// Throws when the strokes give no bytes, for then they would be lost.
QByteArray SaveInk(Ink& ink);

} // namespace BoardElements
