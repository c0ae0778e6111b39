#include "ui/ActivityIndicator.h"

#include "ui/UIMaster.h"
#include "view3d/Board3DManager.h"

ActivityIndicator* ActivityIndicator::Instance()
{
    return UIMaster::Instance()->Activity();
}

void ActivityIndicator::Show(bool show, const QString& label, bool ignore3DGestures, bool largeMode)
{
    ActivityIndicator* indicator = Instance();
    if (show == indicator->isShowing)
        return;
    indicator->isShowing = show;
    if (!ignore3DGestures)
        Board3DManager::Set3dNavigationEnabled(!show);
    if (show) {
        indicator->text = label;
        indicator->m_LargeMode = largeMode;
    }
    indicator->m_Cancel = nullptr;
    Q_EMIT indicator->Changed();
}

void ActivityIndicator::UpdateText(const QString& label)
{
    Instance()->text = label;
    Q_EMIT Instance()->Changed();
}

void ActivityIndicator::OfferCancel(std::function<void()> cancel)
{
    Instance()->m_Cancel = std::move(cancel);
    Q_EMIT Instance()->Changed();
}

bool ActivityIndicator::Cancel()
{
    const std::function<void()> cancel = std::exchange(Instance()->m_Cancel, nullptr); // the sign goes meanwhile
    if (cancel)
        cancel();
    return cancel != nullptr;
}
