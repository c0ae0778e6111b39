#pragma once

#include "board/AnimatedObjectView.h"
#include "ui/DialogController.h"

#include <QImage>
#include <QVariant>

class Animated3DPlayer;

/// Stands below the 3D view and says which way a player's body points while he runs to the next key frame.
class BodyOrientationDialog : public DefaultDialogController
{
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("Belongs to the dialog manager")
    Q_PROPERTY(int orientation READ Orientation NOTIFY Changed) ///< none of the four for one who turns freely
    Q_PROPERTY(
        QVariantList pictures MEMBER m_Pictures NOTIFY Changed) ///< of him, by orientation, as he comes towards us
    Q_PROPERTY(QColor ground READ Ground NOTIFY Changed)

public:
    void StartDialog(Animated3DPlayer* player, int frame);
    void CloseDialog();
    void OkButtonClicked() override { CloseDialog(); }
    void CancelButtonClicked() override { CloseDialog(); }
    bool NeedsSmokescreen() const override { return false; }

    Q_INVOKABLE void OnOrientationSelected(int orientation);
    int Orientation() const;
    static QColor Ground();

private:
    Task DrawPictures();

    Handle<Animated3DPlayer> m_TargetPlayer;
    std::shared_ptr<AnimatedPlayerFrameModel> m_Frame;
    QVariantList m_Pictures = QVariantList(4, QImage());
    TaskHandle m_Drawing;
};

namespace DialogController {

inline void OpenBodyOrientationDialog(Animated3DPlayer* player, int frame)
{
    Open<BodyOrientationDialog>(player, frame);
}
inline void CloseBodyOrientationDialog()
{
    Get<BodyOrientationDialog>()->CloseDialog();
}

} // namespace DialogController
