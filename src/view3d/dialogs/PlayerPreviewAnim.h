#pragma once

#include "board/TeamModel.h"
#include "engine/Task.h"

#include <QImage>
#include <QObject>
#include <QtQml/qqmlregistration.h>

#include <memory>

class PlayerPortrait;

/// The player in the team's 3D settings: he turns under the finger, and stretches now and then while he waits.
class PlayerPreviewAnim : public QObject
{
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("Belongs to its dialog")
    Q_PROPERTY(QImage picture MEMBER m_Picture NOTIFY Changed)

public:
    explicit PlayerPreviewAnim(QObject* parent);
    ~PlayerPreviewAnim() override;

    /// To be dressed and drawn. Another one looks the way that the last one did.
    PlayerPortrait& Player(TeamModel::PLAYER_3D_MODEL model);
    void Draw();
    Task Live();                                  ///< until he is cleared away
    void Clear();                                 ///< the next one looks at us
    Q_INVOKABLE void OnInputDrag(qreal movement); ///< to the right

Q_SIGNALS:
    void Changed();

private:
    std::unique_ptr<PlayerPortrait> m_Player;
    TeamModel::PLAYER_3D_MODEL m_Model = TeamModel::PLAYER_3D_MODEL::ADULT_MALE;
    float waitTime = 0; ///< seconds until he stretches
    bool m_IsStretching = false;
    float m_Yaw = 0;
    QImage m_Picture;
};
