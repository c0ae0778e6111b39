#include "board/files/BoardElements.h"

#include "board/FieldArea.h"
#include "board/RegularBoardView.h"
#include "board/SportsPositions.h"
#include "board/YoutubeVideoList.h"
#include "board/files/FileOpenManager.h"
#include "board/files/FileSaveManager.h"
#include "board/ink/StrokeAssociations.h"
#include "engine/Numbers.h"
#include "engine/Picture.h"
#include "engine/Text.h"
#include "engine/XmlOutput.h"
#include "shell/ColorAttribute.h"
#include "shell/FileNames.h"

namespace {

using Names = FileNames;
using OBJECT_TYPE = ObjectModel::OBJECT_TYPE;
using FieldTexture = FieldModel::FieldTexture;

/// To three decimals, halves to even.
float Rounded(float value)
{
    return static_cast<float>(std::nearbyint(double(value) * 1000.0) / 1000.0);
}

QByteArray FromBase64(const QString& text)
{
    return QByteArray::fromBase64(text.toLatin1());
}

/// As the system that shows them breaks lines.
QString Lines(QString text)
{
    return text.replace(QLatin1String("\r\n"), QLatin1String("\n"));
}

// ---- Field

void WriteField(XmlOutput& xml, const FieldModel& field)
{
    xml.Attribute(Names::BOARD_VIEW_FIELD_TEXTURE,
                  field.unknownTexture.value_or(static_cast<int>(field.currentTexture)));
    xml.Attribute(Names::BOARD_VIEW_FIELD_INCLUDE_GOALS, field.includeGoals);
    if (field.currentTexture == FieldTexture::PHOTO) {
        xml.BytesAttribute(Names::BOARD_VIEW_FIELD_PHOTO_TEXTURE, field.GetPhotoTextureBytes());
        xml.Attribute(Names::BOARD_VIEW_FIELD_PHOTO_TEXTURE_BLACK_BG, field.fieldPhotoBGIsBlack);
        ColorAttribute::WriteColorAttribute(xml, Names::BOARD_VIEW_FIELD_PHOTO_TEXTURE_BG_COLOR, field.photoBGColor);
    }
    if (field.isNewPhotoColider)
        xml.Attribute(Names::BOARD_VIEW_NEWFIELD, true);
    if (field.foregroundColor)
        ColorAttribute::WriteColorAttribute(xml, Names::BOARD_VIEW_FIELD_LINE_COLORS, *field.foregroundColor);
    if (field.primaryBackgroundCustomColors)
        xml.Attribute(Names::BOARD_VIEW_FIELD_SURFACE_PRIMARY_COLORS, field.primaryBackgroundCustomColors->Serialize());
    if (field.secondaryBackgroundCustomColors)
        xml.Attribute(Names::BOARD_VIEW_FIELD_SURFACE_SECONDARY_COLORS,
                      field.secondaryBackgroundCustomColors->Serialize());
}

void ReadField(const XmlValues& values, FieldModel& field)
{
    values.Know({Names::BOARD_VIEW_NEWFIELD, Names::BOARD_VIEW_FIELD_PHOTO_TEXTURE_BG_COLOR,
                 Names::BOARD_VIEW_FIELD_BLACK_WHITE_BACK, Names::BOARD_VIEW_FIELD_BLACK_WHITE_FORE,
                 Names::BOARD_VIEW_FIELD_SURFACE_PRIMARY_COLORS, Names::BOARD_VIEW_FIELD_SURFACE_SECONDARY_COLORS,
                 Names::BOARD_VIEW_FIELD_LINE_COLORS});
    const bool hasPhoto = values.Has(Names::BOARD_VIEW_FIELD_PHOTO_TEXTURE);
    const std::optional<int> stored = values.Int(Names::BOARD_VIEW_FIELD_TEXTURE);
    const int texture = stored.value_or(hasPhoto ? static_cast<int>(FieldTexture::PHOTO) : 0);
    if (texture == static_cast<int>(FieldTexture::PHOTO) && hasPhoto) {
        field.fieldPhotoTextureBytes = values.Bytes(Names::BOARD_VIEW_FIELD_PHOTO_TEXTURE);
        field.ChangeFieldTexture(FieldTexture::PHOTO);
        field.isNewPhotoColider = values.Has(Names::BOARD_VIEW_NEWFIELD);
    } else if (stored) {
        const bool isKnown = texture >= 0 && texture <= static_cast<int>(FieldTexture::GAA_2025) &&
                             texture != static_cast<int>(FieldTexture::PHOTO);
        field.ChangeFieldTexture(isKnown ? FieldTexture(texture) : FieldTexture::FULL_PITCH);
        if (!isKnown && texture != static_cast<int>(FieldTexture::PHOTO)) {
            field.unknownTexture = texture;
            values.IsUnknown();
        }
    }
    field.includeGoals =
        values.Bool(Names::BOARD_VIEW_FIELD_INCLUDE_GOALS, !values.Has(Names::BOARD_VIEW_FIELD_INCLUDE_GOALS));
    if (const auto isBlack = values.Bool(Names::BOARD_VIEW_FIELD_PHOTO_TEXTURE_BLACK_BG)) {
        field.fieldPhotoBGIsBlack = *isBlack;
        if (*isBlack)
            field.photoBGColor =
                values.ColorOf(Names::BOARD_VIEW_FIELD_PHOTO_TEXTURE_BG_COLOR).value_or(Color::Black());
    }

    if (values.Has(Names::BOARD_VIEW_FIELD_BLACK_WHITE)) { // older files
        if (!values.Bool(Names::BOARD_VIEW_FIELD_BLACK_WHITE, false))
            return;
        if (const auto ground = values.ColorOf(Names::BOARD_VIEW_FIELD_BLACK_WHITE_BACK)) {
            field.primaryBackgroundCustomColors = SURFACE_COLOR_SHADER::ConvertFromSolidColor(*ground);
            if (FieldModel::HasCourt(field.currentTexture))
                field.secondaryBackgroundCustomColors = field.primaryBackgroundCustomColors->Clone();
        }
        field.foregroundColor = values.ColorOf(Names::BOARD_VIEW_FIELD_BLACK_WHITE_FORE);
        return;
    }
    const auto surface = [&values](QLatin1String name) {
        return values.Has(name) ? SURFACE_COLOR_SHADER::Deserialize(values.Text(name)) : nullptr;
    };
    field.primaryBackgroundCustomColors = surface(Names::BOARD_VIEW_FIELD_SURFACE_PRIMARY_COLORS);
    field.secondaryBackgroundCustomColors = surface(Names::BOARD_VIEW_FIELD_SURFACE_SECONDARY_COLORS);
    field.foregroundColor = values.ColorOf(Names::BOARD_VIEW_FIELD_LINE_COLORS);
}

// ---- Players and objects of a static board

void WritePlayerView(XmlOutput& xml, const PlayerView& player, int index)
{
    if (!player.m_InField && !BoardElements::HasSigns(player))
        return;
    xml.Start(Names::PLAYER_VIEW_TAG);
    xml.Attribute(Names::PLAYER_VIEW_ATTR_INDEX, index);
    xml.Attribute(Names::PLAYER_VIEW_FRAME_SHOW_BODY_ORIENTATION_2D, player.m_ShowPlayerBodyOrientation);
    if (player.m_InField) {
        BoardElements::WritePlace(xml, player.Position());
        BoardElements::WriteAngle(xml, player, player.m_Angle);
    } else {
        for (const QLatin1String name :
             {Names::PLAYER_VIEW_ATTR_X, Names::PLAYER_VIEW_ATTR_Y, Names::PLAYER_VIEW_ATTR_A})
            xml.Attribute(name, -1);
    }
    xml.Attribute(Names::OBJECT_VIEW_POSE, player.m_InField ? player.poseIndex : 0);
    if (player.m_InField) {
        xml.Attribute(Names::OBJECT_VIEW_IS_MIRRORED, player.isPoseMirrored);
        xml.Attribute(Names::OBJECT_VIEW_POSSESSED_BALL, Guid::ToText(player.possessedBallId));
    }
    xml.Attribute(Names::PLAYER_VIEW_IN_FIELD, player.m_InField);
    BoardElements::WriteBib(xml, player);
    xml.End();
}

void ReadPlayerView(BoardElements::Reading& reading, TeamView& team)
{
    const XmlValues values(reading);
    const int index = values.NeededInt(Names::PLAYER_VIEW_ATTR_INDEX);
    const Vector2 place = BoardElements::ReadPlace(values);
    const float angle = values.NeededFloat(Names::PLAYER_VIEW_ATTR_A);
    reading.Leave();
    if (index < 0 || index >= static_cast<int>(team.m_PlayerViewList.size()))
        return;
    PlayerView& player = *team.m_PlayerViewList[index];
    player.m_InField = values.Bool(Names::PLAYER_VIEW_IN_FIELD, true);
    player.m_ShowPlayerBodyOrientation =
        values.Bool(Names::PLAYER_VIEW_FRAME_SHOW_BODY_ORIENTATION_2D, player.m_ShowPlayerBodyOrientation);
    if (player.m_InField) {
        player.m_PositionX = place.x;
        player.m_PositionY = place.y;
        player.m_PositionZ = player.m_ObjectModel->defaultZ();
        if (player.m_ShowPlayerBodyOrientation || angle != 0.0f) // else he faces the opponent
            player.m_Angle = angle;
    }
    if (values.Has(Names::OBJECT_VIEW_POSE))
        player.poseIndex = values.NeededInt(Names::OBJECT_VIEW_POSE);
    player.isPoseMirrored = values.Bool(Names::OBJECT_VIEW_IS_MIRRORED, player.isPoseMirrored);
    player.possessedBallId = values.Guid(Names::OBJECT_VIEW_POSSESSED_BALL).value_or(QUuid());
    BoardElements::ReadSigns(values, player);
}

void WriteObjectView(XmlOutput& xml, const AnimatedObjectView& object)
{
    if (!object.m_InField)
        return;
    xml.Start(Names::OBJECT_VIEW_TAG);
    xml.Attribute(Names::OBJECT_VIEW_TYPE_TAG, static_cast<int>(object.m_ObjectType()));
    BoardElements::WritePlace(xml, object.Position());
    BoardElements::WriteAngle(xml, object, object.m_Angle);
    xml.Attribute(Names::OBJECT_VIEW_POSE, object.poseIndex);
    xml.Attribute(Names::OBJECT_VIEW_IS_MIRRORED, object.isPoseMirrored);
    xml.Attribute(Names::PLAYER_MODEL_UNIQUE_ID, Guid::ToText(object.m_ObjectModel->m_UniqueId));
    xml.Attribute(Names::OBJECT_VIEW_LOCKED, object.m_IsLocked);
    if (ObjectModel::CanBeRaised(object.m_ObjectType()))
        xml.Attribute(Names::OBJECT_VIEW_HEIGHT, Rounded(object.m_Height));
    if (const auto* item = dynamic_cast<const ItemView*>(&object))
        BoardElements::WriteItem(xml, *item);
    else if (const auto* text = dynamic_cast<const TextView*>(&object))
        BoardElements::WriteText(xml, *text);
    xml.End();
}

void ReadObjectView(BoardElements::Reading& reading, BoardView& board)
{
    const XmlValues values(reading);
    BoardElements::KnowObject(values);
    values.NeededInt(Names::OBJECT_VIEW_TYPE_TAG);
    const Vector2 place = BoardElements::ReadPlace(values);
    const float angle = values.NeededFloat(Names::PLAYER_VIEW_ATTR_A);
    reading.Leave();
    const auto object = BoardElements::ReadObject(reading, values, board);
    if (!object)
        return;
    object->m_PositionX = place.x;
    object->m_PositionY = place.y;
    if (dynamic_cast<const ItemView*>(object.get())) {
        object->m_Angle = angle;
        object->poseIndex = values.Int(Names::OBJECT_VIEW_POSE).value_or(0);
        object->isPoseMirrored = values.Bool(Names::OBJECT_VIEW_IS_MIRRORED, false);
    }
}

void WriteInk(XmlOutput& xml, BoardView& board)
{
    const QByteArray bytes = BoardElements::SaveInk(*board.m_Ink);
    xml.Start(Names::INK_TAG);
    xml.Attribute(Names::INK_ATTR_FORMAT, BoardElements::INK_FORMAT);
    xml.Attribute(Names::INK_ATTR_LENGTH, static_cast<int>(bytes.size()));
    if (!bytes.isEmpty())
        xml.BytesText(bytes);
    xml.End();
}

void ReadInk(BoardElements::Reading& reading, BoardView& board)
{
    const XmlValues values(reading);
    values.Know({Names::INK_ATTR_FORMAT});
    const int length = values.NeededInt(Names::INK_ATTR_LENGTH);
    const QString text = reading.Text();
    reading.ExpectNoError();
    if (length <= 0 || !BoardElements::IsReadableInk(reading, values))
        return;
    const std::shared_ptr<Ink> ink = Ink::Load(FromBase64(text));
    if (!ink)
        throw RejectedContent("The ink of a board cannot be read");
    board.SetInk(ink);
    StrokeAssociations::RestoreAssociations(board);
}

} // namespace

bool BoardElements::IsReadableInk(Reading& reading, const XmlValues& values)
{
    const int format = values.Int(Names::INK_ATTR_FORMAT).value_or(0);
    const bool isReadable = format != 0 && format != 2;
    reading.hasForeignInk |= !isReadable;
    return isReadable;
}

QByteArray BoardElements::SaveInk(Ink& ink)
{
    const QByteArray bytes = ink.Save();
    if (bytes.isEmpty() && !ink.Strokes.empty())
        throw std::runtime_error("strokes could not be stored");
    return bytes;
}

// ---- Shared by both kinds of boards

void BoardElements::WriteIdentity(XmlOutput& xml, BoardView& board)
{
    xml.Attribute(Names::BOARD_VIEW_NAME_TAG, board.m_BoardName);
    if (board.m_InternalId.isNull())
        return;
    xml.Attribute(Names::BOARD_VIEW_UNIQUE_ID, Guid::ToText(board.m_InternalId));
    board.m_HasSavedInternalId = true;
}

void BoardElements::WriteSettings(XmlOutput& xml, const BoardView& board)
{
    const VDCamera camera2D = board.m_OwnCamera.value_or(board.m_Camera);
    xml.Attribute(Names::BOARD_VIEW_CAMERA_TAG, camera2D.cameraIndex);
    xml.Attribute(Names::BOARD_VIEW_CAMERA_PERSPECTIVE_TAG, camera2D.perspective);
    xml.Attribute(Names::BOARD_VIEW_CAMERA_REVERSE_TAG, camera2D.reverse);
    WriteField(xml, board.m_FieldModel);
    const Connectors::Strings lines = board.m_Connectors.GetConnectorsStrings();
    xml.Attribute(Names::BOARD_VIEW_CONNECTORS, lines.players);
    xml.Attribute(Names::BOARD_VIEW_CONNECTORS_COLORS, lines.colors);
    xml.Attribute(Names::BOARD_VIEW_CONNECTORS_VISIBILITY, lines.visibility);
    xml.Attribute(Names::BOARD_VIEW_CONNECTORS_START_END_FRAMES, lines.frames);
    xml.Attribute(Names::BOARD_VIEW_VORONOI_ACTIVE, board.m_VoronoiEnabled);
    ColorAttribute::WriteColorAttribute(xml, Names::BOARD_VIEW_VORONOI_COLOR, board.m_VoronoiColor);
    const Connectors::Strings zones = board.m_VoronoiHightlights.GetConnectorsStrings();
    xml.Attribute(Names::BOARD_VIEW_VORONOI_HIGHLIGHTS, zones.players);
    xml.Attribute(Names::BOARD_VIEW_VORONOI_HIGHLIGHTS_COLORS, zones.colors);
    xml.Attribute(Names::BOARD_VIEW_VORONOI_HIGHLIGHTS_VISIBILITY, zones.visibility);
    xml.Attribute(Names::BOARD_VIEW_VORONOI_HIGHLIGHTS_START_END_FRAMES, zones.frames);
    xml.Attribute(Names::BOARD_VIEW_TRAILS, board.m_Trails.GetTrailsString());
    xml.Attribute(Names::BOARD_VIEW_GODFINGER, board.m_Godfingers.GetGodfingersString());
    xml.Attribute(Names::BOARD_VIEW_VIDEOS, board.m_VideoList->Serialize());
    xml.Attribute(Names::BOARD_VIEW_TAXONOMIES,
                  XmlValues::FromNumbers(board.m_ActiveTaxonomyIndexes.value_or(std::vector<int>())));
    xml.Attribute(Names::BOARD_VIEW_TAXONOMIES_NEW,
                  FileSaveManager::GetTaxonomiesForProviderString(
                      board.m_ActiveTaxonomyIndexesForProvider.value_or(Taxonomies())));
    if (!board.m_Board3DCameraInfo)
        return;
    const BoardView3DCameraInfo camera = board.m_Board3DCameraInfo->GetCopyInCombatibilityScale();
    xml.Attribute(Names::BOARD_VIEW_3DDIST, camera.distance);
    xml.Attribute(Names::BOARD_VIEW_3DPITCH, camera.pitch);
    xml.Attribute(Names::BOARD_VIEW_3DYAW, camera.yaw);
    xml.Attribute(Names::BOARD_VIEW_3DPAN, XmlValues::FromTriple(camera.panOffset));
}

void BoardElements::ReadSettings(const XmlValues& values, BoardView& board)
{
    values.Know({Names::BOARD_VIEW_CAMERAX_TAG, Names::BOARD_VIEW_CAMERAY_TAG, Names::BOARD_VIEW_CAMERAFOV_TAG,
                 Names::BOARD_VIEW_CAMERA_PERSPECTIVE_TAG, Names::BOARD_VIEW_CAMERA_REVERSE_TAG});
    board.m_BoardName = values.Text(Names::BOARD_VIEW_NAME_TAG);
    if (const auto id = values.Guid(Names::BOARD_VIEW_UNIQUE_ID)) {
        board.m_InternalId = *id;
        board.m_HasSavedInternalId = true;
    }
    ReadField(values, board.m_FieldModel);
    if (values.Int(Names::BOARD_VIEW_CAMERA_TAG))
        board.m_Camera = {values.Int(Names::BOARD_VIEW_CAMERA_TAG, 0, SportsPositions::PRESETS - 1,
                                     SportsPositions::CameraIndexes[0]),
                          values.Bool(Names::BOARD_VIEW_CAMERA_PERSPECTIVE_TAG, false),
                          values.Bool(Names::BOARD_VIEW_CAMERA_REVERSE_TAG, false)};

    board.m_Connectors.ReadStrings({values.Text(Names::BOARD_VIEW_CONNECTORS),
                                    values.Text(Names::BOARD_VIEW_CONNECTORS_COLORS),
                                    values.Text(Names::BOARD_VIEW_CONNECTORS_VISIBILITY),
                                    values.Text(Names::BOARD_VIEW_CONNECTORS_START_END_FRAMES)});
    for (const auto& line : board.m_Connectors.connectors)
        line->color = {std::min(line->color.r, 1.0f), std::min(line->color.g, 1.0f), std::min(line->color.b, 1.0f),
                       std::min(line->color.a, 1.0f)};
    board.m_VoronoiEnabled = values.Bool(Names::BOARD_VIEW_VORONOI_ACTIVE, false);
    board.m_VoronoiColor = values.ColorOf(Names::BOARD_VIEW_VORONOI_COLOR).value_or(board.m_VoronoiColor);
    board.m_VoronoiHightlights.ReadStrings({values.Text(Names::BOARD_VIEW_VORONOI_HIGHLIGHTS),
                                            values.Text(Names::BOARD_VIEW_VORONOI_HIGHLIGHTS_COLORS),
                                            values.Text(Names::BOARD_VIEW_VORONOI_HIGHLIGHTS_VISIBILITY),
                                            values.Text(Names::BOARD_VIEW_VORONOI_HIGHLIGHTS_START_END_FRAMES)});
    if (const QString trails = values.Text(Names::BOARD_VIEW_TRAILS); !trails.isEmpty())
        board.m_Trails.ReadString(trails);
    if (const QString lights = values.Text(Names::BOARD_VIEW_GODFINGER); !lights.isEmpty())
        board.m_Godfingers.ReadString(lights);
    board.m_VideoList = YoutubeVideoList::FromFile(values.Text(Names::BOARD_VIEW_VIDEOS));

    if (const std::vector<int> tags = XmlValues::Numbers(values.Text(Names::BOARD_VIEW_TAXONOMIES)); !tags.empty()) {
        board.m_ActiveTaxonomyIndexes = tags;
        board.ConvertOldTaxonomiesToNewMode();
    }
    for (const auto& [provider, tags] :
         FileOpenManager::ParseAggregatedTaxonomiesString(values.Text(Names::BOARD_VIEW_TAXONOMIES_NEW))) {
        if (!board.m_ActiveTaxonomyIndexesForProvider)
            board.m_ActiveTaxonomyIndexesForProvider.emplace();
        (*board.m_ActiveTaxonomyIndexesForProvider)[provider] = tags;
    }
    const auto distance = values.Float(Names::BOARD_VIEW_3DDIST);
    const auto pitch = values.Float(Names::BOARD_VIEW_3DPITCH);
    const auto yaw = values.Float(Names::BOARD_VIEW_3DYAW);
    if (distance && pitch && yaw && values.Has(Names::BOARD_VIEW_3DPAN)) {
        board.m_Board3DCameraInfo = {*yaw, *pitch, *distance,
                                     values.Triple(Names::BOARD_VIEW_3DPAN).value_or(Vector3())};
        board.m_Board3DCameraInfo->ApplyCombatibilityScale();
    }
}

void BoardElements::WriteNotes(XmlOutput& xml, BoardView& board)
{
    xml.Start(Names::BOARD_NOTES_TAG);
    const std::pair<QLatin1String, const QString&> texts[] = {
        {Names::BOARD_VIEW_COMMENTS_TAG, board.m_BoardComments},
        {Names::BOARD_NOTES_FC1, board.m_FC1},
        {Names::BOARD_NOTES_FC2, board.m_FC2},
        {Names::BOARD_NOTES_FC3, board.m_FC3},
        {Names::BOARD_NOTES_FC4, board.m_FC4},
        {Names::BOARD_VIEW_NOTES_PLAYERS, board.m_NotesPlayers},
        {Names::BOARD_VIEW_NOTES_SPACE, board.m_NotesSpace},
        {Names::BOARD_VIEW_NOTES_INTENSITY, board.m_NotesIntensity},
        {Names::BOARD_VIEW_NOTES_TIME, board.m_NotesTime},
        {Names::BOARD_VIEW_NOTES_REST, board.m_NotesRest},
        {Names::BOARD_VIEW_NOTES_REPETITIONS, board.m_NotesRepetition},
    };
    for (const auto& [name, text] : texts)
        if (!text.isEmpty())
            xml.Attribute(name, text);
    if (board.m_NotesInk) {
        xml.Attribute(Names::INK_ATTR_FORMAT, BoardElements::INK_FORMAT);
        if (const QByteArray ink = SaveInk(*board.m_NotesInk); !ink.isEmpty()) {
            xml.Attribute(Names::BOARD_NOTES_INKLENGTH_TAG, static_cast<int>(ink.size()));
            xml.BytesText(ink);
        }
    }
    xml.End();
}

void BoardElements::ReadNotes(Reading& reading, BoardView& board)
{
    const XmlValues values(reading);
    values.Know({Names::INK_ATTR_FORMAT});
    const auto text = [&values](QLatin1String name) { return Lines(values.Text(name)); };
    board.m_BoardComments = text(Names::BOARD_VIEW_COMMENTS_TAG);
    board.m_FC1 = text(Names::BOARD_NOTES_FC1);
    board.m_FC2 = text(Names::BOARD_NOTES_FC2);
    board.m_FC3 = text(Names::BOARD_NOTES_FC3);
    board.m_FC4 = text(Names::BOARD_NOTES_FC4);
    board.m_NotesPlayers = text(Names::BOARD_VIEW_NOTES_PLAYERS);
    board.m_NotesSpace = text(Names::BOARD_VIEW_NOTES_SPACE);
    board.m_NotesIntensity = text(Names::BOARD_VIEW_NOTES_INTENSITY);
    board.m_NotesTime = text(Names::BOARD_VIEW_NOTES_TIME);
    board.m_NotesRest = text(Names::BOARD_VIEW_NOTES_REST);
    board.m_NotesRepetition = text(Names::BOARD_VIEW_NOTES_REPETITIONS);
    const QString ink = reading.Text();
    if (values.Int(Names::BOARD_NOTES_INKLENGTH_TAG).value_or(0) > 0 && IsReadableInk(reading, values)) {
        board.m_NotesInk = Ink::Load(FromBase64(ink));
        reading.hasForeignInk |= !board.m_NotesInk;
    }
}

void BoardElements::WritePlace(XmlOutput& xml, Vector3 position)
{
    const float x = (position.x - FieldArea::m_ColliderX) / FieldArea::m_ColliderWidth;
    const float y = (FieldArea::m_ColliderY - position.y) / FieldArea::m_ColliderHeight;
    xml.Attribute(Names::PLAYER_VIEW_ATTR_X, Rounded(x));
    xml.Attribute(Names::PLAYER_VIEW_ATTR_Y, Rounded(y));
}

void BoardElements::WriteAngle(XmlOutput& xml, const ObjectView& object, float angle)
{
    constexpr float FULL_TURN = 360.0f; // a player's 0 would say that nobody has turned him
    const float rounded = Rounded(angle);
    const bool isTurnedPlayer = rounded == 0.0f && object.m_ObjectType() == OBJECT_TYPE::PLAYER;
    xml.Attribute(Names::PLAYER_VIEW_ATTR_A, isTurnedPlayer ? FULL_TURN : rounded);
}

Vector2 BoardElements::ReadPlace(const XmlValues& values)
{
    const auto part = [&values](QLatin1String name) {
        const float stored = values.NeededFloat(name);
        constexpr float REACH = 0.5f; // large things may stand beside the field with their middle
        return stored < -REACH || stored > 1 + REACH ? Numbers::Clamp01(stored) : stored;
    };
    const float x = part(Names::PLAYER_VIEW_ATTR_X);
    const float y = part(Names::PLAYER_VIEW_ATTR_Y);
    return {FieldArea::m_ColliderX + x * FieldArea::m_ColliderWidth,
            FieldArea::m_ColliderY - y * FieldArea::m_ColliderHeight};
}

bool BoardElements::HasSigns(const PlayerView& player)
{
    return player.badges.HasBadges() || player.overrideBibColor || player.m_IsLocked;
}

void BoardElements::WriteBib(XmlOutput& xml, const PlayerView& player)
{
    if (player.badges.HasBadges())
        xml.Attribute(Names::PLAYER_VIEW_BADGES, player.badges.SerializeBadges());
    if (player.overrideBibColor && player.bib)
        ColorAttribute::WriteColorAttribute(xml, Names::PLAYER_MODEL_ATTR_BIB, *player.bib);
    else if (player.overrideBibColor)
        xml.Attribute(Names::PLAYER_VIEW_NO_BIB, true);
    if (player.m_IsLocked) // older versions do not know it of players
        xml.Attribute(Names::OBJECT_VIEW_LOCKED, true);
}

void BoardElements::ReadSigns(const XmlValues& values, PlayerView& player)
{
    if (values.Has(Names::PLAYER_VIEW_BADGES)) {
        player.badges = {};
        if (!player.badges.ParseBadges(values.Text(Names::PLAYER_VIEW_BADGES)))
            throw RejectedContent("The badges of a player cannot be read");
        if (player.badges.SerializeBadges() != values.Text(Names::PLAYER_VIEW_BADGES))
            values.IsUnknown();
    }
    if (const auto bib = values.ColorOf(Names::PLAYER_MODEL_ATTR_BIB))
        player.SetBibColor(bib);
    else if (values.Bool(Names::PLAYER_VIEW_NO_BIB, false))
        player.SetBibColor({});
    player.m_IsLocked = values.Bool(Names::OBJECT_VIEW_LOCKED, false);
}

void BoardElements::WriteItem(XmlOutput& xml, const ItemView& item)
{
    if (item.customProp) {
        const ItemView::CustomProperties& own = *item.customProp;
        if (own.HasTexture()) {
            const QByteArray bytes = own.itemTexture ? own.itemTexture->MakeFileBytes() : own.itemTextureBytes;
            xml.BytesAttribute(Names::OBJECT_VIEW_CUSTOM_IMAGE, bytes);
            xml.Attribute(Names::OBJECT_VIEW_CUSTOM_IMAGE_WIDTH,
                          own.itemTexture ? own.itemTexture->Width() : own.textureWidth);
            xml.Attribute(Names::OBJECT_VIEW_CUSTOM_IMAGE_HEIGHT,
                          own.itemTexture ? own.itemTexture->Height() : own.textureHeight);
        }
        xml.Attribute(Names::OBJECT_VIEW_CUSTOM_NAME, own.itemName);
        xml.Attribute(Names::OBJECT_VIEW_CUSTOM_SHOW_3D, own.showIn3D);
        xml.Attribute(Names::OBJECT_VIEW_CUSTOM_IS_BILLBOARD, own.isBillboard);
    }
    xml.Attribute(Names::OBJECT_VIEW_SIZE, item.size);
    xml.Attribute(Names::OBJECT_VIEW_ROTATION, item.rotation());
    if (item.overrideColor)
        ColorAttribute::WriteColorAttribute(xml, Names::OBJECT_VIEW_CUSTOM_COLOR, item.customColor);
}

bool BoardElements::IsEmptyText(const AnimatedObjectView& object)
{
    const auto* text = dynamic_cast<const TextView*>(&object);
    return text && text->properties.text.isEmpty();
}

void BoardElements::WriteText(XmlOutput& xml, const TextView& text)
{
    const TextView::TextProperties& properties = text.properties;
    const Vector2 size = text.GetWidthHeightNormalized();
    xml.Attribute(Names::TEXT_VIEW_ATTR_TEXT, properties.text);
    xml.Attribute(Names::TEXT_VIEW_ATTR_FONT_SIZE, properties.fontSize);
    xml.Attribute(Names::TEXT_VIEW_ATTR_WIDTH, size.x);
    xml.Attribute(Names::TEXT_VIEW_ATTR_HEIGHT, size.y);
    xml.Attribute(Names::TEXT_VIEW_ATTR_FONT_COLOR, properties.GetFontColorString());
    xml.Attribute(Names::TEXT_VIEW_ATTR_BG_ACTIVE, properties.isBgTransparent);
    xml.Attribute(Names::TEXT_VIEW_ATTR_BG_COLOR, properties.GetBackgroundColorString());
    xml.Attribute(Names::TEXT_VIEW_ATTR_ANGLE_2D, properties.angle2d);
    xml.Attribute(Names::TEXT_VIEW_ATTR_SHOWS_IN_3D, properties.showsIn3D);
    xml.Attribute(Names::TEXT_VIEW_ATTR_IS_BILLBOARD, properties.isBillboard);
    xml.Attribute(Names::TEXT_VIEW_ATTR_PINNED, text.m_NotMovable);
}

namespace {

std::shared_ptr<AnimatedObjectView> ReadText(const XmlValues& values, BoardView& board)
{
    TextView::TextProperties properties;
    properties.text = values.Text(Names::TEXT_VIEW_ATTR_TEXT);
    const auto size = [&values](QLatin1String name) { // some files have the decimal comma of their writer's country
        return ::Text::ToFloat(values.Text(name).replace(QLatin1Char(','), QLatin1Char('.'))).value_or(0.0f);
    };
    properties.width = size(Names::TEXT_VIEW_ATTR_WIDTH) * FieldArea::m_ColliderWidth;
    properties.height = size(Names::TEXT_VIEW_ATTR_HEIGHT) * FieldArea::m_ColliderHeight;
    properties.isBgTransparent = values.Bool(Names::TEXT_VIEW_ATTR_BG_ACTIVE, false);
    properties.fontColor = values.ColorOf(Names::TEXT_VIEW_ATTR_FONT_COLOR).value_or(Color::White());
    properties.bgColor = values.ColorOf(Names::TEXT_VIEW_ATTR_BG_COLOR)
                             .value_or(Color::Black())
                             .WithAlpha(properties.isBgTransparent ? 0.0f : 1.0f);
    const bool wasTurned = values.Int(Names::TEXT_VIEW_ATTR_ROTATION).value_or(0) != 0; // in older files
    properties.angle2d = values.Int(Names::TEXT_VIEW_ATTR_ANGLE_2D).value_or(wasTurned ? 2 : 0) & 7;
    properties.showsIn3D = values.Bool(Names::TEXT_VIEW_ATTR_SHOWS_IN_3D, true);
    properties.isBillboard = values.Bool(Names::TEXT_VIEW_ATTR_IS_BILLBOARD, true);
    const std::optional<int> fontSize = values.Int(Names::TEXT_VIEW_ATTR_FONT_SIZE);
    properties.fontSize =
        std::clamp(fontSize.value_or(0), TextView::TextProperties::MIN_SIZE, TextView::TextProperties::MAX_SIZE);
    const auto text = board.m_TextObjects.AddNewText(std::make_shared<ObjectModel>(OBJECT_TYPE::TEXT), board,
                                                     properties, fontSize.has_value());
    text->m_NotMovable = values.Bool(Names::TEXT_VIEW_ATTR_PINNED, !values.Has(Names::TEXT_VIEW_ATTR_PINNED));
    const std::optional<float> angle = values.Float(Names::PLAYER_VIEW_ATTR_A); // older files have any there
    if (angle && TextView::NearestStep(*angle) == properties.angle2d)
        text->m_Angle = *angle;
    return text;
}

std::shared_ptr<AnimatedObjectView> ReadItem(OBJECT_TYPE type, const XmlValues& values, BoardView& board)
{
    std::optional<ItemView::CustomProperties> own;
    if (values.Has(Names::OBJECT_VIEW_CUSTOM_NAME) || values.Has(Names::OBJECT_VIEW_CUSTOM_IMAGE)) {
        own.emplace();
        own->itemName = values.Text(Names::OBJECT_VIEW_CUSTOM_NAME);
        own->itemTextureBytes = values.Bytes(Names::OBJECT_VIEW_CUSTOM_IMAGE);
        own->textureWidth = values.Int(Names::OBJECT_VIEW_CUSTOM_IMAGE_WIDTH).value_or(-1);
        own->textureHeight = values.Int(Names::OBJECT_VIEW_CUSTOM_IMAGE_HEIGHT).value_or(-1);
        own->showIn3D = values.Bool(Names::OBJECT_VIEW_CUSTOM_SHOW_3D, !values.Has(Names::OBJECT_VIEW_CUSTOM_SHOW_3D));
        own->isBillboard =
            values.Bool(Names::OBJECT_VIEW_CUSTOM_IS_BILLBOARD, !values.Has(Names::OBJECT_VIEW_CUSTOM_IS_BILLBOARD));
    }
    const auto item = board.m_TrainningItems.AddNewItem(std::make_shared<ObjectModel>(type), board, own);
    item->m_ObjectModel->m_UniqueId = values.Guid(Names::PLAYER_MODEL_UNIQUE_ID).value_or(QUuid());
    if (item->m_ObjectModel->m_UniqueId.isNull())
        item->m_ObjectModel->m_UniqueId = Guid::New();
    item->size = values.Int(Names::OBJECT_VIEW_SIZE, ItemView::MIN_SIZE, ItemView::MAX_SIZE, 0);
    item->SetRotation(values.Int(Names::OBJECT_VIEW_ROTATION).value_or(0) % 8);
    if (const auto color = values.ColorOf(Names::OBJECT_VIEW_CUSTOM_COLOR))
        item->SetCustomColor(*color);
    item->m_Height = values.Float(Names::OBJECT_VIEW_HEIGHT).value_or(item->m_Height);
    return item;
}

} // namespace

void BoardElements::KnowObject(const XmlValues& values)
{
    values.Know({
        Names::ANIMATED_PLAYER_VIEW_SHOWINKPATH_ATTR,
        Names::INK_ATTR_FORMAT,
        Names::OBJECT_VIEW_CUSTOM_COLOR,
        Names::OBJECT_VIEW_HEIGHT,
        Names::OBJECT_VIEW_IS_MIRRORED,
        Names::OBJECT_VIEW_LOCKED,
        Names::OBJECT_VIEW_POSE,
        Names::OBJECT_VIEW_ROTATION,
        Names::OBJECT_VIEW_SIZE,
        Names::PLAYER_MODEL_UNIQUE_ID,
        Names::PLAYER_VIEW_FRAME_SHOW_BODY_ORIENTATION_2D,
        Names::PLAYER_VIEW_IN_FIELD,
        Names::TEXT_VIEW_ATTR_ANGLE_2D,
        Names::TEXT_VIEW_ATTR_BG_ACTIVE,
        Names::TEXT_VIEW_ATTR_BG_COLOR,
        Names::TEXT_VIEW_ATTR_FONT_COLOR,
        Names::TEXT_VIEW_ATTR_FONT_SIZE,
        Names::TEXT_VIEW_ATTR_HEIGHT,
        Names::TEXT_VIEW_ATTR_IS_BILLBOARD,
        Names::TEXT_VIEW_ATTR_PINNED,
        Names::TEXT_VIEW_ATTR_ROTATION,
        Names::TEXT_VIEW_ATTR_SHOWS_IN_3D,
        Names::TEXT_VIEW_ATTR_TEXT,
        Names::TEXT_VIEW_ATTR_WIDTH,
    });
}

std::shared_ptr<AnimatedObjectView> BoardElements::ReadObject(Reading& reading, const XmlValues& values,
                                                              BoardView& board)
{
    int number = values.Int(Names::OBJECT_VIEW_TYPE_TAG).value_or(0);
    const int left = static_cast<int>(OBJECT_TYPE::GOAL_LEFT), right = static_cast<int>(OBJECT_TYPE::GOAL_RIGHT);
    if (reading.invertGoals && (number == left || number == right))
        number = left + right - number;
    OBJECT_TYPE type = OBJECT_TYPE(number);
    if (type == OBJECT_TYPE::DISC_GREEN)
        type = OBJECT_TYPE::DISC_BLUE;
    if (type != OBJECT_TYPE::TEXT && !ObjectModel::IsItem(type)) {
        reading.hasUnknownContent = true;
        if (board.m_BoardType != BoardView::BOARD_TYPE::ANIMATION)
            return nullptr;
        type = OBJECT_TYPE::BALL; // key frames name objects by their places, so something must stand there
    }
    const std::shared_ptr<AnimatedObjectView> object =
        type == OBJECT_TYPE::TEXT ? ReadText(values, board) : ReadItem(type, values, board);
    object->m_PositionZ = object->m_ObjectModel->defaultZ();
    object->m_InField = true;
    object->m_IsLocked = values.Bool(Names::OBJECT_VIEW_LOCKED, false);
    return object;
}

// ---- Static boards

void BoardElements::Write(XmlOutput& xml, BoardView& board)
{
    xml.Start(Names::BOARD_VIEW_TAG);
    WriteIdentity(xml, board);
    WriteSettings(xml, board);
    WriteNotes(xml, board);
    for (const TeamView* team : {&board.m_TeamView1, &board.m_TeamView2}) {
        xml.Start(Names::TEAM_VIEW_TAG);
        for (size_t i = 0; i < team->m_PlayerViewList.size(); ++i)
            WritePlayerView(xml, *team->m_PlayerViewList[i], static_cast<int>(i));
        xml.End();
    }
    xml.Start(Names::ITEMS_VIEW_TAG);
    for (const auto& item : board.m_TrainningItems.m_ObjectList)
        WriteObjectView(xml, *item);
    for (const auto& text : board.m_TextObjects.textList)
        if (!IsEmptyText(*text))
            WriteObjectView(xml, *text);
    xml.End();
    WriteInk(xml, board);
    xml.End();
}

void BoardElements::Reading::CountBoard()
{
    constexpr size_t MOST_PLAYERS = 2'000'000; // 20,000 boards with the largest squads of clubs
    constexpr size_t LARGEST_SQUADS = 100;
    m_Players += std::max(team1->m_PlayerModelList.size() + team2->m_PlayerModelList.size(), LARGEST_SQUADS);
    if (m_Players > MOST_PLAYERS)
        throw RejectedContent("The project has more boards than anyone could make");
}

std::shared_ptr<RegularBoardView> BoardElements::ReadBoard(Reading& reading)
{
    reading.CountBoard();
    const auto board = std::make_shared<RegularBoardView>(reading.team1, reading.team2);
    ReadSettings(XmlValues(reading), *board);
    int teams = 0;
    while (reading.xml.readNextStartElement()) {
        const auto name = reading.xml.name();
        if (name == Names::BOARD_NOTES_TAG) {
            ReadNotes(reading, *board);
        } else if (name == Names::TEAM_VIEW_TAG && teams < 2) {
            TeamView& team = board->TeamViewOf(teams++ == 0);
            reading.Enter();
            while (reading.xml.readNextStartElement())
                if (reading.xml.name() == Names::PLAYER_VIEW_TAG)
                    ReadPlayerView(reading, team);
                else
                    reading.Skip();
        } else if (name == Names::ITEMS_VIEW_TAG) {
            reading.Enter();
            while (reading.xml.readNextStartElement())
                if (reading.xml.name() == Names::OBJECT_VIEW_TAG)
                    ReadObjectView(reading, *board);
                else
                    reading.Skip();
        } else if (name == Names::INK_TAG) {
            ReadInk(reading, *board);
        } else {
            reading.Skip();
        }
    }
    reading.ExpectNoError();
    return board;
}
