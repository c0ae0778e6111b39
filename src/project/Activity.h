#pragma once

#include "project/BoardManager.h"
#include "shell/localisation/QuendaExtensionMethods.h"

/// Says what the program is busy with, for as long as it lives.
class Activity
{
public:
    explicit Activity(const QString& label) : m_Label(label) { BoardManager::ShowActivity(true, Text()); }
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
