#include "ui/ActivityIndicator.h"

#include "ui/DialogController.h"
#include "ui/UIRoot.h"

#include <algorithm>
#include <utility>

ActivityIndicator* ActivityIndicator::Instance()
{
    return UIRoot::Part<ActivityIndicator>("Activity indicator");
}

void ActivityIndicator::OnCreated()
{
    connect(DialogStack::Instance(), &DialogStack::Changed, this, &ActivityIndicator::Changed);
}

void ActivityIndicator::Show(bool show, const QString& label, bool ignore3DGestures, bool largeMode)
{
    ActivityIndicator* indicator = Instance();
    if (show == indicator->isShowing)
        return;
    indicator->isShowing = show;
    if (!ignore3DGestures)
        PausesGestures(show);
    if (show) {
        indicator->text = label;
        indicator->m_LargeMode = largeMode;
    }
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
    Instance()->m_DialogsBelow = DialogStack::Instance()->Stack();
    Q_EMIT Instance()->Changed();
}

bool ActivityIndicator::GivesWay() const
{
    const auto& dialogs = DialogStack::Instance()->Stack();
    return CanCancel() && !dialogs.empty() && std::ranges::find(m_DialogsBelow, dialogs.back()) == m_DialogsBelow.end();
}

bool ActivityIndicator::Cancel()
{
    const std::function<void()> cancel = std::exchange(Instance()->m_Cancel, nullptr); // the sign goes meanwhile
    if (cancel)
        cancel();
    return cancel != nullptr;
}
