/*
 * Counts overlapping tasks and switches the busy sign only when the first begins or the last ends.
 * ForceHideActivity takes the sign away without touching the count, so RefreshActivity can bring
 * it back with the last text while tasks are still running.
 */
#include "ui/ActivityCount.h"

#include "shell/localisation/QuendaExtensionMethods.h"
#include "shell/localisation/QuendaText.h"
#include "ui/ActivityIndicator.h"
#include "ui/UIRoot.h"

#include <algorithm>

void ActivityCount::ShowActivity(bool show)
{
    // Must be found out before CountActivity changes both values.
    const bool first = show && act_refcount == 0 && !act_visible;
    CountActivity(show, QuendaExtensionMethods::QuendaAppend(QuendaText::Activities::WAIT(), QStringLiteral("...")),
                  false);
    if (first)
        lastText.clear(); // after a pause there is no text
}

void ActivityCount::ShowActivity(bool show, const QString& label, bool ignore3DGestures)
{
    CountActivity(show, label, ignore3DGestures);
}

void ActivityCount::CountActivity(bool show, const QString& label, bool ignore3DGestures)
{
    // Passed on for each task, even where the sign itself stays as it is.
    UIRoot::BlockActivity(show);
    if (show) {
        if (act_refcount++ > 0 || act_visible)
            return;
        lastText = label;
    } else {
        // One call too many to hide leaves the count at zero, so the next task still shows the
        // sign.
        act_refcount = std::max(act_refcount - 1, 0);
        if (act_refcount > 0)
            return;
    }
    act_visible = show;
    ActivityIndicator::Show(show, show ? label : QString(), ignore3DGestures);
}

void ActivityCount::ForceHideActivity()
{
    act_visible = false;
    ActivityIndicator::Show(false);
}

void ActivityCount::RefreshActivity()
{
    if (act_refcount == 0)
        return ForceHideActivity();
    act_visible = true;
    ActivityIndicator::Show(true, lastText);
}

void ActivityCount::UpdateActivityLabel(const QString& label)
{
    if (act_refcount == 0)
        return;
    lastText = label;
    ActivityIndicator::UpdateText(label);
}
