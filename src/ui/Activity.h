#pragma once

#include "shell/localisation/QuendaExtensionMethods.h"
#include "ui/ActivityCount.h"
#include "ui/ActivityIndicator.h"

#include <algorithm>
#include <functional>

/// Says what the program is busy with, for as long as it lives.
class Activity
{
public:
    /// `cancel` is offered to the user.
    explicit Activity(const QString& label, std::function<void()> cancel = {})
        : m_Label(label), m_CanCancel(cancel != nullptr)
    {
        ActivityCount::ShowActivity(true, Text());
        if (m_CanCancel)
            ActivityIndicator::OfferCancel(std::move(cancel));
    }
    ~Activity()
    {
        if (m_CanCancel)
            ActivityIndicator::OfferCancel({});
        ActivityCount::ShowActivity(false);
    }
    Activity(const Activity&) = delete;

    void ShowProgress(int done, int all) const
    {
        ActivityCount::UpdateActivityLabel(Text() + QStringLiteral(" %1%").arg(100 * done / std::max(all, 1)));
    }

private:
    QString Text() const { return QuendaExtensionMethods::QuendaAppend(m_Label, QStringLiteral("...")); }
    const QString m_Label;
    const bool m_CanCancel;
};
