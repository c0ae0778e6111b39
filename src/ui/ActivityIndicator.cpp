/*
 * Holds what the busy sign shows and how running tasks can be cancelled, and reports changes
 * through one signal. Offers to cancel form a stack: Cancel takes the latest, while WithdrawCancel
 * finds its own by number, since tasks may end in a different order. Dialogs raise the same
 * signal, because GivesWay depends on which are open.
 */
#include "ui/ActivityIndicator.h"

#include "ui/UIRoot.h"
#include "ui/dialogs/ConfirmationDialog.h"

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

int ActivityIndicator::OfferCancel(Cancelling offer)
{
    ActivityIndicator* indicator = Instance();
    const int number = ++indicator->m_LastNumber;
    // Remembers the dialogs open at this moment, so that GivesWay can tell later ones from them.
    indicator->m_Offers.push_back({std::move(offer), number, DialogStack::Instance()->Stack()});
    Q_EMIT indicator->Changed();
    return number;
}

void ActivityIndicator::WithdrawCancel(int number)
{
    std::erase_if(Instance()->m_Offers, [number](const Offer& offer) { return offer.number == number; });
    Q_EMIT Instance()->Changed();
}

bool ActivityIndicator::WouldLoseWork() const
{
    return std::ranges::any_of(m_Offers, &Offer::losesWork);
}

bool ActivityIndicator::GivesWay() const
{
    const auto& dialogs = DialogStack::Instance()->Stack();
    if (dialogs.empty())
        return false;
    if (dynamic_cast<const ConfirmationDialog*>(dialogs.back().Get()))
        return true;
    // If A was open when the latest offer came, the sign stays before A, but gives way once B
    // opens on top.
    return CanCancel() &&
           std::ranges::find(m_Offers.back().dialogsBelow, dialogs.back()) == m_Offers.back().dialogsBelow.end();
}

bool ActivityIndicator::Cancel()
{
    if (!Instance()->CanCancel())
        return false;
    // A copy, since pop_back destroys the offer and the function must outlive it.
    const std::function<void()> cancel = Instance()->m_Offers.back().cancel;
    Instance()->m_Offers.pop_back(); // the sign goes meanwhile
    cancel();
    return true;
}
