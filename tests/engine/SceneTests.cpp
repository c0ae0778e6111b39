/*
 * Checks the life of scene objects and their components: handlers, destruction, lookup, placement
 * and templates. In the tests on handlers, Diary components append "name.handler " to one string,
 * so comparing it shows which handlers ran and in what order. Taken() empties that string, so a
 * check covers what happened since the last one. Created, enabled, disabled and destroyed run
 * inside the call that causes them, while started, frame and late wait for MainLoop::StepFrame().
 */
#include "engine/Log.h"
#include "engine/MainLoop.h"
#include "engine/Scene.h"
#include "engine/Templates.h"

#include <gtest/gtest.h>
#include <stdexcept>

namespace {

/// Writes down which of its handlers run, and does what a test wants done in them.
class Diary : public Component
{
public:
    Diary(std::string name, std::string& entries) : m_Name(std::move(name)), m_Entries(entries) {}
    std::function<void(const std::string& handler)> Then;

protected:
    void OnCreated() override { Write("created"); }
    void OnEnabled() override { Write("enabled"); }
    void OnStarted() override { Write("started"); }
    void OnFrame() override { Write("frame"); }
    void OnLateFrame() override { Write("late"); }
    void OnDisabled() override { Write("disabled"); }
    void OnDestroyed() override { Write("destroyed"); }

private:
    void Write(const std::string& handler)
    {
        // The entry comes first because Then may throw or destroy this very object; the run of the
        // handler is on record either way.
        m_Entries += m_Name + "." + handler + " ";
        if (Then)
            Then(handler);
    }
    std::string m_Name;
    std::string& m_Entries;
};

class SceneTest : public testing::Test
{
protected:
    // The diaries write into entries when they are destroyed. Clearing here, in the destructor's
    // body, happens while that string still exists.
    ~SceneTest() override { Scene::Clear(); }
    std::string Taken() { return std::exchange(entries, {}); }
    std::string entries;
};

TEST_F(SceneTest, HandlersRunInTheirOrder)
{
    SceneObject* parent = SceneObject::Create("parent");
    parent->SetActive(false);
    SceneObject* child = SceneObject::Create("child", parent);
    parent->Add<Diary>("p", entries);
    Diary* c = child->Add<Diary>("c", entries);
    MainLoop::StepFrame();
    EXPECT_EQ(Taken(), ""); // never shown, so nothing happened to them
    // The first activation makes up for creation, the parent before the child and each component
    // enabled right after it is created.
    parent->SetActive(true);
    EXPECT_EQ(Taken(), "p.created p.enabled c.created c.enabled ");
    MainLoop::StepFrame();
    // A component is started just before its own first frame handler. The late handlers follow
    // once the frame handlers of both are through.
    EXPECT_EQ(Taken(), "p.started p.frame c.started c.frame p.late c.late ");
    c->SetEnabled(false);
    MainLoop::StepFrame();
    EXPECT_EQ(Taken(), "c.disabled p.frame p.late ");
    parent->SetActive(false);
    // Enabling below an inactive parent stays silent; the entry follows when the parent is shown
    // again. Neither component is created or started a second time.
    c->SetEnabled(true);
    EXPECT_EQ(Taken(), "p.disabled ");
    parent->SetActive(true);
    MainLoop::StepFrame();
    EXPECT_EQ(Taken(), "p.enabled c.enabled p.frame c.frame p.late c.late ");
    parent->Destroy();
    // The whole tree is disabled before the first destroyed handler runs, so that handler never
    // meets a component that is still enabled.
    EXPECT_EQ(Taken(), "p.disabled c.disabled p.destroyed c.destroyed ");
    MainLoop::StepFrame();
    EXPECT_EQ(Taken(), "");
}

TEST_F(SceneTest, DestroyedObjectsAreGoneAtOnceEverywhere)
{
    SceneObject* parent = SceneObject::Create("parent");
    const Handle<SceneObject> child = SceneObject::Create("child", parent);
    const Handle<SceneObject> grandchild = SceneObject::Create("grandchild", child);
    const Handle<Component> component = grandchild->Add<Diary>("g", entries);
    child->Destroy();
    // Handles turn false within Destroy(), for everything below the object as well and before any
    // frame step.
    EXPECT_FALSE(child);
    EXPECT_FALSE(grandchild);
    EXPECT_FALSE(component);
    EXPECT_EQ(parent->ChildCount(), 0);
    EXPECT_EQ(Scene::Find("grandchild"), nullptr);
    // With true the search includes inactive objects, so the component is really gone and not just
    // hidden.
    EXPECT_EQ(Scene::FindFirst<Diary>(true), nullptr);
}

TEST_F(SceneTest, HandlersMayDestroyTheirOwnObjectAndItsParent)
{
    SceneObject* parent = SceneObject::Create("parent");
    parent->Add<Diary>("p", entries);
    for (const std::string when : {"created", "enabled", "started", "frame", "late", "disabled", "destroyed"}) {
        SceneObject* child = SceneObject::Create("child", parent);
        // Inactive until Then is set, otherwise created and enabled would run inside Add() before
        // the test could act on them.
        child->SetActive(false);
        const Handle<Diary> diary = child->Add<Diary>("c", entries);
        diary->Then = [child, when](const std::string& handler) {
            if (handler == when)
                child->Destroy();
        };
        child->SetActive(true);
        MainLoop::StepFrame();
        // For "disabled" and "destroyed" nothing has happened so far. Destroying the child here
        // runs these handlers, which then call Destroy() on an object that is already going.
        if (diary)
            child->Destroy();
        EXPECT_FALSE(diary) << when;
        EXPECT_EQ(parent->ChildCount(), 0) << when;
    }
    SceneObject* child = SceneObject::Create("child", parent);
    // Then is set after Add(), so it first acts on "disabled": the child's destruction destroys
    // the parent, which reaches the child again. Each handler must still run once only.
    child->Add<Diary>("c", entries)->Then = [parent](const std::string&) { parent->Destroy(); };
    Taken();
    child->Destroy();
    EXPECT_EQ(Taken(), "c.disabled p.disabled p.destroyed c.destroyed ");
    EXPECT_TRUE(Scene::Roots().empty());
    MainLoop::StepFrame();
}

TEST_F(SceneTest, HandlersMayChangeWhatIsBeingDestroyed)
{
    SceneObject* parent = SceneObject::Create("parent");
    SceneObject* a = SceneObject::Create("a", parent);
    SceneObject* b = SceneObject::Create("b", parent);
    // While the parent goes, a takes its sibling b down before the walk gets there. Both entries
    // of b come inside a's "disabled", and the walk must not visit b again.
    a->Add<Diary>("a", entries)->Then = [b](const std::string& handler) {
        if (handler == "disabled")
            b->Destroy();
    };
    b->Add<Diary>("b", entries);
    Taken();
    parent->Destroy();
    EXPECT_EQ(Taken(), "a.disabled b.disabled b.destroyed a.destroyed ");

    parent = SceneObject::Create("parent");
    SceneObject* saved = SceneObject::Create("saved", parent);
    const Handle<SceneObject> brought = SceneObject::Create("brought");
    // By "destroyed" the whole tree is disabled. An object moved out now is enabled again and
    // lives on as a root, while one moved in is disabled and destroyed along with the rest.
    parent->Add<Diary>("p", entries)->Then = [=](const std::string& handler) {
        if (handler != "destroyed")
            return;
        saved->SetParent(nullptr);
        brought->SetParent(parent);
    };
    saved->Add<Diary>("saved", entries);
    brought->Add<Diary>("brought", entries);
    Taken();
    parent->Destroy();
    EXPECT_EQ(Taken(), "p.disabled saved.disabled p.destroyed saved.enabled brought.disabled brought.destroyed ");
    EXPECT_FALSE(brought);
    EXPECT_EQ(Scene::Roots(), std::vector{saved});
}

TEST_F(SceneTest, WhoeverGoesMayTakeOthersAlong)
{
    struct Owner : Component
    {
        // Runs when the memory is released, not within Destroy(). The owned object therefore still
        // gets its frame and late handlers in the next step and goes at the end of it.
        ~Owner() override { owned->Destroy(); }
        Handle<SceneObject> owned;
    };
    Owner* owner = SceneObject::Create("owner")->Add<Owner>();
    owner->owned = SceneObject::Create("owned");
    owner->owned->Add<Diary>("o", entries);
    MainLoop::StepFrame();
    owner->Destroy();
    Taken();
    MainLoop::StepFrame();
    EXPECT_EQ(Taken(), "o.frame o.late o.disabled o.destroyed ");
    MainLoop::StepFrame();
    EXPECT_EQ(Taken(), "");
}

TEST_F(SceneTest, FrameStepsSurviveChangesAndKeepTheOrderOfCreation)
{
    SceneObject* object = SceneObject::Create("object");
    Diary* a = object->Add<Diary>("a", entries);
    SceneObject* hidden = SceneObject::Create("hidden");
    hidden->SetActive(false);
    hidden->Add<Diary>("b", entries);
    Diary* c = object->Add<Diary>("c", entries);
    object->Add<Diary>("d", entries);
    MainLoop::StepFrame();
    bool first = true;
    a->Then = [&](const std::string& handler) {
        // The name is tested first, so another handler does not use up the flag; the changes
        // happen in a single frame handler.
        if (handler != "frame" || !std::exchange(first, false))
            return;
        hidden->SetActive(true);
        c->Destroy();
        // So many additions would move the storage of a growing list while the step is still
        // walking through it.
        for (int i = 0; i < 100; ++i)
            SceneObject::Create("more")->Add<Component>();
        object->Add<Diary>("e", entries);
    };
    Taken();
    MainLoop::StepFrame();
    // Whatever appears during the frame handlers joins with the late ones, so b and e are started
    // there without a frame entry. c is gone before its turn.
    EXPECT_EQ(Taken(), "a.frame b.created b.enabled c.disabled c.destroyed e.created e.enabled d.frame "
                       "a.late b.started b.late d.late e.started e.late ");
    MainLoop::StepFrame();
    // b was added before d and keeps that place, although it was shown much later.
    EXPECT_EQ(Taken(), "a.frame b.frame d.frame e.frame a.late b.late d.late e.late ");
}

TEST_F(SceneTest, AnErrorInAHandlerIsLoggedAndTheOthersRunOn)
{
    int errors = 0;
    const Subscription log =
        Log::Written.Subscribe([&](const Log::Message& message) { errors += message.type == Log::Type::EXCEPTION; });
    SceneObject* object = SceneObject::Create("object");
    object->SetActive(false);
    // Throws in each of the seven handlers of a, hence seven errors. A failed "started" does not
    // keep "frame" from running, and b misses nothing.
    object->Add<Diary>("a", entries)->Then = [](const std::string&) { throw std::runtime_error("broken"); };
    object->Add<Diary>("b", entries);
    object->SetActive(true);
    MainLoop::StepFrame();
    object->Destroy();
    EXPECT_EQ(errors, 7);
    EXPECT_EQ(Taken(), "a.created a.enabled b.created b.enabled a.started a.frame b.started b.frame a.late b.late "
                       "a.disabled b.disabled a.destroyed b.destroyed ");
}

TEST_F(SceneTest, KeptSubscriptionsEndWithTheComponent)
{
    struct Listener : Component
    {
        explicit Listener(Event<>& event) : m_Event(event) {}
        void OnCreated() override
        {
            // Keep() holds the subscription for as long as the component lives, so the second
            // event is no longer counted.
            Keep(m_Event.Subscribe([this] { ++told; }));
        }
        Event<>& m_Event;
        int told = 0;
    };
    Event<> event;
    Listener* listener = SceneObject::Create("object")->Add<Listener>(event);
    event();
    listener->Destroy();
    event();
    EXPECT_EQ(listener->told, 1); // its memory stays until the end of the frame
}

TEST_F(SceneTest, FindsByNameAndPath)
{
    SceneObject* view = SceneObject::Create("3dView");
    SceneObject* board = SceneObject::Create("2dView");
    SceneObject* first = SceneObject::Create("Campo", board);
    SceneObject* second = SceneObject::Create("Campo", view); // earlier in the tree, created later
    SceneObject* mark = SceneObject::Create("Water mark", second);
    board->SetActive(false);
    // Without a leading slash a path may begin at any depth, and among equal names the object
    // created first wins, even below an inactive parent. A leading slash ties the path to the
    // roots, so "/Campo" finds nothing.
    const std::pair<const char*, SceneObject*> cases[] = {
        {"Campo", first},    {"3dView/Campo", second},   {"/3dView/Campo", second},
        {"/Campo", nullptr}, {"Campo/Water mark", mark}, {"missing", nullptr},
        {"", nullptr},       {"/2dView", board},
    };
    for (const auto& [path, expected] : cases)
        EXPECT_EQ(Scene::Find(path), expected) << path;
    EXPECT_EQ(mark->Path(), "/3dView/Campo/Water mark");
    EXPECT_EQ(view->FindChild("Campo/Water mark"), mark);
    // The search begins among the direct children and does not go deeper by itself.
    EXPECT_EQ(view->FindChild("Water mark"), nullptr);
    first->Tag = second->Tag = "FieldView";
    // The first object has the tag too, but its parent is inactive.
    EXPECT_EQ(Scene::FindActiveByTag("FieldView"), std::vector{second});
}

struct Shown
{
    virtual ~Shown() = default;
};
// Shown is no component itself; as a second base it lets Token be found by what it can do.
struct Token : Component, Shown
{
};

TEST_F(SceneTest, LookUpsMatchDerivedTypesDepthFirst)
{
    SceneObject* root = SceneObject::Create("root");
    SceneObject* a = SceneObject::Create("a", root);
    // Created in the order below, b, own, so the expected own, below, b can only come from walking
    // the tree.
    Token* below = SceneObject::Create("below", a)->Add<Token>();
    Token* b = SceneObject::Create("b", root)->Add<Token>();
    Token* own = a->Add<Token>();
    // Find() looks at the object alone, FindBelow() at those under it, and FindAbove() begins with
    // the object itself.
    EXPECT_EQ(root->Find<Shown>(), nullptr);
    EXPECT_EQ(root->FindBelow<Shown>(), own);
    EXPECT_EQ(root->FindAllBelow<Token>(), (std::vector{own, below, b}));
    EXPECT_EQ(below->Object()->FindAbove<Shown>(), below);
    // Hides own and below; passing true brings them back into the list.
    a->SetActive(false);
    EXPECT_EQ(root->FindAllBelow<Token>(), std::vector{b});
    EXPECT_EQ(root->FindAllBelow<Token>(true).size(), 3u);
}

TEST_F(SceneTest, PlacementsFollowTheirParents)
{
    SceneObject* parent = SceneObject::Create("parent");
    parent->SetLocalPosition({1, 2, 3});
    parent->SetLocalEuler({0, 0, 90});
    parent->SetLocalScale({2, 3, -1});
    SceneObject* child = SceneObject::Create("child", parent);
    child->SetLocalPosition({1, 0, 5});
    // The parent scales (1, 0, 5) to (2, 0, -5), turns it by 90 degrees about z to (0, 2, -5), and
    // moves it by (1, 2, 3) to (1, 4, -2).
    EXPECT_EQ(child->Position(), Vector3(1, 4, -2));
    EXPECT_EQ(child->PointToLocal(child->PointToWorld({7, 8, 9})), Vector3(7, 8, 9));
    EXPECT_EQ(child->WorldScale(), Vector3(2, 3, -1));

    // What is set in the world is read back from it, also below turned and mirrored parents.
    child->SetPosition({4, 5, 6});
    child->SetEuler({10, 20, 30});
    EXPECT_EQ(child->Position(), Vector3(4, 5, 6));
    EXPECT_EQ(child->Rotation(), Quaternion::FromEuler({10, 20, 30}));
    // Its matrix must say the same as the rotation: along the local z axis, mirrored by the parent.
    child->SetLocalEuler({0, 45, 0});
    parent->SetLocalScale({1, 1, -1});
    EXPECT_LT(Vector3::Angle(child->ToWorld().Direction({0, 0, -1}), child->Forward()), 0.01f);

    const unsigned version = child->PlacementVersion();
    parent->SetPosition({0, 0, 0});
    // Moving the parent changes the child's version too, so whoever remembers a placement can
    // compare this one number.
    EXPECT_NE(child->PlacementVersion(), version);
}

TEST_F(SceneTest, ReparentingKeepsTheWorldOrTheLocalPlacement)
{
    SceneObject* parent = SceneObject::Create("parent");
    parent->SetLocalPosition({10, 0, 0});
    parent->SetLocalEuler({0, 90, 0});
    parent->SetLocalScale({2, 2, 2});
    SceneObject* child = SceneObject::Create("child");
    child->SetLocalPosition({1, 2, 3});
    child->SetLocalScale({1, 2, 3});
    // By default the place in the world is kept and the local values are worked out anew: a scale
    // of 3 below a parent of 2 becomes 1.5.
    child->SetParent(parent);
    EXPECT_EQ(child->Position(), Vector3(1, 2, 3));
    EXPECT_EQ(child->Rotation(), Quaternion());
    EXPECT_EQ(child->WorldScale(), Vector3(1, 2, 3));
    for (int i = 0; i < 100; ++i) { // as tokens do that are dragged to and fro
        child->SetParent(nullptr);
        child->SetParent(parent);
    }
    // Compared exactly, so that rounding errors that pile up over the hundred moves would show.
    EXPECT_EQ(child->LocalScale().z, 1.5f);
    const Vector3 local = child->LocalPosition();
    // Here the local numbers are kept instead, so the object jumps in the world: they now count
    // from the origin.
    child->SetParent(nullptr, SceneObject::Keep::LOCAL_PLACEMENT);
    EXPECT_EQ(child->Position(), local);
    EXPECT_EQ(Scene::Roots().back(), child);

    parent->SetParent(child);
    // The parent already hangs below the child, so this would close a circle. It is refused and
    // leaves the child a root.
    child->SetParent(parent); // would cut both off the scene
    EXPECT_EQ(child->Parent(), nullptr);
}

TEST_F(SceneTest, OnlyRealChangesAskForANewPicture)
{
    SceneObject* object = SceneObject::Create("object");
    object->SetPosition({1, 2, 3});
    const unsigned before = Scene::ChangeCount();
    object->SetPosition({1, 2, 3});
    MainLoop::StepFrame();
    EXPECT_EQ(Scene::ChangeCount(), before);
    // Differs from 3 by about a millionth. So small a step still counts, which a comparison with a
    // tolerance would swallow.
    object->SetPosition({1, 2, 3.000001f});
    EXPECT_NE(Scene::ChangeCount(), before);
}

TEST_F(SceneTest, TemplatesAreWholeBeforeTheirHandlersRun)
{
    struct Root : Component
    {
        void OnCreated() override
        {
            // The component is added before "Shape", so it counts one child only if its handler
            // waits until the template is complete.
            children = Object()->ChildCount();
            place = Object()->Path();
        }
        int children = 0;
        QString place;
    };
    Templates::Register("Items/Cone", [](SceneObject* root) {
        root->Add<Root>();
        root->SetLocalScale({3, 3, 3});
        SceneObject::Create("Shape", root);
    });
    const SceneObject* prototype = Templates::Prototype("Items/Cone");
    EXPECT_EQ(prototype->LocalScale(), Vector3(3, 3, 3));
    // The prototype is built once and handed out again. It stands outside the scene, so the
    // searches below do not find it even among inactive objects.
    EXPECT_EQ(prototype, Templates::Prototype("Items/Cone"));
    EXPECT_EQ(Scene::Find("Shape"), nullptr);
    EXPECT_EQ(Scene::FindFirst<Root>(true), nullptr);

    SceneObject* parent = SceneObject::Create("parent");
    SceneObject* cone = Templates::Create("Items/Cone", parent);
    EXPECT_EQ(cone->Find<Root>()->children, 1);
    // The copy is named after the last part of the template's path and already has its parent when
    // the handler runs.
    EXPECT_EQ(cone->Find<Root>()->place, "/parent/Cone");
    EXPECT_EQ(Templates::Create("Items/Missing"), nullptr);
}

} // namespace
