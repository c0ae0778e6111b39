/*
 * Runs a small state machine on each layer and blends from one state to the next. A step first
 * lets triggers and parameters begin states, then moves time on, collects the calls that were
 * passed, and sends states that are over back to the first of their layer. Enter and Leave are the
 * only places where the list of a layer changes; they also keep the parameters that states set or
 * count. Operations wait in m_Due until TellCalls, which has to be called apart from Step.
 */
#include "engine/AnimationController.h"

#include "engine/Random.h"

#include <algorithm>

AnimationController::Table::Table(std::vector<State> states, std::vector<Rule> rules)
    : m_States(std::move(states)), m_Rules(std::move(rules))
{
    // Names become indices once, and rules that name no known state are dropped, so FollowRules
    // can use To without a check.
    for (Rule& rule : m_Rules)
        rule.To = Find(rule.State);
    std::erase_if(m_Rules, [](const Rule& rule) { return rule.To < 0; });
}

int AnimationController::Table::Find(std::string_view name) const
{
    const auto found = std::ranges::find(m_States, name, &State::Name);
    return found == m_States.end() ? -1 : int(found - m_States.begin());
}

AnimationController::AnimationController(const Table& table) : m_Table(&table)
{
    // A layer's first state in the table is both its start and the one it falls back to. A layer
    // without states stays empty, and Current must not be asked for it.
    for (int layer = 0; layer < LAYERS; ++layer) {
        const auto first = std::ranges::find(table.States(), layer, &State::Layer);
        if (first != table.States().end())
            Enter(int(first - table.States().begin()), 0.0f, 0.0f);
    }
}

void AnimationController::Set(Parameter parameter, float value)
{
    const auto known = std::ranges::find(m_Values, parameter.Hash, &Value::Hash);
    if (known != m_Values.end())
        known->Now = value;
    else
        m_Values.push_back({parameter.Hash, value});
}

float AnimationController::Get(Parameter parameter) const
{
    const auto known = std::ranges::find(m_Values, parameter.Hash, &Value::Hash);
    return known != m_Values.end() ? known->Now : 0.0f;
}

void AnimationController::Enter(int index, float fade, float from)
{
    const State& state = m_Table->States()[std::size_t(index)];
    std::vector<Playing>& layer = m_Layers[std::size_t(state.Layer)];
    // The newest is at the back and begins uncovered at weight 0, or at 1 without a fade. The
    // start is a share: 0.5 of a state of 2 seconds begins at 1 second.
    layer.push_back({&state, from * state.Length, fade > 0.0f ? 0.0f : 1.0f, fade, ++m_Begun});
    for (const Parameter parameter : state.Sets)
        Set(parameter, 1.0f);
    for (const Parameter parameter : state.Counts)
        Set(parameter, Get(parameter) + 1.0f);
    if (!state.OnEnter.empty())
        m_Due.push_back({0.0f, state.OnEnter});
    // The older ones leave only after the new one has set its parameters, so what both want stays
    // 1, and a count goes from 1 to 2 and back to 1 without touching 0.
    if (fade <= 0.0f)
        Leave(layer, layer.size() - 1);
}

/// The oldest ones of a layer.
void AnimationController::Leave(std::vector<Playing>& layer, std::size_t count)
{
    for (std::size_t i = 0; i < count; ++i) {
        const State& state = *layer[i].What;
        for (const Parameter parameter : state.Sets) {
            // One that comes in meanwhile may want it, too.
            const bool isWanted = std::ranges::any_of(m_Layers, [&](const std::vector<Playing>& others) {
                return std::ranges::any_of(others, [&](const Playing& other) {
                    // Staying are all those on other layers and, on this one, those from index
                    // count on. That element has to exist; callers pass at most the size less one.
                    const bool stays = &others != &layer || &other >= &layer[count];
                    return stays && std::ranges::find(other.What->Sets, parameter) != other.What->Sets.end();
                });
            });
            if (!isWanted)
                Set(parameter, 0.0f);
        }
        for (const Parameter parameter : state.Counts)
            Set(parameter, std::max(0.0f, Get(parameter) - 1.0f));
        if (!state.OnExit.empty())
            m_Due.push_back({0.0f, state.OnExit});
    }
    layer.erase(layer.begin(), layer.begin() + std::ptrdiff_t(count));
}

bool AnimationController::Play(std::string_view name, float from)
{
    const int state = m_Table->Find(name);
    if (state >= 0)
        Enter(state, 0.0f, from);
    return state >= 0;
}

void AnimationController::FollowRules()
{
    const std::vector<State>& states = m_Table->States();
    const auto suits = [this](const Rule& rule) { return !rule.Of || Get(rule.Of) == rule.Is; };
    for (Value& value : m_Values) {
        if (value.Now == 0.0f)
            continue;
        int matches = 0;
        int chosen = -1;
        bool isTrigger = false;
        for (const Rule& rule : m_Table->Rules()) {
            if (rule.Trigger.Hash != value.Hash)
                continue;
            isTrigger = true;
            // Each further match widens the draw, so a later rule takes the place of the chosen
            // one less often. One pass is enough, without a list of the matches.
            if (suits(rule) && Random::Shared().Int(0, ++matches) == 0)
                chosen = rule.To;
        }
        if (!isTrigger)
            continue;
        // A trigger is used up even if no rule suits. This has to happen before Enter, which may
        // add parameters and so move m_Values, leaving the reference invalid; for the same reason
        // the loop is not continued after it.
        value.Now = 0.0f;
        if (chosen >= 0) {
            const State& state = states[std::size_t(chosen)];
            Enter(chosen, state.FadeIn, state.Start ? Get(state.Start) : 0.0f);
            return FollowRules(); // the values may have moved
        }
    }
    for (int layer = 0; layer < LAYERS; ++layer) {
        const auto follow = [&](const Rule& rule) {
            const State& state = states[std::size_t(rule.To)];
            return !rule.Trigger && state.Layer == layer && suits(rule);
        };
        // States with a length or an end condition are left to run out. For the others the first
        // suitable rule in the table wins, so one with neither trigger nor condition serves as a
        // fallback if it comes last.
        if (On(layer).empty() || Current(layer).Length > 0.0f || Current(layer).While || Current(layer).Until)
            continue;
        const auto rule = std::ranges::find_if(m_Table->Rules(), follow);
        if (rule != m_Table->Rules().end() && &states[std::size_t(rule->To)] != &Current(layer))
            Enter(rule->To, states[std::size_t(rule->To)].FadeIn, 0.0f);
    }
}

void AnimationController::Step(float seconds)
{
    if (!Enabled)
        return;
    seconds *= Speed;
    FollowRules();
    for (std::vector<Playing>& layer : m_Layers) {
        if (layer.empty())
            continue;
        for (Playing& playing : layer) {
            const float before = playing.Time;
            playing.Time += seconds;
            if (&playing != &layer.back()) // on its way out
                continue;
            const bool isAtEnd = playing.What->Length > 0.0f && playing.Time >= playing.What->Length;
            // The span includes its start but not its end, so a call on the border of two steps is
            // told once. At the end of the state there is no next step to tell the rest: with a
            // length of 1, a call at 1 is still told when time lands on exactly 1.
            for (const Call& call : playing.What->Calls)
                if (call.Time >= before && (call.Time < playing.Time || isAtEnd))
                    m_Due.push_back(call);
        }
        Playing& newest = layer.back();
        // With a fade of 0.2 seconds, a step of 0.05 adds a quarter.
        newest.Weight = newest.Fade > 0.0f ? std::min(1.0f, newest.Weight + seconds / newest.Fade) : 1.0f;
        if (newest.Weight >= 1.0f)
            Leave(layer, layer.size() - 1);

        // Looked up anew, because Leave may have shifted the elements and newest would then refer
        // to the wrong place.
        const State& state = *layer.back().What;
        const bool isOver = (state.Length > 0.0f && layer.back().Time >= state.Length) ||
                            (state.While && !Is(state.While)) || (state.Until && Is(state.Until));
        if (isOver) {
            const auto first = std::ranges::find(m_Table->States(), state.Layer, &State::Layer);
            Enter(int(first - m_Table->States().begin()), state.FadeOut, 0.0f);
        }
    }
}

void AnimationController::TellCalls()
{
    // Taken out first, so that listeners may add calls or play states meanwhile; what they add
    // waits for the next time.
    const std::vector<Call> due = std::exchange(m_Due, {});
    for (const Call& call : due)
        Told(call);
}
