#pragma once

#include "tools/effects/PlayerPicker.h"

/// Lets a person choose one player with a single tap, or all balls where those are offered, too.
class OnePlayerDialog : public PlayerPicker
{
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("Belongs to the dialog manager")
    Q_PROPERTY(bool hasBalls MEMBER m_HasBalls NOTIFY Changed)

public:
    using Callback = std::function<void(const QUuid& target)>; ///< TrailView::BALLS_GUID for the balls

    void StartDialog(bool hasBalls, Callback callback);
    void CancelButtonClicked() override { EndDialog(); }
    Q_INVOKABLE void BallsClicked();

protected:
    void OnCreated() override;

private:
    void Choose(const QUuid& target);
    void EndDialog();

    bool m_HasBalls = false;
    Callback m_Callback;
};

namespace DialogController {
inline void OpenOnePlayerDialog(bool hasBalls, OnePlayerDialog::Callback callback)
{
    Open<OnePlayerDialog>(hasBalls, std::move(callback));
}
} // namespace DialogController
