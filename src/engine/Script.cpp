/*
 * Keeps the operations, state readers and busy checks handed in by other code in one process-wide
 * registry. Registering only stores a function; Call, State and IsBusy run the stored ones
 * directly within the call. Nothing locks the registry.
 */
#include "engine/Script.h"

#include <algorithm>
#include <map>
#include <vector>

namespace {

struct Registry
{
    std::map<QString, Script::Operation> operations;
    std::vector<std::pair<QString, std::function<Json()>>> state;
    std::vector<std::function<bool()>> busy;
};

Registry& Known()
{
    // Made on first use, so static initializers in other files can register too.
    static Registry registry;
    return registry;
}

} // namespace

void Script::Register(const QString& name, Operation operation)
{
    // A second registration under the same name replaces the first.
    Known().operations[name] = std::move(operation);
}

bool Script::Call(const QString& name, const QStringList& arguments)
{
    const auto known = Known().operations.find(name);
    if (known == Known().operations.end())
        return false;
    known->second(arguments);
    return true;
}

void Script::RegisterState(const QString& name, std::function<Json()> read)
{
    Known().state.emplace_back(name, std::move(read));
}

Json Script::State()
{
    Json state = Json::object();
    // Of two readers with the same name both run, and the later one's value stays.
    for (const auto& [name, read] : Known().state)
        state[name.toStdString()] = read();
    return state;
}

void Script::RegisterBusy(std::function<bool()> isBusy)
{
    Known().busy.push_back(std::move(isBusy));
}

bool Script::IsBusy()
{
    return std::ranges::any_of(Known().busy, [](const auto& isBusy) { return isBusy(); });
}
