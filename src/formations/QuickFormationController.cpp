#include "formations/QuickFormationController.h"

#include "board/BoardView.h"
#include "board/OpenProject.h"
#include "formations/FormationModel.h"
#include "project/BoardManager.h"
#include "scene2d/field/FieldDrawings.h"
#include "scene2d/field/FieldLines.h"
#include "scene2d/tokens/TokenDrawings.h"
#include "shell/localisation/QuendaText.h"
#include "ui/PopUpController.h"
#include "ui/dialogs/ConfirmationDialog.h"

#include <algorithm>

namespace {

constexpr int WIDTH = 480;                   ///< of the pictures in pixels: enough for the largest screens
constexpr float FIELD_WIDTH = 0.93f * WIDTH; ///< the rest is ground around it
constexpr float SPOT = 0.085f * WIDTH;
constexpr float CORNER = 0.04f * WIDTH;

Vector2 SizeOf(const FieldModel& field)
{
    return FieldDrawings::SizeOf(field.currentTexture).value_or(Vector2{105, 68});
}

QImage Draw(const FieldModel& field)
{
    const Vector2 size = SizeOf(field);
    const float height = FIELD_WIDTH * size.y / size.x + WIDTH - FIELD_WIDTH;
    QImage picture(WIDTH, Numbers::Round(height), QImage::Format_ARGB32_Premultiplied);
    picture.fill(Qt::transparent);
    {
        const auto ground = field.GetPlayedColors(false);
        QPainter painter(&picture);
        painter.setRenderHint(QPainter::Antialiasing);
        painter.setPen(Qt::NoPen);
        painter.setBrush(ground ? ground->GetMainColor().ToQt() : field.photoBGColor.ToQt());
        painter.drawRoundedRect(picture.rect(), CORNER, CORNER);
    }
    FieldPen pen(picture, {(1 - FIELD_WIDTH / WIDTH) / 2, 0, FIELD_WIDTH / WIDTH, 1}, size);
    pen.SetColor(field.GetCurrentLineColor().WithAlpha(0.5f)); // the spots stand out
    FieldDrawings::Draw(field.currentTexture, pen);
    return picture;
}

/// What the team's tokens have most of, counted in pure colors.
Color MainColorOf(const TeamModel& team)
{
    const TokenLook look{
        TeamModel::GroupOf(team.m_Appearance), team.m_JerseyStyle, {1, 0, 0}, {0, 1, 0}, {0, 0, 1}, {}, {}};
    const QImage token = TokenDrawings::Draw(look)->ToImage();
    const QRgb mean = token.scaled(1, 1, Qt::IgnoreAspectRatio, Qt::SmoothTransformation).pixel(0, 0);
    return qBlue(mean) > std::max(qRed(mean), qGreen(mean)) ? team.m_Color3
           : qGreen(mean) > qRed(mean)                      ? team.m_Color2
                                                            : team.m_Color1;
}

void Draw(const FormationModel& formation, bool isHomeTeam, Color color, const FieldModel& field, QImage& picture)
{
    const Vector2 size = SizeOf(field);
    const Vector2 share = FieldLines::ShareOfArea(field.currentTexture);
    const Vector2 scale{FIELD_WIDTH / share.x, FIELD_WIDTH * size.y / size.x / share.y};
    QPainter painter(&picture);
    painter.setRenderHint(QPainter::Antialiasing);
    painter.translate(QRectF(picture.rect()).center());
    painter.setBrush(color.ToQt());
    painter.setPen(QPen(color.Brightness() > 0.5f ? Qt::black : Qt::white, SPOT / 8)); // neighbours touch
    for (const FormationModel::Spot& spot : formation.spots) {
        const Vector2 place =
            FieldLines::PlaceOn(field.currentTexture, FormationModel::PlaceOf(spot, isHomeTeam)) - Vector2{0.5f, 0.5f};
        painter.drawEllipse(QPointF(place.x * scale.x, place.y * scale.y), SPOT / 2, SPOT / 2);
    }
}

} // namespace

QStringList QuickFormationController::Formations()
{
    QStringList names;
    for (const FormationModel& formation : FormationModel::formationList())
        names.append(formation.formationName);
    return names;
}

void QuickFormationController::OpenPopUp(bool ofHomeTeam)
{
    isHomeTeam = ofHomeTeam;
    const FieldModel& field = OpenProject::m_CurrentBoardView->m_FieldModel;
    const QImage empty = Draw(field);
    const Color color = MainColorOf(isHomeTeam ? *OpenProject::m_CurrentTeam1Model : *OpenProject::m_CurrentTeam2Model);
    pictures.clear();
    for (const FormationModel& formation : FormationModel::formationList()) {
        QImage picture = empty;
        Draw(formation, isHomeTeam, color, field, picture);
        pictures.append(picture);
    }
    Q_EMIT Changed();
}

void QuickFormationController::FormationClicked(int index)
{
    const auto apply = [&formation = FormationModel::formationList().at(size_t(index)), isHome = isHomeTeam] {
        BoardManager::ApplyFormationToTeam(formation, isHome);
    };
    const auto& players = OpenProject::m_CurrentBoardView->TeamViewOf(isHomeTeam).m_PlayerViewList;
    const bool isTeamOnField = std::ranges::any_of(players, [](const auto& player) { return player->m_InField; });
    PopUpController::ClosePopUp();
    if (!isTeamOnField)
        return apply();
    DialogController::Ask(QuendaText::Confirmation::REPOSITION_TEAM_TEXT(), [apply](bool yes) {
        if (yes)
            apply();
    });
}

void PopUpController::OpenQuickFormationPopUp(bool isHomeTeam, PopUpCallback callback)
{
    auto* popUp = Get<QuickFormationController>();
    popUp->PointAt(isHomeTeam ? QStringLiteral("Home Team Quick Formation Toggle")
                              : QStringLiteral("Away Team Quick Formation Toggle"));
    popUp->OpenPopUp(isHomeTeam);
    PopUpWasEnabled(popUp, std::move(callback));
}
