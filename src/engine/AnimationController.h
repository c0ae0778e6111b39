#pragma once

#include "engine/Event.h"

#include <array>
#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

/// The name of a controller's parameter. The compiler makes a number of it, so names cost nothing while playing.
struct Parameter
{
    std::uint32_t Hash = 0;

    constexpr Parameter() = default;
    consteval Parameter(const char* name) : Hash(HashOf(name)) {}

    static constexpr std::uint32_t HashOf(std::string_view name)
    {
        std::uint32_t hash = 2166136261u;
        for (const char c : name)
            hash = (hash ^ std::uint8_t(c)) * 16777619u;
        return hash;
    }
    constexpr explicit operator bool() const { return Hash != 0; }
    constexpr bool operator==(const Parameter&) const = default;
};

/// Decides what a body does: which states it is in, for how long, and how much one already covers the other. What a
/// state looks like is its owner's affair. States and rules are a table in code that all bodies of a kind share.
class AnimationController
{
public:
    /// Names an operation to whoever listens, at a moment of a state.
    struct Call
    {
        float Time = 0.0f;
        std::string Operation;
        float Number = 0.0f;
        int Count = 0;
    };
    struct State
    {
        std::string Name;
        int Layer = 0;                   ///< 0 is the body, higher ones lie over it
        int Shows = 0;                   ///< the owner's
        float Length = 0.0f;             ///< seconds; with 0 it lasts until another begins
        float FadeIn = 0.2f;             ///< seconds
        float FadeOut = 0.25f;           ///< of it into the layer's first state, when it is over
        Parameter Start{};               ///< where it begins, as a share of its length
        Parameter While{};               ///< over as soon as this is 0 ...
        Parameter Until{};               ///< ... or this is not
        std::vector<Parameter> Sets{};   ///< 1 while he is in the state, 0 afterwards
        std::vector<Parameter> Counts{}; ///< one more while he is in the state
        std::string OnEnter{};           ///< operations
        std::string OnExit{};
        std::vector<Call> Calls{}; ///< in order of time
    };
    /// What begins when. With a trigger a state begins anew, whatever is going on; if several suit, chance decides.
    /// Without one, states that have no end of their own follow the parameter.
    struct Rule
    {
        Parameter Trigger{};
        Parameter Of{};
        float Is = 0.0f;
        std::string State;
        int To = -1; ///< filled in by the table
    };
    class Table
    {
    public:
        Table(std::vector<State> states, std::vector<Rule> rules);
        const std::vector<State>& States() const { return m_States; }
        const std::vector<Rule>& Rules() const { return m_Rules; }
        int Find(std::string_view name) const; ///< -1: none

    private:
        std::vector<State> m_States;
        std::vector<Rule> m_Rules;
    };
    static constexpr int LAYERS = 2;

    /// The table has to outlive it.
    explicit AnimationController(const Table& table);

    // ---- Parameters: bools, whole numbers and others alike, 0 until set. They stay while it is switched off.
    void Set(Parameter parameter, float value);
    float Get(Parameter parameter) const;
    bool Is(Parameter parameter) const { return Get(parameter) != 0.0f; }
    void SetTrigger(Parameter trigger) { Set(trigger, 1.0f); } ///< used up by the next step

    // ---- Going on
    bool Enabled = true;
    float Speed = 1.0f;
    /// With 0 seconds it only takes up what has been set.
    void Step(float seconds);
    /// Tells of what the last steps passed. Apart from them, so that the body has already moved.
    void TellCalls();
    void Add(Call call) { m_Due.push_back(std::move(call)); } ///< told with the others
    Event<const Call&> Told;
    /// At once, from a share of its length, on its layer. Calls that lie before are left out. False: no such state.
    bool Play(std::string_view state, float from = 0.0f);

    // ---- What is going on
    struct Playing
    {
        const State* What = nullptr;
        float Time = 0.0f;   ///< seconds
        float Weight = 1.0f; ///< how much it covers those before it in the list
        float Fade = 0.0f;   ///< seconds that it takes to cover them
        unsigned Number = 0; ///< another each time that a state begins
    };
    const std::vector<Playing>& On(int layer) const { return m_Layers[std::size_t(layer)]; }
    const State& Current(int layer = 0) const { return *On(layer).back().What; }
    bool IsInTransition(int layer = 0) const { return On(layer).size() > 1; }

private:
    void Enter(int state, float fade, float from);
    void Leave(std::vector<Playing>& layer, std::size_t count);
    void FollowRules();

    const Table* m_Table;
    std::array<std::vector<Playing>, LAYERS> m_Layers;
    struct Value
    {
        std::uint32_t Hash;
        float Now;
    };
    std::vector<Value> m_Values;
    std::vector<Call> m_Due;
    unsigned m_Begun = 0;
};
