#include "animation3d/Animated3DPlayer.h"
#include "animation3d/PlayerAvailableActions.h"
#include "engine/Model.h"
#include "engine/Preferences.h"
#include "engine/Scene.h"
#include "engine/SceneObject.h"
#include "engine/Storage.h"
#include "shell/FileManagerSettings.h"
#include "shell/RemoteSettingsWrapper.h"
#include "shell/Sports.h"
#include "support/WebListener.h"

#include <gtest/gtest.h>
#include <set>

namespace {

using Type = AnimationAction::ACTION_TYPE;
using Data = AnimationActionData;
using Trigger = Data::TRIGGER_TYPE;

enum Kind
{
    FIELD,
    KEEPER,
    BASKETBALL,
    HANDBALL,
    RUGBY,
    VOLLEYBALL
};

const Data& CatalogueOf(Kind kind)
{
    return *PlayerAvailableActions::BuiltIn().at(kind);
}

/// Above a ball on the ground, where feet and hands reach it, too.
float HeightOf(Vector3 ball)
{
    return ball.y > 0.26f ? ball.y - 0.11f : 0.0f;
}

} // namespace

TEST(Actions, HaveTheTimesAndPlacesOfTheirMovements)
{
    const std::shared_ptr<Model> man = Model::Load("man");
    BodyPoser body{std::span(man->Header().Bones)};
    std::set<Type> known;
    for (const auto& catalogue : PlayerAvailableActions::BuiltIn())
        for (const Data::Action& action : catalogue->actions) {
            SCOPED_TRACE(catalogue->definitionId.toStdString() + ' ' + action.animationStateName.toStdString());
            known.insert(action.type);
            PlayerBody player{std::span(man->Header().Bones)};
            EXPECT_TRUE(player.Controller.Play(action.animationStateName.toStdString()));
            const Clip* const clip = PlayerBody::ClipOf(int(action.type));
            if (action.triggeType == Trigger::MOTION || !clip) {
                EXPECT_EQ(action.AntecipationTime() + action.DelayTime(), 0.0f);
                continue;
            }
            constexpr float EXACT = 0.002f;
            ASSERT_TRUE(action.ActionFrameSetup);
            const FrameTime& setup = *action.ActionFrameSetup;
            const bool isBlock = action.triggeType == Trigger::PRE_ACTION;
            const float before = setup.holdsBallInTheBeginning ? 0.0f
                                 : clip->Contact >= 0.0f       ? clip->Contact
                                 : isBlock                     ? clip->Length
                                                               : 0.0f;
            EXPECT_NEAR(setup.antecipationTime, before, EXACT);
            EXPECT_NEAR(setup.delayTime, clip->Free - before, EXACT);
            if (isBlock && setup.holdsBallInTheEnd) {
                EXPECT_NEAR(setup.ballDelayTime, setup.delayTime, EXACT) << "he throws it when he stands again";
            }
            const Vector2 way = clip->Way(clip->Length);
            EXPECT_NEAR(setup.deltaPath.x, -std::abs(way.x), EXACT);
            EXPECT_NEAR(setup.deltaPath.y, -way.y, EXACT);
            const auto man3d = Animated3DPlayer::MEASURED;
            if (setup.holdsBallInTheBeginning && clip->Release >= 0.0f) {
                EXPECT_NEAR(setup.ballDelayTime, clip->Release, EXACT);
                EXPECT_NEAR(action.GetFinalHeightForPlayerModel(man3d), HeightOf(clip->BallAt(clip->Release, body)),
                            EXACT);
            } else if (clip->Contact >= 0.0f && !setup.holdsBallInTheBeginning && clip->Meets != Clip::Part::None) {
                const Vector3 ball = clip->BallAt(clip->Contact, body);
                EXPECT_NEAR(action.GetInitialHeightForPlayerModel(man3d), HeightOf(ball), EXACT);
                if (!action.Travels()) {
                    EXPECT_NEAR(setup.positionOffeset.x, ball.x, EXACT);
                    EXPECT_NEAR(setup.positionOffeset.y, ball.z, EXACT);
                }
            }
        }
    EXPECT_EQ(known.size(), 45u) << "someone can do everything that there is";
}

TEST(Actions, ComeBackFromTheirText)
{
    for (const auto& catalogue : PlayerAvailableActions::BuiltIn()) {
        const QByteArray text = catalogue->SerializeToJson();
        const auto again = Data::DeserializeFromJson(text);
        ASSERT_TRUE(again);
        EXPECT_EQ(again->SerializeToJson(), text);
    }
    for (const char* const broken : {"", "[]", "{}", R"({"actions": []})", R"({"actions": 3})", R"({"actions": [)"})
        EXPECT_FALSE(Data::DeserializeFromJson(broken)) << broken;
}

TEST(Actions, ABallLeavesInAWayThatFits)
{
    struct Case
    {
        Kind Who;
        Data::Situation Now;
        Type Chosen;
    };
    const Data::Situation ball{.hasPossessionOnCurrentFrame = true, .possessingBallIsMovingOnCurrentFrame = true};
    const auto with = [&ball](auto change) {
        Data::Situation situation = ball;
        change(situation);
        return situation;
    };
    const auto first = with([](auto& s) { s.firstFrame = true; });
    const auto running = with([](auto& s) { s.movingOnPreviousFrame = s.movingOnCurrentFrame = true; });
    const auto inHands = with([](auto& s) { s.holdsBallIntheBeginningOfFrame = true; });
    const auto high = with([](auto& s) { s.holdsBallIntheBeginningOfFrame = s.isBallOnFrameAerialFrom2D = true; });
    const auto saved = with([](auto& s) { s.holdsBallIntheBeginningOfFrame = s.hasPreAction = true; });
    for (const auto& [who, now, chosen] : {Case{FIELD, ball, Type::SOCCER_PASS},
                                           {FIELD, first, Type::SOCCER_PASS},
                                           {FIELD, running, Type::SOCCER_PASS},
                                           {FIELD, inHands, Type::SOCCER_THROW_IN},
                                           {KEEPER, first, Type::SOCCER_GK_PASS_GROUND_ACTION},
                                           {KEEPER, running, Type::SOCCER_GK_PASS_GROUND_ACTION},
                                           {KEEPER, inHands, Type::SOCCER_GK_DIST_GROUND_UNDERARM},
                                           {KEEPER, high, Type::SOCCER_GK_DIST_GROUND_DROPKICK},
                                           {KEEPER, saved, Type::SOCCER_GK_DIST_GROUND_UNDERARM},
                                           {BASKETBALL, first, Type::BKT_PASS},
                                           {BASKETBALL, running, Type::BKT_PASS},
                                           {BASKETBALL, saved, Type::BKT_PASS},
                                           {BASKETBALL, high, Type::BKT_SHOOT_JUMP},
                                           {HANDBALL, first, Type::SOCCER_GK_DIST_GROUND_OVERARM},
                                           {HANDBALL, saved, Type::SOCCER_GK_DIST_GROUND_OVERARM},
                                           {RUGBY, high, Type::BKT_PASS},
                                           {VOLLEYBALL, first, Type::SOCCER_GK_DIST_GROUND_OVERARM}}) {
        Frame frame{std::make_shared<AnimatedPlayerFrameModel>()};
        frame.possibleActions = CatalogueOf(who).GetPossibleAnimationActions(now);
        frame.SetDefaultAction(nullptr, false);
        EXPECT_EQ(int(frame.GetCurrentActionType()), int(chosen)) << int(who);
    }
    const auto justCame = with([](auto& s) { s.possessingBallIsMovingOnPreviousFrame = true; });
    for (const auto& [now, isOffered] : {std::pair(ball, true), {first, true}, {inHands, true}, {justCame, false}}) {
        const auto possible = CatalogueOf(FIELD).GetPossibleAnimationActions(now);
        EXPECT_EQ(std::ranges::count(possible, Type::SOCCER_THROW_IN, &Data::Action::type), int(isOffered));
    }
}

TEST(Actions, GoalkeepersSaveByDistanceAndHeight)
{
    struct Case
    {
        float Distance;
        bool IsAerial;
        bool Gains;
        bool MovesAcross;
        Type Chosen;
    };
    for (const Case& c : {Case{0, false, true, false, Type::SOCCER_GK_BLOCK_SCOOP_HOLD},
                          {1, false, true, true, Type::SOCCER_GK_BLOCK_SCOOP_HOLD},
                          {4, false, true, true, Type::SOCCER_GK_BLOCK_DIVE},
                          {4, false, true, false, Type::SOCCER_GK_BLOCK_SCOOP_HOLD}, // he comes out
                          {0, true, true, false, Type::SOCCER_GK_BLOCK_CATCH_BELLY_HOLD},
                          {2.5f, true, true, true, Type::SOCCER_GK_BLOCK_DIVE_MEDIUM_HOLD},
                          {4, true, true, true, Type::SOCCER_GK_BLOCK_DIVE_HIGH_HOLD},
                          {12, true, true, false, Type::SOCCER_GK_BLOCK_CROSS_HOLD},
                          {0, false, false, false, Type::SOCCER_GK_BLOCK_X_MISS},
                          {4, false, false, true, Type::SOCCER_GK_BLOCK_DIVE_MISS},
                          {4, true, false, true, Type::SOCCER_GK_BLOCK_DIVE_HIGH_MISS}}) {
        SCOPED_TRACE(std::to_string(c.Distance) + " to " + std::to_string(int(c.Chosen)));
        for (const float scale : {1.0f, 2.0f}) { // everyone larger, and he still has an answer
            Animated3DObject::modelScale = scale;
            Frame frame{std::make_shared<AnimatedPlayerFrameModel>()};
            frame.SetPossiblePreActionsAndAutomaticPreAction(CatalogueOf(KEEPER),
                                                             {.distance = c.Distance,
                                                              .potentiallyGainsPossession = c.Gains,
                                                              .potentiallyMissesBlock = !c.Gains,
                                                              .lastFrame = true,
                                                              .incomingBallWasPassed = true,
                                                              .isBallComing = true,
                                                              .isBallAerial = c.IsAerial,
                                                              .movesAcross = c.MovesAcross},
                                                             Type::UNSET);
            EXPECT_TRUE(frame.preAction);
            if (scale == 1.0f) {
                EXPECT_EQ(int(frame.GetCurrentPreActionType()), int(c.Chosen));
            }
        }
        Animated3DObject::modelScale = 1.0f;
    }
}

TEST(Actions, VolleyballPlayersHitTheBall)
{
    const auto chosen = [](bool isPlayedOn, bool isOverNet) {
        Frame frame{std::make_shared<AnimatedPlayerFrameModel>()};
        frame.SetPossiblePreActionsAndAutomaticPreAction(CatalogueOf(VOLLEYBALL),
                                                         {.potentiallyGainsPossession = true,
                                                          .mayBeRebound = isPlayedOn,
                                                          .incomingBallWasPassed = true,
                                                          .ballLeavesOverNet = isOverNet,
                                                          .isBallComing = true},
                                                         Type::UNSET);
        return frame.GetCurrentPreActionType();
    };
    EXPECT_EQ(chosen(true, false), Type::SOCCER_GK_REBOUND_BRELLOC) << "with both arms";
    EXPECT_EQ(chosen(true, true), Type::BKT_PRE_BLOCK_SHOOT) << "from above";
    EXPECT_EQ(chosen(false, false), Type::BKT_PRE_RECEIVE_PASS) << "he keeps it";
}

TEST(Actions, NobodyKicksAHandball)
{
    Sports::m_CurrentSport = Sports::SPORTID::HANDBALL;
    Frame frame{std::make_shared<AnimatedPlayerFrameModel>()};
    frame.possibleActions = PlayerAvailableActions::GetAssociatedActionData(true)->GetPossibleAnimationActions(
        {.hasPossessionOnCurrentFrame = true, .possessingBallIsMovingOnCurrentFrame = true, .firstFrame = true});
    frame.SetDefaultAction(nullptr, true);
    EXPECT_EQ(frame.GetCurrentActionType(), Type::SOCCER_GK_DIST_GROUND_OVERARM) << "a goalkeeper";
}

TEST(Actions, OfSoccerArePlayedInEverySportWhereAKeyFrameNamesThem)
{
    const auto has = [](const auto& actions, Type type) {
        return std::ranges::count(actions, type, &Data::Action::type) == 1;
    };
    using enum Sports::SPORTID;
    for (const Sports::SPORTID sport : {SOCCER, RUGBY, VOLLEY, BASKETBALL, HANDBALL, ICE_HOCKEY}) {
        SCOPED_TRACE(int(sport));
        Sports::m_CurrentSport = sport;
        const auto known = PlayerAvailableActions::GetAssociatedActionData(false);
        const Data::Situation dribbles{.hasPossessionOnCurrentFrame = true,
                                       .possessingBallIsMovingOnCurrentFrame = true,
                                       .hasPosssessionOnNextFrame = true,
                                       .movingOnCurrentFrame = true};
        EXPECT_TRUE(has(known->GetPossibleAnimationActions(dribbles, Type::SOCCER_PEDALADA), Type::SOCCER_PEDALADA));
        EXPECT_FALSE(has(known->GetPossibleAnimationActions({}, Type::SOCCER_PEDALADA), Type::SOCCER_PEDALADA))
            << "no ball";
        const bool isOffered = has(known->GetPossibleAnimationActions(dribbles), Type::SOCCER_PEDALADA);
        EXPECT_EQ(isOffered, sport == SOCCER || sport == ICE_HOCKEY);
    }
    Sports::m_CurrentSport = HANDBALL;
    const auto keeper = PlayerAvailableActions::GetAssociatedActionData(true);
    const Data::BlockSituation saves{.potentiallyGainsPossession = true, .incomingBallWasPassed = true};
    EXPECT_FALSE(has(keeper->GetPossiblePreActions(saves), Type::SOCCER_GK_BLOCK_KEEP_POSSESSION_FOOT));
    EXPECT_TRUE(has(keeper->GetPossiblePreActions(saves, Type::SOCCER_GK_BLOCK_KEEP_POSSESSION_FOOT),
                    Type::SOCCER_GK_BLOCK_KEEP_POSSESSION_FOOT));
}

TEST(Actions, AreChosenOnlyWhereTheyArePossible)
{
    Data catalogue;
    Data::Action pass{.type = Type::SOCCER_PASS, .canBeSetAutomatically = true, .priority = 1};
    pass.actionConditions = {{.movementOnPreviousFrame = Data::CONDITION_VALUE::YES}};
    Data::Action jump{.type = Type::SOCCER_HEADER_JUMP, .priority = 0};
    jump.ActionFrameSetup = FrameTime{.antecipationTime = 0.5f};
    Data::Action held{.type = Type::SOCCER_THROW_IN, .canBeSetAutomatically = true, .priority = 2};
    held.actionConditions = {{.holdsBallOnCurrentFrame = Data::CONDITION_VALUE::YES}};
    Data::Action again = pass;
    again.actionConditions.clear();
    catalogue.actions = {pass, jump, held, again};
    const auto possible = [&catalogue](const Data::Situation& situation) {
        std::vector<int> types;
        for (const Data::Action* const action : catalogue.GetPossibleAnimationActions(situation))
            types.push_back(int(action->type));
        return types;
    };
    EXPECT_EQ(possible({}), (std::vector{0}));
    EXPECT_EQ(possible({.movingOnPreviousFrame = true}), (std::vector{2, 0}));
    EXPECT_EQ(possible({.firstFrame = true}), (std::vector{0, 22})) << "whoever begins may have it in his hands";
    EXPECT_EQ(possible({.hasPreAction = true}), std::vector<int>{}) << "too late for a jump";
    EXPECT_EQ(possible({.lastFrame = true}), std::vector<int>{});
    EXPECT_EQ(catalogue.GetActionForId(Type::NO_ACTION), nullptr);
}

class NewerActions : public testing::Test
{
protected:
    NewerActions()
    {
        m_Web.answer = [this](const WebListener::Request&) { return WebListener::Answer("200 OK", m_Text); };
        RemoteSettingsWrapper::Values()[Key("_URL")] = m_Web.Address("/actions.json").toStdString();
    }
    ~NewerActions() override { Scene::Clear(); }

    std::string Key(const char* end) const { return (m_Id + QLatin1String(end)).toStdString(); }
    static QByteArray Newer(int version)
    {
        Data data = CatalogueOf(FIELD);
        data.version = version;
        data.actions.resize(1);
        return data.SerializeToJson();
    }
    void Announce(int version)
    {
        RemoteSettingsWrapper::Values()[Key("_VERSION")] = version;
        RemoteSettingsWrapper::Updated();
    }
    auto Newest() const { return AnimationActionDataUpdateManager::GetNewestAnimationActionData(m_Id); }

    const QString m_Id = CatalogueOf(FIELD).definitionId;
    WebListener m_Web;
    QByteArray m_Text = Newer(7);
};

TEST_F(NewerActions, AreFetchedOnceAndKept)
{
    SceneObject::Create("Program")->Add<AnimationActionDataUpdateManager>();
    EXPECT_FALSE(Newest());
    Announce(7);
    ASSERT_TRUE(WebListener::StepUntil([this] { return Newest() != nullptr; }));
    EXPECT_EQ(Preferences::Int(m_Id + "_VERSION"), 7);
    EXPECT_EQ(PlayerAvailableActions::GetAssociatedActionData(false)->actions.size(), 1u);

    Scene::Clear(); // the next run
    SceneObject::Create("Program")->Add<AnimationActionDataUpdateManager>();
    ASSERT_TRUE(Newest());
    EXPECT_EQ(Newest()->version, 7);
    EXPECT_EQ(m_Web.requests.size(), 1u);

    Scene::Clear();
    SceneObject::Create("Program")->Add<AnimationActionDataUpdateManager>();
    Announce(8); // which is not what comes
    ASSERT_TRUE(WebListener::StepUntil([this] { return m_Web.requests.size() == 2; }));
    ASSERT_TRUE(Newest()) << "the last good one stays";
    EXPECT_EQ(Newest()->version, 7);
    Announce(-1);
    EXPECT_FALSE(Newest()) << "taken back";
}

TEST_F(NewerActions, OfAnotherVersionAreNotTaken)
{
    SceneObject::Create("Program")->Add<AnimationActionDataUpdateManager>();
    m_Text = Newer(6);
    Announce(7);
    ASSERT_TRUE(WebListener::StepUntil([this] { return m_Web.requests.size() == 1; }));
    Announce(7);
    ASSERT_TRUE(WebListener::StepUntil([this] { return m_Web.requests.size() == 2; }));
    EXPECT_FALSE(Newest());
    EXPECT_FALSE(Preferences::Has(m_Id + "_VERSION"));
}
