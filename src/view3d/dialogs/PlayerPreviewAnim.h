#pragma once

#include <QImage>
#include <QObject>
#include <QtQml/qqmlregistration.h>

#include <memory>

class PlayerPortrait;

/// The player in the team's 3D settings: he turns under the finger.
class PlayerPreviewAnim : public QObject
{
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("Belongs to its dialog")
    Q_PROPERTY(QImage picture MEMBER m_Picture NOTIFY Changed)

public:
    explicit PlayerPreviewAnim(QObject* parent);
    ~PlayerPreviewAnim() override;

    void Show(std::unique_ptr<PlayerPortrait> player); ///< who looks the way that the last one did
    void Clear();                                      ///< the next one looks at us
    Q_INVOKABLE void OnInputDrag(qreal movement);      ///< to the right

Q_SIGNALS:
    void Changed();

private:
    void Draw();

    std::unique_ptr<PlayerPortrait> m_Player;
    float m_Yaw = 0;
    QImage m_Picture;
};
