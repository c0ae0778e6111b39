#pragma once

#include "project/BoardManager.h"
#include "shell/localisation/QuendaExtensionMethods.h"

/// Says what the program is busy with, for as long as it lives.
class Activity
{
public:
    explicit Activity(const QString& label)
    {
        BoardManager::ShowActivity(true, QuendaExtensionMethods::QuendaAppend(label, QStringLiteral("...")));
    }
    ~Activity() { BoardManager::ShowActivity(false); }
    Activity(const Activity&) = delete;
};
