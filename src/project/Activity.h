#pragma once

#include "project/BoardManager.h"
#include "shell/localisation/QuendaExtensionMethods.h"
#include "ui/ActivityIndicator.h"

/// Says what the program is busy with, for as long as it lives.
class Activity
{
public:
    /// `cancel` is offered to the user.
    explicit Activity(const QString& label, std::function<void()> cancel = {}) : m_Label(label)
    {
        BoardManager::ShowActivity(true, Text());
        if (cancel)
            ActivityIndicator::OfferCancel(std::move(cancel));
    }
    ~Activity() { BoardManager::ShowActivity(false); }
    Activity(const Activity&) = delete;

    void ShowProgress(int done, int all) const
    {
        BoardManager::UpdateActivityLabel(Text() + QStringLiteral(" %1%").arg(100 * done / std::max(all, 1)));
    }

private:
    QString Text() const { return QuendaExtensionMethods::QuendaAppend(m_Label, QStringLiteral("...")); }
    const QString m_Label;
};
