/*
 * Decides which actions suit a player's situation in a key frame, gives their timing and ball
 * heights, and turns the whole set into JSON and back. For JSON, each record type has a Members
 * overload that pairs keys with members; Written and Read both go through it, so the two
 * directions cannot differ in their keys. For the choice, Chosen runs over the actions with a test
 * that the caller supplies, either HasConditions or HasPreActionConditions. Times, offsets and
 * heights also depend on the shared Board3DManager::inEightBitMode, so the same action can answer
 * differently after the mode changes.
 */
#include "animation3d/AnimationActionData.h"

#include "animation3d/Animated3DObject.h"
#include "engine/Json.h"
#include "view3d/Board3DManager.h"

#include <algorithm>
#include <type_traits>

namespace {

using Data = AnimationActionData;
using Action = Data::Action;

// ---- What is written, in its order. A record that is read keeps what the text lacks.

template <class Record, class Visit>
requires std::same_as<std::remove_const_t<Record>, Data::BallHeightForModelAction>
void Members(Record& record, Visit&& visit)
{
    // The record is const when written and mutable when read, and remove_const_t lets one body
    // serve both. The keys are the format of the text: after renaming one, existing text would no
    // longer fill that member, and it would silently keep its default.
    visit("model", record.model);
    visit("height", record.height);
}

template <class Record, class Visit>
requires std::same_as<std::remove_const_t<Record>, FrameTime>
void Members(Record& record, Visit&& visit)
{
    visit("antecipationTime", record.antecipationTime);
    visit("antecipationTime8bit", record.antecipationTime8bit);
    visit("delayTime", record.delayTime);
    visit("delayTimeEightBit", record.delayTimeEightBit);
    visit("hasInSpeed", record.hasInSpeed);
    visit("inPlayerSpeed", record.inPlayerSpeed);
    visit("hasActionSpeed", record.hasActionSpeed);
    visit("actionSpeed", record.actionSpeed);
    visit("hasOutSpeed", record.hasOutSpeed);
    visit("outPlayerSpeed", record.outPlayerSpeed);
    visit("deltaPath", record.deltaPath);
    visit("deltaPath8bit", record.deltaPath8bit);
    visit("missPotentialBallPossession", record.missPotentialBallPossession);
    visit("holdsBallInTheBeginning", record.holdsBallInTheBeginning);
    visit("holdsBallInTheEnd", record.holdsBallInTheEnd);
    visit("isBallRebound", record.isBallRebound);
    visit("ballAntecipationTime", record.ballAntecipationTime);
    visit("ballAntecipationTime8bit", record.ballAntecipationTime8bit);
    visit("positionOffeset", record.positionOffeset);
    visit("positionOffeset8bit", record.positionOffeset8bit);
    visit("ballOffsetDirection", record.ballOffsetDirection);
    visit("ballOffsetPlayerFrame", record.ballOffsetPlayerFrame);
    visit("ballReboundMaxSpeedFactor", record.ballReboundMaxSpeedFactor);
    visit("ballDelayTime", record.ballDelayTime);
    visit("minOutgoingAngleInRad", record.minOutgoingAngleInRad);
    visit("minEndOfFrameAngleInRad", record.minEndOfFrameAngleInRad);
    visit("ballOutgoingPositionOffser", record.ballOutgoingPositionOffser);
    visit("ballOutgoingOffsetDirection", record.ballOutgoingOffsetDirection);
    visit("forceFinalHeight", record.forceFinalHeight);
    visit("dropBallInTheEnd", record.dropBallInTheEnd);
}

template <class Record, class Visit>
requires std::same_as<std::remove_const_t<Record>, Data::AnimationConditions>
void Members(Record& record, Visit&& visit)
{
    visit("movementOnPreviousFrame", record.movementOnPreviousFrame);
    visit("movementOnCurrentFrame", record.movementOnCurrentFrame);
    visit("possessionOnStartOfPreviousFrame", record.possessionOnStartOfPreviousFrame);
    visit("possessionOnCurrentFrame", record.possessionOnCurrentFrame);
    visit("possessionOnEndOfNextFrame", record.possessionOnEndOfNextFrame);
    visit("holdsBallOnCurrentFrame", record.holdsBallOnCurrentFrame);
    visit("ballMovesOnPreviousFrame", record.ballMovesOnPreviousFrame);
    visit("ballMovesOnCurrentFrame", record.ballMovesOnCurrentFrame);
    visit("isAerialBallFrame", record.isAerialBallFrame);
    visit("appliableToGoalkeeper", record.appliableToGoalkeeper);
}

template <class Record, class Visit>
requires std::same_as<std::remove_const_t<Record>, Data::PreAcionConditions>
void Members(Record& record, Visit&& visit)
{
    visit("missesBall", record.missesBall);
    visit("ballShallIncomeFromPass", record.ballShallIncomeFromPass);
    visit("alreadyHadThisBallPossession", record.alreadyHadThisBallPossession);
    visit("wasAlreadyHoldingThisBall", record.wasAlreadyHoldingThisBall);
    visit("ballLeavesOverNet", record.ballLeavesOverNet);
    visit("minDistance", record.minDistance);
    visit("maxDistance", record.maxDistance);
    visit("extendedDistance", record.extendedDistance);
}

/// Others write the action here that stands in during eight-bit mode.
struct NothingKept
{
};

template <class Record, class Visit>
requires std::same_as<std::remove_const_t<Record>, Action>
void Members(Record& record, Visit&& visit)
{
    // A named variable, because the reading visitor takes its member by non-const reference. It is
    // written as null, and whatever stands there on reading is ignored.
    NothingKept fallback;
    visit("type", record.type);
    visit("eightBitFallback", record.eightBitFallback);
    visit("triggeType", record.triggeType);
    visit("eightBitFallbackCache", fallback);
    visit("animationStateName", record.animationStateName);
    visit("actionHeightEightBit", record.actionHeightEightBit);
    visit("actionHeight", record.actionHeight);
    visit("actionOutgoingHeight", record.actionOutgoingHeight);
    visit("ActionFrameSetup", record.ActionFrameSetup);
    visit("actionConditions", record.actionConditions);
    visit("preAcionConditions", record.preAcionConditions);
    visit("isAerialAction", record.isAerialAction);
    visit("aerialActionDrop", record.aerialActionDrop);
    visit("canBeSetAutomatically", record.canBeSetAutomatically);
    visit("priority", record.priority);
    visit("appliableToFirstFrame", record.appliableToFirstFrame);
    visit("appliableToLastFrame", record.appliableToLastFrame);
    visit("debugInfo", record.debugInfo);
}

template <class Record, class Visit>
requires std::same_as<std::remove_const_t<Record>, Data>
void Members(Record& record, Visit&& visit)
{
    visit("actions", record.actions);
    visit("version", record.version);
    visit("definitionId", record.definitionId);
}

// ---- Writing

template <class T>
Json Written(const T& value);

Json Written(const NothingKept&)
{
    return nullptr;
}
Json Written(const QString& text)
{
    // Keeps a null string apart from an empty one, which is written as text.
    return text.isNull() ? Json(nullptr) : Json(text);
}
Json Written(const Vector2& vector)
{
    return {{"x", vector.x}, {"y", vector.y}};
}
template <class T>
Json Written(const std::optional<T>& record)
{
    return record ? Written(*record) : Json(nullptr);
}
template <class T>
Json Written(const std::vector<T>& records)
{
    // An empty list becomes null, not []. Read passes over null, so the list of a fresh record
    // stays as it was built.
    if (records.empty())
        return nullptr;
    Json list = Json::array();
    for (const T& record : records)
        list.push_back(Written(record));
    return list;
}
template <class T>
Json Written(const T& value)
{
    if constexpr (std::is_enum_v<T>)
        return static_cast<int>(value);
    else if constexpr (std::is_arithmetic_v<T>)
        return value;
    else {
        Json object = Json::object();
        // Written calls itself for each member, so nested records, lists and optionals are
        // resolved by overload.
        Members(value, [&object](const char* key, const auto& member) { object[key] = Written(member); });
        return object;
    }
}

// ---- Reading. What is of another kind than expected is passed over.

template <class T>
void Read(const Json& json, T& value);

void Read(const Json&, NothingKept&) {}
void Read(const Json& json, QString& text)
{
    if (json.is_string())
        text = json.get<QString>();
}
void Read(const Json& json, Vector2& vector)
{
    // Unlike in other records, a missing coordinate becomes 0 and does not keep its old value:
    // {"x": 3} gives (3, 0).
    vector = {JsonMember(json, "x", 0.0f), JsonMember(json, "y", 0.0f)};
}
template <class T>
void Read(const Json& json, std::optional<T>& record)
{
    // An object always starts from a fresh default record, even if one was there; null or another
    // kind leaves the optional untouched.
    if (json.is_object())
        Read(json, record.emplace());
}
template <class T>
void Read(const Json& json, std::vector<T>& records)
{
    // Entries are appended without clearing the list. An entry of the wrong kind still adds a
    // record, which then keeps its defaults.
    if (json.is_array())
        for (const Json& record : json)
            Read(record, records.emplace_back());
}
template <class T>
void Read(const Json& json, T& value)
{
    if constexpr (std::is_enum_v<T>) {
        // Starts from the present value, so that an entry which is not a number leaves the
        // enumerator unchanged.
        int number = static_cast<int>(value);
        Read(json, number);
        value = static_cast<T>(number);
    } else if constexpr (std::is_arithmetic_v<T>) {
        // JsonMember looks up a key and falls back to a given value, so the bare value is wrapped
        // in an object to use that same fallback.
        const Json holder = {{"value", json}};
        value = JsonMember(holder, "value", value);
    } else if (json.is_object()) {
        Members(value, [&json](const char* key, auto& member) {
            if (const auto found = json.find(key); found != json.end())
                Read(*found, member);
        });
    }
}

// ---- Conditions

bool Holds(Data::CONDITION_VALUE condition, bool fact)
{
    using enum Data::CONDITION_VALUE;
    // YES needs the fact to be true, NO needs it to be false, and ANY passes either way.
    return condition == ANY || condition == (fact ? YES : NO);
}

bool Suits(const Action& action, bool firstFrame, bool lastFrame)
{
    return (!firstFrame || action.appliableToFirstFrame) && (!lastFrame || action.appliableToLastFrame);
}

// Gaining and missing are two separate facts that may both be true, so Holds cannot test them. NO
// asks for a possible gain, YES for a possible miss, and ANY passes in any case.
bool SuitsMiss(const Data::PreAcionConditions& conditions, const Data::BlockSituation& situation)
{
    using enum Data::CONDITION_VALUE;
    return (situation.potentiallyGainsPossession || conditions.missesBall != NO) &&
           (conditions.missesBall != YES || situation.potentiallyMissesBlock);
}

template <class Possible>
std::vector<const Action*> Chosen(const Data& data, Data::ACTION_TYPE named, Possible isPossible)
{
    // Comparing with GetActionForId lets only the first action of each type through, and none of
    // type NO_ACTION or UNSET. The pointers lead into the actions themselves, so they last only
    // while those lists are unchanged.
    std::vector<const Action*> possible;
    for (const Action& action : data.actions)
        if (data.GetActionForId(action.type) == &action && isPossible(action))
            possible.push_back(&action);
    // The named action is borrowed from the soccer data only when this data has none of that type,
    // and it must pass the same test.
    const Action* const other =
        data.soccer && !data.GetActionForId(named) ? data.soccer->GetActionForId(named) : nullptr;
    if (other && isPossible(*other))
        possible.push_back(other);
    return possible;
}

float HeightFor(const std::vector<Data::BallHeightForModelAction>& heights, TeamModel::PLAYER_3D_MODEL model)
{
    // The first entry for the model counts; a model without an entry gets 0.
    const auto height = std::ranges::find(heights, model, &Data::BallHeightForModelAction::model);
    return height == heights.end() ? 0.0f : height->height;
}

} // namespace

// ---- Eight-bit mode

namespace {

float Shown(float usual, float inEightBits)
{
    // In eight-bit mode -1 means that no value of its own is set. With a usual 0.4, an eight-bit
    // 0.2 gives 0.2 in that mode, while -1 gives 0.4.
    return Board3DManager::inEightBitMode && inEightBits != -1.0f ? inEightBits : usual;
}

} // namespace

float FrameTime::GetAntecipationTime() const
{
    return Shown(antecipationTime, antecipationTime8bit);
}

float FrameTime::GetDelayTime() const
{
    return Shown(delayTime, delayTimeEightBit);
}

float FrameTime::GetBallAntecipationTime() const
{
    // Does not fall back as Shown does: in eight-bit mode a value of -1 is raised to 0, whatever
    // the usual time is.
    return std::max(Board3DManager::inEightBitMode ? ballAntecipationTime8bit : ballAntecipationTime, 0.0f);
}

Vector2 FrameTime::GetPositionOffset() const
{
    // Unset means that both coordinates are -1; (-1, 0) is an offset like any other.
    const bool isSet = !(positionOffeset8bit == Vector2{-1, -1});
    return Board3DManager::inEightBitMode && isSet ? positionOffeset8bit : positionOffeset;
}

// ---- Actions

bool Action::HasConditions(const Situation& situation) const
{
    // Pre-actions are chosen by GetPossiblePreActions and never here. When the situation already
    // has a pre-action, an action that needs time in advance is ruled out too.
    if (triggeType == TRIGGER_TYPE::PRE_ACTION || !Suits(*this, situation.firstFrame, situation.lastFrame) ||
        (situation.hasPreAction && AntecipationTime() > 0.0f))
        return false;
    const auto holds = [&situation](const AnimationConditions& c) {
        const Situation& s = situation;
        // How the ball moves matters only while the player has one in this frame; otherwise both
        // conditions are passed over.
        const bool suitsBall = !s.hasPossessionOnCurrentFrame ||
                               (Holds(c.ballMovesOnPreviousFrame, s.possessingBallIsMovingOnPreviousFrame) &&
                                Holds(c.ballMovesOnCurrentFrame, s.possessingBallIsMovingOnCurrentFrame));
        // In the first frame a condition of YES passes even if he does not hold the ball yet.
        const bool suitsHands = Holds(c.holdsBallOnCurrentFrame, s.holdsBallIntheBeginningOfFrame) ||
                                (c.holdsBallOnCurrentFrame == CONDITION_VALUE::YES && s.firstFrame);
        return suitsBall && suitsHands && Holds(c.isAerialBallFrame, s.isBallOnFrameAerialFrom2D) &&
               Holds(c.movementOnPreviousFrame, s.movingOnPreviousFrame) &&
               Holds(c.movementOnCurrentFrame, s.movingOnCurrentFrame) &&
               Holds(c.possessionOnStartOfPreviousFrame, s.hasPossessionOnPreviousFrame) &&
               Holds(c.possessionOnCurrentFrame, s.hasPossessionOnCurrentFrame) &&
               Holds(c.possessionOnEndOfNextFrame, s.hasPosssessionOnNextFrame);
    };
    // One fitting set of conditions is enough, though everything within a set must hold. An action
    // without sets always fits.
    return actionConditions.empty() || std::ranges::any_of(actionConditions, holds);
}

bool Action::HasPreActionConditions(const BlockSituation& situation) const
{
    // The trigger type is not tested here, so the caller has to do that. A rebound also needs a
    // situation that allows one.
    if (!Suits(*this, situation.firstFrame, situation.lastFrame) ||
        (ActionFrameSetup && ActionFrameSetup->isBallRebound && !situation.mayBeRebound))
        return false;
    const auto holds = [&situation](const PreAcionConditions& c) {
        const BlockSituation& s = situation;
        // Limits grow with the model scale, and the larger of the two upper ones counts. With
        // limits 1, 3 and 5 at scale 2, distances from 2 to 10 pass; a maxDistance of -1 sets no
        // upper limit.
        const float scale = Animated3DObject::modelScale;
        return Holds(c.ballShallIncomeFromPass, s.incomingBallWasPassed) &&
               Holds(c.alreadyHadThisBallPossession, s.alreadyHadThisBallPossession) &&
               Holds(c.wasAlreadyHoldingThisBall, s.wasHoldingThisBall) &&
               Holds(c.ballLeavesOverNet, s.ballLeavesOverNet) && SuitsMiss(c, s) &&
               s.distance >= c.minDistance * scale &&
               (c.maxDistance == -1.0f || s.distance <= std::max(c.maxDistance, c.extendedDistance) * scale);
    };
    return preAcionConditions.empty() || std::ranges::any_of(preAcionConditions, holds);
}

bool Action::CanPreActionBeSetAutomatically(const BlockSituation& situation) const
{
    // The first set that fits decides, and later ones are not asked. With maxDistance 3 and
    // extendedDistance 5, a distance of 2 returns canBeSetAutomatically, while 4 returns false.
    // Without any sets the answer is false, although HasPreActionConditions says true then.
    for (const PreAcionConditions& c : preAcionConditions) {
        const bool isWithin = c.maxDistance == -1.0f || situation.distance <= c.maxDistance;
        if (SuitsMiss(c, situation) && situation.distance >= c.minDistance &&
            (isWithin || situation.distance <= c.extendedDistance))
            return isWithin && canBeSetAutomatically;
    }
    return false;
}

float Action::GetInitialHeightForPlayerModel(TeamModel::PLAYER_3D_MODEL model) const
{
    return Shown(HeightFor(actionHeight, model), actionHeightEightBit);
}

float Action::GetFinalHeightForPlayerModel(TeamModel::PLAYER_3D_MODEL model) const
{
    // An outgoing list wins even in eight-bit mode, and a model that it lacks gets 0, not the
    // initial height.
    if (!actionOutgoingHeight.empty())
        return HeightFor(actionOutgoingHeight, model);
    // A pre-action that ends with the ball held gives 0, unless it is a rebound. The setup is
    // dereferenced here, so HoldsBallInTheEnd() may be true only when there is one.
    if (triggeType == TRIGGER_TYPE::PRE_ACTION && HoldsBallInTheEnd() && !ActionFrameSetup->isBallRebound)
        return 0.0f;
    return GetInitialHeightForPlayerModel(model);
}

const Action* AnimationActionData::GetActionForId(ACTION_TYPE id) const
{
    if (id == ACTION_TYPE::NO_ACTION || id == ACTION_TYPE::UNSET)
        return nullptr;
    // Gives the first match, as a pointer into the list; changing the list can invalidate it.
    const auto action = std::ranges::find(actions, id, &Action::type);
    return action == actions.end() ? nullptr : &*action;
}

std::vector<const Action*> AnimationActionData::GetPossibleAnimationActions(const Situation& situation,
                                                                            ACTION_TYPE named) const
{
    return Chosen(*this, named, [&situation](const Action& action) { return action.HasConditions(situation); });
}

std::vector<const Action*> AnimationActionData::GetPossiblePreActions(const BlockSituation& situation,
                                                                      ACTION_TYPE named) const
{
    // The trigger type is tested here because HasPreActionConditions leaves it out; HasConditions
    // needs no such help.
    return Chosen(*this, named, [&situation](const Action& action) {
        return action.triggeType == TRIGGER_TYPE::PRE_ACTION && action.HasPreActionConditions(situation);
    });
}

QByteArray AnimationActionData::SerializeToJson() const
{
    return WriteJson(Written(*this), {.indentation = 2});
}

std::shared_ptr<AnimationActionData> AnimationActionData::DeserializeFromJson(const QByteArray& json)
{
    const std::optional<Json> text = ReadJson(json);
    if (!text)
        return nullptr;
    auto data = std::make_shared<AnimationActionData>();
    Read(*text, *data);
    // Text that parses but yields no actions counts as a failure, just like text that does not
    // parse, so callers must be ready for null. The version is read but not compared here.
    return data->actions.empty() ? nullptr : data;
}
