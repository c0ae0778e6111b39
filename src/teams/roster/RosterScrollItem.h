#pragma once

#include "board/PlayerModel.h"
#include "ui/widgets/NStateToggle.h"

#include <QColor>
#include <QImage>

/// One player in the roster editor: everything about him as a person edits it. Nothing reaches him before it is
/// applied.
class RosterScrollItem : public QObject
{
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("Belongs to the roster editor")
    Q_PROPERTY(QString name MEMBER name NOTIFY Changed)
    Q_PROPERTY(QString number MEMBER number NOTIFY Changed)               ///< need not be one
    Q_PROPERTY(int position MEMBER position NOTIFY Changed)               ///< into the sport's positions; -1: none
    Q_PROPERTY(NStateToggle* starterToggle MEMBER starterToggle CONSTANT) ///< PlayerModel::LineupEnum
    Q_PROPERTY(QColor bibColor READ BibColor NOTIFY Changed)              ///< transparent: none
    // ---- The record
    Q_PROPERTY(QString age MEMBER age NOTIFY Changed)
    Q_PROPERTY(QString weight MEMBER weight NOTIFY Changed)
    Q_PROPERTY(QString height MEMBER height NOTIFY Changed)
    Q_PROPERTY(QString notes MEMBER notes NOTIFY Changed)
    Q_PROPERTY(QString technical MEMBER fc1 NOTIFY Changed)
    Q_PROPERTY(QString psychological MEMBER fc2 NOTIFY Changed)
    Q_PROPERTY(QString physical MEMBER fc3 NOTIFY Changed)
    Q_PROPERTY(QString social MEMBER fc4 NOTIFY Changed)
    Q_PROPERTY(int skinTone MEMBER skinTone NOTIFY Changed)
    Q_PROPERTY(int model3D MEMBER model3D NOTIFY Changed) ///< -1: the team's
    Q_PROPERTY(QImage photo READ PhotoImage NOTIFY PhotoChanged)

public:
    /// What applying has changed.
    struct Changes
    {
        bool name = false;
        bool number = false;
        bool position = false;
        bool bib = false;
        bool photo = false;
        bool others = false;

        bool Any() const { return name || number || position || bib || photo || others; }
    };

    RosterScrollItem(std::shared_ptr<PlayerModel> player, QObject* parent);
    /// A new player, the nth in the list.
    RosterScrollItem(int n, QObject* parent);

    const std::shared_ptr<PlayerModel>& Player() const { return itemPlayerModel; } ///< none for a new one
    Changes ChangesOf(const PlayerModel& player) const;                            ///< if it were applied to him
    /// Under another name, he keeps what is known of him: it may be his whole one, and nothing brings notes back.
    Changes ApplyTo(PlayerModel& player) const;
    /// A player as he stands here, for showing and sorting.
    std::shared_ptr<PlayerModel> Draft(const std::shared_ptr<TeamModel>& team) const;

    const std::optional<Color>& Bib() const { return currentBibColor; }
    void SetBibColor(std::optional<Color> color);
    std::shared_ptr<Picture> Photo() const;
    void SetPhoto(std::shared_ptr<Picture> picture);
    Q_INVOKABLE void RemovePhoto() { SetPhoto(nullptr); }

Q_SIGNALS:
    void Changed();
    void PhotoChanged();

private:
    using Text = std::pair<QString RosterScrollItem::*, QString PlayerModel::*>;
    static const std::array<Text, 9> TEXTS;

    QColor BibColor() const { return currentBibColor ? currentBibColor->ToQt() : QColor(Qt::transparent); }
    QImage PhotoImage() const;

    const std::shared_ptr<PlayerModel> itemPlayerModel;
    QString name;
    QString number;
    int position = -1;
    NStateToggle* const starterToggle = new NStateToggle(this);
    std::optional<Color> currentBibColor;
    QString age;
    QString weight;
    QString height;
    QString notes;
    QString fc1;
    QString fc2;
    QString fc3;
    QString fc4;
    int skinTone = 0;
    int model3D = -1;
    /// Unless there is one, he keeps his, with the bytes that it was read from.
    std::optional<std::shared_ptr<Picture>> m_NewPhoto;
};
