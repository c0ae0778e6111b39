/*
 * Ties the busy sign, and a way to cancel if there is one, to the lifetime of an object: the
 * constructor counts a task in and the destructor counts it out.
 */
#pragma once

#include "shell/localisation/QuendaExtensionMethods.h"
#include "ui/ActivityCount.h"
#include "ui/ActivityIndicator.h"

#include <algorithm>
#include <functional>
#include <optional>

/// Says what the program is busy with, for as long as it lives.
class Activity
{
public:
    /// `cancel` is offered to the user.
    explicit Activity(const QString& label, std::function<void()> cancel = {}, bool losesWork = true) : m_Label(label)
    {
        ActivityCount::ShowActivity(true, Text());
        if (cancel)
            m_Offer = ActivityIndicator::OfferCancel({std::move(cancel), losesWork});
    }
    ~Activity()
    {
        // If the user has cancelled, the offer is gone already, and withdrawing its number removes
        // nothing.
        if (m_Offer)
            ActivityIndicator::WithdrawCancel(*m_Offer);
        ActivityCount::ShowActivity(false);
    }
    // A copy would count the same task out twice.
    Activity(const Activity&) = delete;

    void ShowProgress(int done, int all) const
    {
        // At least 1 as divisor, as there may be nothing to do; 1 of 3 shows 33%.
        ActivityCount::UpdateActivityLabel(Text() + QStringLiteral(" %1%").arg(100 * done / std::max(all, 1)));
    }

private:
    QString Text() const { return QuendaExtensionMethods::QuendaAppend(m_Label, QStringLiteral("...")); }
    const QString m_Label;
    std::optional<int> m_Offer;
};
