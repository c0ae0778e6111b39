#include "scene2d/ink/InkScript.h"

#include "board/AnimatedBoardView.h"
#include "board/OpenProject.h"
#include "engine/Script.h"
#include "scene2d/ink/InkOverlay.h"

#include <map>
#include <stdexcept>

namespace {

using Tool = InkCollector::CollectorModeEnum;
using Width = InkCollector::StrokeWidth;

/// InkTool Line dashed arrow big #FF0000: what is not named is off, or stays.
void InkTool(const QStringList& arguments)
{
    static const std::map<QString, Tool> SHAPES{
        {"Free", Tool::Free},           {"Line", Tool::Line}, {"Circle", Tool::Circle},
        {"Rectangle", Tool::Rectangle}, {"Poly", Tool::Poly}, {"CurveWithControlPoint", Tool::CurveWithControlPoint}};
    using StrokeFinishing::Decorations;
    static const std::map<QString, bool Decorations::*> SWITCHES{
        {"arrow", &Decorations::Arrow}, {"dashed", &Decorations::Dashed}, {"screen", &Decorations::Screen},
        {"sine", &Decorations::Sine},   {"shaded", &Decorations::Shaded}, {"double", &Decorations::DoubleLine}};
    static const std::map<QString, Width> WIDTHS{
        {"small", Width::Small}, {"medium", Width::Medium}, {"big", Width::Big}};

    InkCollector::InkMode mode;
    for (const QString& word : arguments) {
        if (const auto shape = SHAPES.find(word); shape != SHAPES.end())
            mode.CollectorMode = shape->second;
        else if (const auto option = SWITCHES.find(word); option != SWITCHES.end())
            mode.Decorations.*option->second = true;
        else if (const auto width = WIDTHS.find(word); width != WIDTHS.end())
            InkCollector::ChangeWidth(width->second);
        else if (const std::optional<Color> color = Color::FromHex(word))
            InkCollector::ChangeColor(*color);
        else
            throw std::runtime_error("no such ink tool: " + word.toStdString());
    }
    InkCollector::ChangeMode(mode);
}

/// Whose path a line becomes that begins where he stands: only on animated boards.
std::shared_ptr<AnimatedObjectView> WalkerAt(const BoardView& board, Vector3 place)
{
    constexpr float REACH = 0.1f;
    if (const auto* animated = dynamic_cast<const AnimatedBoardView*>(&board))
        for (const auto& object : animated->Objects())
            if (object->m_InField && Vector2::Distance(object->Position().XY(), place.XY()) < REACH)
                return object;
    return nullptr;
}

/// DrawInk X Y X Y …: with the current tool, from place to place in ink space. A polygon's places are its corners.
void DrawInk(const QStringList& arguments)
{
    const std::shared_ptr<BoardView> board = OpenProject::m_CurrentBoardView;
    if (!board || arguments.size() < 4 || arguments.size() % 2)
        throw std::runtime_error("usage: DrawInk X Y X Y …, on a board");
    InkOverlay& layer = *board->m_InkOverlay;
    const auto before = layer.EditingMode();
    layer.SetEditingMode(InkOverlay::InkOverlayEditingMode::Ink);
    const bool isPolygon = InkCollector::GetInkMode().CollectorMode == Tool::Poly;
    for (qsizetype i = 0; i < arguments.size(); i += 2) {
        const Vector3 place = layer.Space().GetPointInWorldSpace({arguments[i].toFloat(), arguments[i + 1].toFloat()});
        const bool isPress = i == 0 || isPolygon;
        layer.AddPointsToCollectedStroke(place, isPress, isPress);
    }
    const Vector3 start = layer.Space().GetPointInWorldSpace({arguments[0].toFloat(), arguments[1].toFloat()});
    const std::shared_ptr<AnimatedObjectView> walker = WalkerAt(*board, start);
    board->StrokesAdded(layer.FinishPointsCollection(walker != nullptr, true), walker);
    if (!layer.m_InkCollector.AddingControlPoint()) // else the next call bends the curve
        layer.SetEditingMode(before);
}

Json Describe(const Stroke& stroke)
{
    Json described;
    described["id"] = stroke.Id;
    described["points"] = Json::array();
    for (const Point& point : stroke.GetPoints())
        described["points"].push_back({point.X, point.Y});
    const DrawingAttributes attributes = stroke.DrawingAttributes.value_or(DrawingAttributes());
    described["color"] = attributes.m_Color.value_or(Color::Black()).ToHex().toStdString();
    described["width"] = attributes.Width;
    described["transparency"] = attributes.Transparency;
    described["properties"] = Json::object();
    for (const ExtendedProperty& property : stroke.ExtendedProperties)
        described["properties"][property.Id.toString(QUuid::WithoutBraces).toStdString()] = property.Data;
    return described;
}

Json Strokes()
{
    Json strokes = Json::array();
    if (const std::shared_ptr<BoardView> board = OpenProject::m_CurrentBoardView)
        for (const auto& stroke : board->m_InkOverlay->Ink()->Strokes) {
            strokes.push_back(Describe(*stroke));
            const auto object = board->m_InkOverlay->GetAssociatedStrokeGameObject(stroke);
            strokes.back()["shown"] = object && object->m_InkGameObject();
        }
    return strokes;
}

} // namespace

void InkScript::Register()
{
    Script::Register(QStringLiteral("InkTool"), &InkTool);
    Script::Register(QStringLiteral("DrawInk"), &DrawInk);
    Script::RegisterState(QStringLiteral("ink"), &Strokes);
}
