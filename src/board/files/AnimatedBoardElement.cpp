#include "board/AnimatedBoardView.h"
#include "board/files/BoardElements.h"
#include "board/files/FileSaveManager.h"
#include "board/ink/StrokeAssociations.h"
#include "engine/XmlOutput.h"
#include "shell/FileNames.h"

namespace {

using Names = FileNames;
using OBJECT_TYPE = ObjectModel::OBJECT_TYPE;
using ACTION_TYPE = AnimationAction::ACTION_TYPE;
using BoardElements::Reading;

// ---- Strokes

QByteArray SerializeStrokes(const StrokeList& strokes)
{
    Ink ink;
    for (const auto& stroke : strokes)
        ink.AddStroke(stroke);
    return BoardElements::SaveInk(ink);
}

/// They keep their Ids, and join the board's ink.
StrokeList StrokeListFromBytes(const QString& base64, BoardView& board)
{
    const std::shared_ptr<Ink> ink = Ink::Load(QByteArray::fromBase64(base64.toLatin1()));
    if (!ink)
        throw RejectedContent("A path cannot be read");
    for (const auto& stroke : ink->Strokes)
        board.m_Ink->AddStroke(stroke);
    return ink->Strokes;
}

void WriteFrameInk(XmlOutput& xml, const AnimatedBoardFrameModel& frame)
{
    xml.Start(Names::INK_TAG);
    xml.Attribute(Names::INK_ATTR_FORMAT, BoardElements::INK_FORMAT);
    if (!frame.m_StrokeList.empty()) {
        const QByteArray bytes = SerializeStrokes(frame.m_StrokeList);
        xml.Attribute(Names::INK_ATTR_LENGTH, static_cast<int>(bytes.size()));
        xml.BytesText(bytes);
    }
    xml.End();
}

/// Without its ink a key frame is still worth having.
void ReadFrameInk(Reading& reading, AnimatedBoardView& board, AnimatedBoardFrameModel& frame)
{
    const XmlValues values(reading);
    values.Know({Names::INK_ATTR_FORMAT});
    const QString text = reading.Text();
    if (values.Int(Names::INK_ATTR_LENGTH).value_or(0) <= 0)
        return;
    try {
        frame.m_StrokeList = StrokeListFromBytes(text, board);
    } catch (const RejectedContent&) {
        reading.hasForeignInk = true;
    }
}

// ---- Objects in a key frame

void WriteObject(XmlOutput& xml, const AnimatedObjectView& object, int index, int frameIndex)
{
    const AnimatedPlayerFrameModel beside;
    const AnimatedPlayerFrameModel& frame = object.m_AddedToAnimation ? *object.m_FrameList.at(frameIndex) : beside;
    const auto* player = dynamic_cast<const PlayerView*>(&object);
    xml.Start(player ? Names::ANIMATED_PLAYERVIEW_TAG : Names::ANIMATED_OBJECT_VIEW_TAG);
    if (!player) {
        xml.Attribute(Names::OBJECT_VIEW_TYPE_TAG, static_cast<int>(object.m_ObjectType()));
        xml.Attribute(Names::OBJECT_VIEW_LOCKED, object.m_IsLocked);
        if (const auto* item = dynamic_cast<const ItemView*>(&object); item && frameIndex == 0)
            BoardElements::WriteItem(xml, *item);
    }
    xml.Attribute(Names::PLAYER_VIEW_ATTR_INDEX, index);
    xml.Attribute(Names::PLAYER_MODEL_UNIQUE_ID, Guid::ToText(object.m_ObjectModel->m_UniqueId));
    if (ObjectModel::CanBeRaised(object.m_ObjectType()))
        xml.Attribute(Names::OBJECT_VIEW_HEIGHT, object.m_Height);
    if (const auto* text = dynamic_cast<const TextView*>(&object))
        BoardElements::WriteText(xml, *text);
    xml.Attribute(Names::ANIMATED_PLAYER_VIEW_INFIELD_ATTR, FromBool(frame.m_InField));
    if (frame.m_InField) {
        BoardElements::WritePlace(xml, frame.m_Position);
        xml.Attribute(Names::PLAYER_VIEW_FRAME_BODY_ORIENTATION, static_cast<int>(frame.m_BodyOrientation));
        if (frame.m_3DAnimationAction != ACTION_TYPE::UNSET)
            xml.Attribute(Names::PLAYER_VIEW_FRAME_ACTION_ANIMATION_3D, static_cast<int>(frame.m_3DAnimationAction));
        if (frame.m_3DAnimationPreAction != ACTION_TYPE::UNSET)
            xml.Attribute(Names::PLAYER_VIEW_FRAME_GKBLOCK_ANIMATION_3D,
                          static_cast<int>(frame.m_3DAnimationPreAction));
        xml.Attribute(Names::PLAYER_VIEW_FRAME_ACTION_ANIMATION_3D_MIRRORED, frame.m_IsActionMirrored);
        BoardElements::WriteAngle(xml, object, frame.m_Angle);
    } else {
        for (const QLatin1String name :
             {Names::PLAYER_VIEW_ATTR_X, Names::PLAYER_VIEW_ATTR_Y, Names::PLAYER_VIEW_ATTR_A})
            xml.Attribute(name, 0);
    }
    // Also beside the field: else the player would look like the one before him in the file.
    xml.Attribute(Names::PLAYER_VIEW_FRAME_SHOW_BODY_ORIENTATION_2D, object.m_ShowPlayerBodyOrientation);
    xml.Attribute(Names::ANIMATED_PLAYER_VIEW_SHOWINKPATH_ATTR, FromBool(false));
    xml.Attribute(Names::PLAYER_VIEW_IN_FIELD, frame.m_InField);
    if (frame.m_InField)
        xml.Attribute(Names::OBJECT_VIEW_IS_FLYING, frame.m_IsFlying);
    if (player) {
        if (frame.m_InField)
            xml.Attribute(Names::OBJECT_VIEW_POSSESSED_BALL, Guid::ToText(frame.m_PossessedBallId));
        BoardElements::WriteBib(xml, *player);
    }
    if (frame.m_InField && frame.m_AnimationStroke) {
        const QByteArray path = SerializeStrokes({frame.m_AnimationStroke});
        xml.Attribute(Names::INK_ATTR_LENGTH, static_cast<int>(path.size()));
        xml.Attribute(Names::INK_ATTR_FORMAT, BoardElements::INK_FORMAT);
        xml.BytesText(path);
    }
    xml.End();
}

/// An object that some key frames leave out stands beside the field there. False: the key frame has it already.
bool MakeRoomFor(int frameIndex, AnimatedObjectView& object, AnimatedBoardView& board)
{
    while (static_cast<int>(object.m_FrameList.size()) < frameIndex)
        object.AddFrameFromFile(object.Position(), object.m_Angle, false, nullptr, board, false, BodyOrientation::Front,
                                ACTION_TYPE::UNSET, false, ACTION_TYPE::UNSET);
    return static_cast<int>(object.m_FrameList.size()) == frameIndex;
}

/// The path's text. A file that breaks off in it is no matter of its content.
QString ReadPath(Reading& reading)
{
    const QString path = reading.Text();
    reading.ExpectNoError();
    return path;
}

/// The same state in every kind of object.
AnimatedPlayerFrameModel& ReadFrame(Reading& reading, const XmlValues& values, AnimatedObjectView& object,
                                    AnimatedBoardView& board, const QString& path)
{
    const std::optional<bool> inField = values.Bool(Names::ANIMATED_PLAYER_VIEW_INFIELD_ATTR);
    if (!inField)
        throw std::runtime_error("an object does not say whether it is on the field");
    const Vector2 place = BoardElements::ReadPlace(values);
    const auto action = [&values](QLatin1String name) {
        constexpr int NONE = static_cast<int>(ACTION_TYPE::UNSET);
        return ACTION_TYPE(values.Int(name, 0, NONE, NONE));
    };
    std::shared_ptr<Stroke> stroke;
    if (values.Int(Names::INK_ATTR_LENGTH).value_or(0) > 0)
        try {
            const StrokeList strokes = StrokeListFromBytes(path, board);
            stroke = strokes.empty() ? nullptr : strokes.front();
        } catch (const RejectedContent&) {
            if (!values.Has(Names::INK_ATTR_FORMAT) || BoardElements::IsReadableInk(reading, values))
                throw;
        }
    const int orientation =
        values.Int(Names::PLAYER_VIEW_FRAME_BODY_ORIENTATION, 0, static_cast<int>(BodyOrientation::FreeAngle), 0);
    return *object.AddFrameFromFile({place.x, place.y, ObjectModel::DefaultZForType(object.m_ObjectType())},
                                    values.Float(Names::PLAYER_VIEW_ATTR_A).value_or(0.0f), *inField, stroke, board,
                                    values.Bool(Names::OBJECT_VIEW_IS_FLYING, false), BodyOrientation(orientation),
                                    action(Names::PLAYER_VIEW_FRAME_ACTION_ANIMATION_3D),
                                    values.Bool(Names::PLAYER_VIEW_FRAME_ACTION_ANIMATION_3D_MIRRORED, false),
                                    action(Names::PLAYER_VIEW_FRAME_GKBLOCK_ANIMATION_3D));
}

void ReadPlayer(Reading& reading, AnimatedBoardView& board, bool firstTeam, int frameIndex)
{
    const XmlValues values(reading);
    values.Know({Names::PLAYER_MODEL_UNIQUE_ID, Names::PLAYER_VIEW_IN_FIELD, Names::INK_ATTR_FORMAT,
                 Names::ANIMATED_PLAYER_VIEW_SHOWINKPATH_ATTR});
    const int index = values.NeededInt(Names::PLAYER_VIEW_ATTR_INDEX);
    const QString path = ReadPath(reading);
    const auto& players = board.TeamViewOf(firstTeam).m_PlayerViewList;
    if (index < 0 || index >= static_cast<int>(players.size()))
        return;
    PlayerView& player = *players[index];
    if (!MakeRoomFor(frameIndex, player, board))
        return;
    const float usualAngle = player.m_Angle;
    AnimatedPlayerFrameModel& frame = ReadFrame(reading, values, player, board, path);
    frame.m_PossessedBallId = values.Guid(Names::OBJECT_VIEW_POSSESSED_BALL).value_or(QUuid());
    player.m_ShowPlayerBodyOrientation =
        values.Bool(Names::PLAYER_VIEW_FRAME_SHOW_BODY_ORIENTATION_2D, player.m_ShowPlayerBodyOrientation);
    if ((!player.m_ShowPlayerBodyOrientation || !frame.m_InField) && frame.m_Angle == 0.0f)
        frame.m_Angle = usualAngle; // nobody has turned him
    BoardElements::ReadSigns(values, player);
}

/// Items and texts are described in the first key frame; each counts those of its own kind.
void ReadObject(Reading& reading, AnimatedBoardView& board, int frameIndex)
{
    const XmlValues values(reading);
    BoardElements::KnowObject(values); // of which the first key frame is asked for the most
    const int index = values.NeededInt(Names::PLAYER_VIEW_ATTR_INDEX);
    const QString path = ReadPath(reading);
    std::shared_ptr<AnimatedObjectView> object;
    if (frameIndex == 0) {
        object = BoardElements::ReadObject(reading, values, board);
        if (!object)
            return;
    } else {
        const auto find = [index](const auto& list) -> std::shared_ptr<AnimatedObjectView> {
            return index >= 0 && index < static_cast<int>(list.size()) ? list[index] : nullptr;
        };
        const bool isText = values.Int(Names::OBJECT_VIEW_TYPE_TAG) == static_cast<int>(OBJECT_TYPE::TEXT);
        object = isText ? find(board.m_TextObjects.textList) : find(board.m_TrainningItems.m_ObjectList);
        if (!object)
            throw std::runtime_error("a key frame names an object that there is not");
    }
    if (!MakeRoomFor(frameIndex, *object, board))
        return;
    const AnimatedPlayerFrameModel& frame = ReadFrame(reading, values, *object, board, path);
    if (frameIndex == 0) {
        object->m_PositionX = frame.m_Position.x;
        object->m_PositionY = frame.m_Position.y;
        object->m_InField = frame.m_InField;
    }
}

void ReadKeyFrame(Reading& reading, AnimatedBoardView& board, int index)
{
    XmlValues(reading).Know({QLatin1String("n")}); // its place tells as much
    reading.CountBoard();
    if (index > 0)
        board.AddFrameFromFile(std::make_shared<AnimatedBoardFrameModel>());
    int teams = 0;
    while (reading.xml.readNextStartElement()) {
        const auto name = reading.xml.name();
        if (name == Names::INK_TAG) {
            ReadFrameInk(reading, board, *board.m_BoardFrames[index]);
        } else if (name == Names::TEAM_VIEW_TAG && teams < 2) {
            const bool firstTeam = teams++ == 0;
            reading.Enter();
            while (reading.xml.readNextStartElement())
                if (reading.xml.name() == Names::ANIMATED_PLAYERVIEW_TAG)
                    ReadPlayer(reading, board, firstTeam, index);
                else
                    reading.Skip();
        } else if (name == Names::ITEMS_VIEW_TAG) {
            reading.Enter();
            while (reading.xml.readNextStartElement())
                if (reading.xml.name() == Names::ANIMATED_OBJECT_VIEW_TAG)
                    ReadObject(reading, board, index);
                else
                    reading.Skip();
        } else {
            reading.Skip();
        }
    }
}

} // namespace

void BoardElements::Write(XmlOutput& xml, AnimatedBoardView& board)
{
    xml.Start(Names::ANIMATED_BOARDVIEW_TAG);
    WriteIdentity(xml, board);
    xml.Attribute(Names::ANIMATED_BOARDVIEW_SPEED_TAG, board.m_PlaySpeed);
    xml.Attribute(Names::ANIMATED_BOARDVIEW_SPEED_FLOAT_TAG, board.m_FloatPlaySpeed);
    WriteSettings(xml, board);
    WriteNotes(xml, board);
    for (int frame = 0; frame < board.m_NumberOfFrames; ++frame) {
        xml.Start(Names::ANIMATED_FRAME_TAG);
        xml.Attribute(QStringLiteral("n"), frame);
        WriteFrameInk(xml, *board.m_BoardFrames.at(frame));
        for (const TeamView* team : {&board.m_TeamView1, &board.m_TeamView2}) {
            xml.Start(Names::TEAM_VIEW_TAG);
            for (size_t i = 0; i < team->m_PlayerViewList.size(); ++i)
                if (const PlayerView& player = *team->m_PlayerViewList[i];
                    player.m_AddedToAnimation || (frame == 0 && BoardElements::HasSigns(player)))
                    WriteObject(xml, player, static_cast<int>(i), frame);
            xml.End();
        }
        xml.Start(Names::ITEMS_VIEW_TAG);
        const auto writeAdded = [&](const auto& list) {
            int index = 0;
            for (const auto& object : list)
                if (object->m_AddedToAnimation && !IsEmptyText(*object))
                    WriteObject(xml, *object, index++, frame);
        };
        writeAdded(board.m_TrainningItems.m_ObjectList);
        writeAdded(board.m_TextObjects.textList);
        xml.End();
        xml.End();
    }
    xml.End();
}

std::shared_ptr<AnimatedBoardView> BoardElements::ReadAnimatedBoard(Reading& reading)
{
    reading.CountBoard();
    const auto board = std::make_shared<AnimatedBoardView>(reading.team1, reading.team2);
    const XmlValues values(reading);
    ReadSettings(values, *board);
    if (const auto speed = values.Int(Names::ANIMATED_BOARDVIEW_SPEED_TAG))
        board->SetSpeed(*speed);
    if (const float speed = values.Float(Names::ANIMATED_BOARDVIEW_SPEED_FLOAT_TAG).value_or(0.0f); speed > 0.0f)
        board->SetPlaySpeed(speed);
    int frames = 0;
    while (reading.xml.readNextStartElement())
        if (reading.xml.name() == Names::BOARD_NOTES_TAG)
            ReadNotes(reading, *board);
        else if (reading.xml.name() == Names::ANIMATED_FRAME_TAG)
            ReadKeyFrame(reading, *board, frames++);
        else
            reading.Skip();
    reading.ExpectNoError();
    board->SetNumberOfFramesFromFile(std::max(frames, 1));
    const auto complete = [&](const auto& objects) {
        for (const auto& object : objects)
            if (object->m_AddedToAnimation)
                MakeRoomFor(board->m_NumberOfFrames, *object, *board);
    };
    for (const TeamView* team : {&board->m_TeamView1, &board->m_TeamView2}) {
        for (const auto& player : team->m_PlayerViewList)
            if (std::ranges::none_of(player->m_FrameList, &AnimatedPlayerFrameModel::m_InField)) {
                player->m_FrameList.clear(); // he was named for his cards or his bib only
                player->m_AddedToAnimation = false;
            }
        complete(team->m_PlayerViewList);
    }
    complete(board->m_TrainningItems.m_ObjectList);
    complete(board->m_TextObjects.textList);
    StrokeAssociations::RestoreAssociations(*board);
    board->DecoratePaths();
    BoardView::InkRenewed(*board);
    return board;
}
