#pragma once

#include "engine/Json.h"

#include <QStringList>

#include <functional>

/// What the scripted user can do and see beyond pointer and keys. Each room adds its operations and its part of the
/// state at start-up; nothing of it runs unless a script asks.
class Script
{
public:
    /// Reports wrong arguments by throwing a std::exception, which ends the script.
    using Operation = std::function<void(const QStringList& arguments)>;
    static void Register(const QString& name, Operation operation);
    /// False for an unknown name.
    static bool Call(const QString& name, const QStringList& arguments);

    /// One entry of the state, in the order of registration.
    static void RegisterState(const QString& name, std::function<Json()> read);
    static Json State();

    /// While any of these holds, a script waits: start-up, or an operation that takes many frames.
    static void RegisterBusy(std::function<bool()> isBusy);
    static bool IsBusy();
};
