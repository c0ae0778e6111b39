#include "teams/roster/RosterScrollItem.h"

#include "board/TeamView.h"
#include "engine/Picture.h"
#include "shell/localisation/QuendaText.h"

#include <algorithm>

const std::array<RosterScrollItem::Text, 9> RosterScrollItem::TEXTS{{
    {&RosterScrollItem::number, &PlayerModel::m_Number},
    {&RosterScrollItem::age, &PlayerModel::m_Age},
    {&RosterScrollItem::weight, &PlayerModel::m_Weight},
    {&RosterScrollItem::height, &PlayerModel::m_Height},
    {&RosterScrollItem::notes, &PlayerModel::m_Notes},
    {&RosterScrollItem::fc1, &PlayerModel::m_FC1},
    {&RosterScrollItem::fc2, &PlayerModel::m_FC2},
    {&RosterScrollItem::fc3, &PlayerModel::m_FC3},
    {&RosterScrollItem::fc4, &PlayerModel::m_FC4},
}};

RosterScrollItem::RosterScrollItem(std::shared_ptr<PlayerModel> player, QObject* parent)
    : QObject(parent), itemPlayerModel(std::move(player))
{
    const PlayerModel& model = *itemPlayerModel;
    name = model.m_Name();
    for (const auto& [mine, his] : TEXTS)
        this->*mine = model.*his;
    position = model.m_Position;
    starterToggle->SetState(static_cast<int>(model.m_Lineup));
    currentBibColor = model.bib;
    skinTone = model.m_SkinTone;
    model3D = model.m_Model3D;
}

RosterScrollItem::RosterScrollItem(int n, QObject* parent)
    : QObject(parent), name(QuendaText::PLAYER_LABEL() + ' ' + QString::number(n)), number(QString::number(n))
{
    starterToggle->SetState(static_cast<int>(PlayerModel::LineupEnum::NONE));
}

RosterScrollItem::Changes RosterScrollItem::ChangesOf(const PlayerModel& player) const
{
    Changes changes;
    changes.name = name != player.m_Name();
    changes.number = number != player.m_Number;
    changes.position = position != player.m_Position;
    changes.bib = player.bib.has_value() != currentBibColor.has_value() ||
                  (player.bib && TeamView::IsColorDifferent(*player.bib, *currentBibColor));
    const bool hasPhoto = player.m_Photo || !player.m_PlayerImageBin.isEmpty();
    changes.photo = m_NewPhoto && (*m_NewPhoto ? *m_NewPhoto != player.m_Photo : hasPhoto);
    changes.others =
        static_cast<int>(player.m_Lineup) != starterToggle->State() || player.m_SkinTone != skinTone ||
        player.m_Model3D != model3D ||
        std::ranges::any_of(TEXTS, [&](const Text& text) { return this->*text.first != player.*text.second; });
    return changes;
}

RosterScrollItem::Changes RosterScrollItem::ApplyTo(PlayerModel& player) const
{
    const Changes changes = ChangesOf(player);
    player.SetName(name);
    for (const auto& [mine, his] : TEXTS)
        player.*his = this->*mine;
    player.m_Position = position;
    player.m_Lineup = static_cast<PlayerModel::LineupEnum>(starterToggle->State());
    player.m_SkinTone = skinTone;
    player.m_Model3D = model3D;
    player.bib = currentBibColor;
    if (changes.photo) {
        player.DestroyPhoto();
        player.m_Photo = *m_NewPhoto;
    }
    return changes;
}

std::shared_ptr<PlayerModel> RosterScrollItem::Draft(const std::shared_ptr<TeamModel>& team) const
{
    auto draft = std::make_shared<PlayerModel>();
    draft->m_TeamModel = team;
    ApplyTo(*draft);
    return draft;
}

void RosterScrollItem::SetBibColor(std::optional<Color> color)
{
    currentBibColor = color;
    Q_EMIT Changed();
}

std::shared_ptr<Picture> RosterScrollItem::Photo() const
{
    if (m_NewPhoto || !itemPlayerModel)
        return m_NewPhoto.value_or(nullptr);
    itemPlayerModel->LoadPhoto();
    return itemPlayerModel->m_Photo;
}

void RosterScrollItem::SetPhoto(std::shared_ptr<Picture> picture)
{
    m_NewPhoto = std::move(picture);
    Q_EMIT PhotoChanged();
}

QImage RosterScrollItem::PhotoImage() const
{
    const std::shared_ptr<Picture> photo = Photo();
    return photo ? photo->ToImage() : QImage();
}
