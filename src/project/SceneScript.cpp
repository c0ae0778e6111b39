#include "project/SceneScript.h"

#include "animation3d/body/PlayerBody.h"
#include "board/BoardView.h"
#include "board/OpenProject.h"
#include "board/ink/Stroke.h"
#include "engine/Camera.h"
#include "engine/Screen.h"
#include "engine/Script.h"
#include "project/BoardManager.h"
#include "scene2d/BoardLooks.h"
#include "scene2d/ObjectGameObject.h"
#include "tools/ItemToolbar.h"
#include "tools/ToolbarController.h"
#include "view3d/Board3DManager.h"
#include "view3d/View3DScript.h"

#include <stdexcept>

namespace {

using OBJECT_TYPE = ObjectModel::OBJECT_TYPE;

BoardView& ShownBoard()
{
    if (!OpenProject::m_CurrentBoardView)
        throw std::runtime_error("no board is shown");
    return *OpenProject::m_CurrentBoardView;
}

/// Checks an operation's arguments and reads the place on the field, the last two of them.
Vector2 PlaceOf(const QStringList& arguments, const char* usage)
{
    Vector2 place;
    bool isX = false;
    bool isY = false;
    if (arguments.size() == 3)
        place = {arguments[1].toFloat(&isX), arguments[2].toFloat(&isY)};
    if (!isX || !isY)
        throw std::runtime_error(std::string("usage: ") + usage);
    return place;
}

void AddItem(const QStringList& arguments)
{
    const Vector2 place = PlaceOf(arguments, "AddItem KIND X Y");
    const std::optional<OBJECT_TYPE> type = ObjectModel::FromName(arguments[0]);
    if (!type || *type == OBJECT_TYPE::PLAYER || *type == OBJECT_TYPE::TEXT)
        throw std::runtime_error("no such item: " + arguments[0].toStdString());
    BoardView& board = ShownBoard();
    const auto item = board.m_TrainningItems.AddNewItem(std::make_shared<ObjectModel>(*type), board);
    item->SetRotationFromCameraIndex();
    BoardLooks::SuitToCamera(*item);
    item->SetNormPosition(place, true);
}

void AddText(const QStringList& arguments)
{
    const Vector2 place = PlaceOf(arguments, "AddText TEXT X Y");
    TextView::TextProperties properties = TextView::TextProperties::ForCurrentBoard();
    properties.text = arguments[0];
    BoardView& board = ShownBoard();
    board.m_TextObjects.AddNewText(std::make_shared<ObjectModel>(OBJECT_TYPE::TEXT), board, properties, false)
        ->SetNormPosition(place, true);
}

/// AddPlayer HOME 0.5 0.5 [9]: the one with that number, or the first who is not on the field.
void AddPlayer(const QStringList& arguments)
{
    const Vector2 place = PlaceOf(arguments.mid(0, 3), "AddPlayer HOME|AWAY X Y [NUMBER]");
    if (arguments[0] != "HOME" && arguments[0] != "AWAY")
        throw std::runtime_error("no such team: " + arguments[0].toStdString());
    TeamView& team = ShownBoard().TeamViewOf(arguments[0] == "HOME");
    std::shared_ptr<PlayerView> player;
    if (arguments.size() == 3) {
        player = ShownBoard().GetFirstAvailablePlayer(team);
    } else {
        const auto found = std::ranges::find(team.m_PlayerViewList, arguments[3],
                                             [](const auto& view) { return view->Player()->m_Number; });
        if (found != team.m_PlayerViewList.end() && !(*found)->m_InField)
            player = *found;
    }
    if (!player)
        throw std::runtime_error("there is no such player beside the field");
    player->SetNormPosition(place, true);
}

/// AddConnector #FFCC00 1 2 3: joins players of the first team, by their places in it.
void AddConnector(const QStringList& arguments)
{
    const std::optional<Color> color = Color::FromHex(arguments.value(0));
    if (!color)
        throw std::runtime_error("usage: AddConnector COLOR PLAYER PLAYER …");
    const auto& players = ShownBoard().m_TeamView1.m_PlayerViewList;
    const std::shared_ptr<ConnectorView> connector = ShownBoard().m_Connectors.AddNewConnector();
    connector->color = *color;
    connector->isVisible = true;
    for (const QString& place : arguments.mid(1))
        connector->AddPlayer(players.at(place.toInt() - 1)->m_ObjectModel->m_UniqueId);
    BoardManager::UpdateEffects();
    OpenProject::SetEdited(true);
}

/// AddTrail #FFCC00 3: behind the first team's third player; BALLS: behind every ball.
void AddTrail(const QStringList& arguments)
{
    const std::optional<Color> color = Color::FromHex(arguments.value(0));
    if (!color || arguments.size() < 2)
        throw std::runtime_error("usage: AddTrail COLOR PLAYER|BALLS …");
    const auto& players = ShownBoard().m_TeamView1.m_PlayerViewList;
    for (const QString& target : arguments.mid(1)) {
        const QUuid id =
            target == "BALLS" ? TrailView::BALLS_GUID : players.at(target.toInt() - 1)->m_ObjectModel->m_UniqueId;
        const std::shared_ptr<TrailView> trail = ShownBoard().m_Trails.AddNewTrail();
        trail->color = *color;
        trail->isVisible = true;
        trail->AddObject(id);
    }
    OpenProject::SetEdited(true);
}

float Rounded(float value)
{
    return std::round(value * 1000.0f) / 1000.0f;
}

constexpr const char* ORIENTATIONS[] = {"Front", "Back", "RightFoot", "LeftFoot", "FreeAngle"};

Json Describe(const AnimatedPlayerFrameModel& frame)
{
    return {{"position", {Rounded(frame.m_Position.x), Rounded(frame.m_Position.y)}},
            {"inField", frame.m_InField},
            {"flying", frame.m_IsFlying},
            {"orientation", ORIENTATIONS[size_t(frame.m_BodyOrientation)]},
            {"preAction", PlayerBody::NameOf(frame.m_3DAnimationPreAction)},
            {"action", PlayerBody::NameOf(frame.m_3DAnimationAction)},
            {"path", frame.Moves() ? Json(frame.m_AnimationStroke->Id) : Json()}};
}

Json Describe(const AnimatedObjectView& view)
{
    const auto* player = dynamic_cast<const PlayerView*>(&view);
    const auto* text = dynamic_cast<const TextView*>(&view);
    // Where it is seen: an animation moves what is seen, not the view.
    const SceneObject* token = view.m_Animated && view.m_InField ? view.m_AssociatedGameObject.Get() : nullptr;
    const Vector3 place = token ? token->Position() : view.Position();
    Json object;
    object["kind"] = ObjectModel::NameOf(view.m_ObjectType()).toStdString();
    object["id"] = view.m_ObjectModel->m_UniqueId.toString(QUuid::WithoutBraces).toStdString();
    object["name"] = player ? player->Player()->m_Name().toStdString()
                     : text ? text->properties.text.toStdString()
                            : "";
    object["position"] = {Rounded(place.x), Rounded(place.y), Rounded(place.z)};
    const Vector3 screen = Camera::Main()->WorldToScreen(place);
    object["screen"] = {Rounded(screen.x), Rounded(float(Screen::Height()) - screen.y)};
    object["angle"] = Rounded(view.m_Angle);
    object["inField"] = view.m_InField;
    if (const auto* component = ObjectGameObject::Of(view))
        object["color"] = component->GetCurrentColor().ToHex().toStdString();
    if (const auto* item = dynamic_cast<const ItemView*>(&view))
        object["size"] = item->size;
    else if (text)
        object["size"] = text->properties.fontSize;
    if (const auto* item = dynamic_cast<const ItemView*>(&view);
        item && item->customProp && item->customProp->itemTexture)
        object["picture"] = {item->customProp->itemTexture->Width(), item->customProp->itemTexture->Height()};
    object["locked"] = view.m_IsLocked;
    if (Board3DManager::IsShown())
        View3DScript::AddPlace(object, view);
    if (player) {
        const std::optional<Color> bib = player->WornBib();
        object["bib"] = bib ? Json(bib->ToHex().toStdString()) : Json();
        object["badges"] = player->badges.SerializeBadges().toStdString();
    }
    if (view.m_Animated) {
        object["frames"] = Json::array();
        for (const auto& frame : view.m_FrameList)
            object["frames"].push_back(Describe(*frame));
    }
    return object;
}

Json Objects()
{
    Json objects = Json::array();
    if (const std::shared_ptr<BoardView> board = OpenProject::m_CurrentBoardView) {
        const auto add = [&objects](const auto& views) {
            for (const auto& view : views)
                objects.push_back(Describe(*view));
        };
        add(board->m_TeamView1.m_PlayerViewList);
        add(board->m_TeamView2.m_PlayerViewList);
        add(board->m_TrainningItems.m_ObjectList);
        add(board->m_TextObjects.textList);
    }
    return objects;
}

Json Selected()
{
    Json ids = Json::array();
    for (const auto& target : ItemToolbar::GetSelectedTargets())
        if (const auto* object = dynamic_cast<ObjectGameObject*>(target->selectableObject.Get()))
            ids.push_back(object->GetGuid().toString(QUuid::WithoutBraces).toStdString());
        else
            ids.push_back(std::static_pointer_cast<Stroke>(target->objectReference)->Id);
    return ids;
}

} // namespace

void SceneScript::Register()
{
    Script::Register(QStringLiteral("AddConnector"), &AddConnector);
    Script::Register(QStringLiteral("AddTrail"), &AddTrail);
    Script::Register(QStringLiteral("AddItem"), &AddItem);
    Script::Register(QStringLiteral("AddText"), &AddText);
    Script::Register(QStringLiteral("AddPlayer"), &AddPlayer);
    Script::RegisterState(QStringLiteral("objects"), &Objects);
    Script::RegisterState(QStringLiteral("selected"), &Selected);
    Script::RegisterState(QStringLiteral("toolbar"), [] {
        const Json names[] = {Json(), "text", "item", "theme"};
        return names[int(ToolbarController::GetOpenToolbarType())];
    });
}
