/*
 * Checks when components are created, switched, stepped and ended, by letting small test
 * components append their callbacks to one shared string. Told() hands that string out and empties
 * it, so an expectation covers just what happened since the last call. The fixture's Frame() runs
 * starts, updates and pending ends, so destruction is looked at on both sides of it: before, the
 * object is out of the scene but still readable; after, it has ended. Log lines are checked too,
 * because a callback that throws is reported there and not to the test.
 */
#include "engine/base/tasks/Frame.h"
#include "engine/base/tasks/Routine.h"
#include "engine/scene/SceneTest.h"
#include "engine/scene/Templates.h"

namespace orvanta {

namespace {

std::string told; // what happened, as "object.callback" joined by blanks

// Tells its callbacks, and may do something in one of them.
class LifeTeller : public Component {
public:
    void OnCreate() override {
        ++created;
        Tell("create");
    }
    void OnEnable() override { Tell("enable"); }
    void OnStart() override { Tell("start"); }
    void OnFrame() override { Tell("frame"); }
    void OnLateFrame() override { Tell("late"); }
    void OnDisable() override { Tell("disable"); }
    void OnRemoved() override {
        ++removed;
        Tell("removed");
    }
    // Comes before OnCreate, so a teller switched off before its creation tells "on" and "off" and
    // nothing else.
    void EngineSwitched(bool on) override { Tell(on ? "on" : "off"); }
    void Called() { Tell("called"); }

    std::string When;
    std::function<void(LifeTeller&)> Do;
    // Counted over all tellers, so a test can compare creations with removals whatever the order
    // of the ends.
    inline static int32_t created = 0, removed = 0;

private:
    void Tell(std::string_view what) {
        told += (told.empty() ? "" : " ") + Name() + "." + std::string(what);
        // The text is added first, so a callback that throws is still told. Do is emptied before
        // it runs, so it runs once even if it leads back to the same callback.
        if (What(what) && Do) std::exchange(Do, nullptr)(*this);
    }
    bool What(std::string_view what) const { return When == what; }
    BOOST_DESCRIBE_CLASS(LifeTeller, (Component), (When, Called), (), ())
};
const Registered<LifeTeller> registeredTeller;

class LifeSwitchesItselfOff : public Component {
public:
    void OnCreate() override {
        told += " " + Name() + ".off";
        // Comes before this component's OnEnable and before the OnCreate of the next component on
        // the object, so neither may follow.
        GetSceneObject().SetActive(false);
    }
    void OnEnable() override { told += " NEVER"; }
    BOOST_DESCRIBE_CLASS(LifeSwitchesItselfOff, (Component), (), (), ())
};
const Registered<LifeSwitchesItselfOff> registeredOff;

std::string Told() {
    return std::exchange(told, {});
}

class LifecycleTest : public SceneTest {
protected:
    LifecycleTest() {
        // The string and the counter outlive a test. The other counter, created, is set to zero by
        // the test that compares it.
        told.clear();
        LifeTeller::removed = 0;
    }
    LifeTeller& Make(std::string_view name, Transform* parent = nullptr) {
        return SceneObject::Create(name, parent).AddComponent<LifeTeller>();
    }
};

} // namespace

TEST_F(LifecycleTest, CallbacksComeInOrderOverActivationPoolAndEnd) {
    const SceneObject& form =
        Templates::Read(R"({ "Name": "Form", "Components": [{ "Class": "LifeTeller" }], "Children": [
        { "Name": "Hidden", "Active": false, "Components": [{ "Class": "LifeTeller" }] },
        { "Name": "Shy", "Components": [{ "Class": "LifeSwitchesItselfOff" }, { "Class": "LifeTeller" }] }]})",
                        "Form");
    EXPECT_EQ(Told(), "");
    SceneObject& copy = *SceneObject::Instantiate(form);
    copy.SetName("F");
    // Hidden is inactive and stays silent. The first "Shy.off" is written by
    // LifeSwitchesItselfOff, the second by the teller beside it, which was switched on but never
    // reached OnCreate.
    EXPECT_EQ(Told(), "Form(Clone).on Shy.on Form(Clone).create Form(Clone).enable Shy.off Shy.off");
    copy.AddComponent<LifeTeller>().SetEnabled(false);
    // On an active object the new teller is created and enabled before AddComponent returns, so
    // SetEnabled(false) has something to undo.
    EXPECT_EQ(Told(), "F.on F.create F.enable F.disable F.off");
    Frame();
    // F holds two tellers, but the second is disabled and gets neither OnStart nor the updates.
    EXPECT_EQ(Told(), "F.start F.frame F.late");

    copy.GetTransform().FindChild("Hidden")->GetSceneObject().SetActive(true);
    EXPECT_EQ(Told(), "Hidden.on Hidden.create Hidden.enable");
    for (int32_t i = 0; i < 2; ++i) { // back to the pool, and out of it
        copy.SetActive(false);
        // Each phase goes through the whole tree before the next begins. OnCreate does not come
        // again on the way back.
        EXPECT_EQ(Told(), "F.disable Hidden.disable F.off Hidden.off");
        copy.SetActive(true);
        EXPECT_EQ(Told(), "F.on Hidden.on F.enable Hidden.enable");
    }
    Frame();
    // F had its OnStart in an earlier frame, and going through the pool does not bring it back.
    EXPECT_EQ(Told(), "Hidden.start F.frame Hidden.frame F.late Hidden.late");

    DestroyObject(&copy);
    EXPECT_EQ(Told(), "F.off Hidden.off");
    Frame();
    // Both tellers of F are removed, but only the enabled one still had an OnDisable to come.
    EXPECT_EQ(Told(), "F.disable Hidden.disable F.removed F.removed Hidden.removed")
        << "Shy's teller never was created";
    EXPECT_TRUE(log.Lines.empty());
}

TEST_F(LifecycleTest, AnythingMayBeDestroyedFromAnywhere) {
    for (const std::string when : {"create", "enable", "start", "frame", "late", "disable", "removed", "on", "off",
                                   "called", "event", "routine", "task"}) {
        // 0 destroys the object itself, 1 its sibling, 2 the parent with both below it.
        for (int32_t victim = 0; victim < 3; ++victim) {
            LifeTeller::created = LifeTeller::removed = 0;
            const Handle<LifeTeller> parent = &Make("parent");
            const Handle<LifeTeller> sibling = &Make("sibling", &parent->GetTransform());
            SceneObject& object = SceneObject::Create("self", &parent->GetTransform());
            // Inactive until When and Do are set, or "on", "create" and "enable" would have passed
            // already.
            object.SetActive(false);
            LifeTeller& self = object.AddComponent<LifeTeller>();
            const Handle<LifeTeller> handle = &self;
            const auto destroy = [victim, parent, sibling](LifeTeller& teller) {
                DestroyObject(victim == 0   ? &teller.GetSceneObject()
                              : victim == 1 ? &sibling->GetSceneObject()
                                            : &parent->GetSceneObject());
                // The method can finish now.
                teller.Enabled();
            };
            self.When = when;
            self.Do = destroy;
            object.SetActive(true);
            Frame();
            // The frame may have ended self, and then object is gone as well.
            if (handle) object.CallByName("Called");
            if (when == "event") {
                Event<> event;
                event.Add([&] { destroy(self); });
                event();
            } else if (when == "routine") {
                // The teller and the function are parameters and not captures: a coroutine keeps
                // its parameters, while captures would go with the temporary lambda.
                self.GetRoutines().Start([](LifeTeller& teller, std::function<void(LifeTeller&)> end) -> Routine {
                    co_yield Step();
                    end(teller);
                    co_yield Step();
                }(self, destroy));
                Frame();
            } else if (when == "task") {
                // The Ref keeps the teller's memory until the task is done, even if its object
                // ends while the task waits.
                [](Ref<LifeTeller> teller, std::function<void(LifeTeller&)> end) -> Task<> {
                    co_await orvanta::Frame::Next();
                    end(*teller);
                }(Ref<LifeTeller>(&self), destroy)
                                                                                        .Forget();
                Frame();
            }
            Frame();
            // Victims 0 and 1 leave the parent standing. Where self survived too, its "disable"
            // and "removed" come only now, and the second frame ends what they destroy.
            if (parent) DestroyObject(&parent->GetSceneObject());
            Frame();
            Frame();
            // Compared with created and not with 3, as self may be destroyed before its OnCreate.
            // Parent and sibling are always created, hence the 2 below.
            EXPECT_EQ(LifeTeller::removed, LifeTeller::created) << when << " " << victim;
            EXPECT_GE(LifeTeller::created, 2);
            EXPECT_FALSE(handle || parent || sibling);
            EXPECT_TRUE(handle.IsLost());
        }
    }
    for (const std::string& line : log.Lines) ADD_FAILURE() << line;
}

TEST_F(LifecycleTest, CondemnedRowsNoLongerCount) {
    SceneObject& table = SceneObject::Create("table");
    for (int32_t i = 0; i < 3; ++i) Make("row", &table.GetTransform());
    const std::vector<LifeTeller*> rows = table.GetComponentsBelow<LifeTeller>(Search::WithInactive);
    for (LifeTeller* row : rows) DestroyObject(&row->GetSceneObject());
    for (int32_t i = 0; i < 2; ++i) Make("new row", &table.GetTransform());
    EXPECT_EQ(table.GetTransform().ChildCount(), 2);
    EXPECT_EQ(table.GetComponentsBelow<LifeTeller>(Search::WithInactive).size(), 2u);
    EXPECT_EQ(SceneObject::Find("row"), nullptr);
    EXPECT_FALSE(rows[0]->IsActiveAndEnabled());
    // No frame has run since, so the old rows can still be read and know their parent, although
    // the parent no longer counts them.
    EXPECT_EQ(rows[0]->GetTransform().Parent(), &table.GetTransform());
    EXPECT_EQ(LifeTeller::removed, 0);
}

TEST_F(LifecycleTest, OneComponentCanGoAloneAndBeReplacedInTheSameCall) {
    LifeTeller& old = Make("one");
    SceneObject& object = old.GetSceneObject();
    const CancellationToken token = old.DestroyToken();
    DestroyObject(&old);
    // Asking twice changes nothing: removed is 1 at the end.
    DestroyObject(&old);
    EXPECT_EQ(object.GetComponent<LifeTeller>(), nullptr);
    LifeTeller& fresh = object.AddComponent<LifeTeller>();
    EXPECT_FALSE(token.IsCancelled());
    // Keeps the memory over the frame, so the ended component can still be asked below.
    const Ref<LifeTeller> shell(&old);
    Frame();
    EXPECT_TRUE(token.IsCancelled());
    EXPECT_TRUE(shell->DestroyToken().IsCancelled());
    EXPECT_THROW(shell->GetSceneObject(), MissingObjectError);
    EXPECT_EQ(object.GetComponent<LifeTeller>(), &fresh);
    EXPECT_EQ(LifeTeller::removed, 1);
    DestroyObject(&object.GetTransform());
    EXPECT_EQ(log.Lines.size(), 1u) << "a transform goes with its object only";
}

TEST_F(LifecycleTest, RoutinesStopWithTheirObjectAndNotWithTheFlag) {
    LifeTeller& teller = Make("one");
    int32_t steps = 0;
    const auto count = [](int32_t& counted) -> Routine {
        while (true) {
            ++counted;
            co_yield Step();
        }
    };
    const RoutineHandle routine = teller.GetRoutines().Start(count(steps));
    // Disabling the component leaves its routine running; only deactivating the object stops it,
    // and even that does not cancel the destroy token.
    teller.SetEnabled(false);
    Frame();
    Frame();
    EXPECT_GE(steps, 2);
    teller.GetSceneObject().SetActive(false);
    EXPECT_FALSE(routine.IsRunning());
    EXPECT_FALSE(teller.DestroyToken().IsCancelled());
}

TEST_F(LifecycleTest, AnExceptionEndsItsCallbackAlone) {
    LifeTeller& bad = Make("bad");
    bad.When = "frame";
    bad.Do = [](LifeTeller&) { throw Error("oh"); };
    Make("good");
    Told();
    Frame();
    // bad.late still comes: the exception costs bad the rest of that one callback, and good loses
    // nothing.
    EXPECT_EQ(Told(), "bad.start good.start bad.frame good.frame bad.late good.late");
    ASSERT_EQ(log.Lines.size(), 1u);
    EXPECT_NE(log.Lines[0].find("bad: LifeTeller.OnFrame"), std::string::npos) << log.Lines[0];
}

TEST_F(LifecycleTest, CopiesPointIntoThemselves) {
    SceneObject& source = SceneObject::Create("source");
    LifeTeller& teller = Make("child", &source.GetTransform());
    teller.When = "never";
    teller.GetSceneObject().SetLayer(3);
    source.GetTransform().SetLocalPosition({1, 2, 3});
    SceneObject& holder = SceneObject::Create("holder");
    // Copies the whole object of the teller and returns the teller's counterpart in it.
    LifeTeller* copy = SceneObject::Instantiate(teller, holder.GetTransform());
    EXPECT_EQ(copy->When, "never");
    EXPECT_EQ(copy->Name(), "child(Clone)");
    EXPECT_EQ(copy->GetSceneObject().Layer(), 3);
    EXPECT_EQ(copy->GetTransform().Parent(), &holder.GetTransform());
    EXPECT_EQ(SceneObject::Instantiate(source)->GetTransform().Position(), (Vector3{1, 2, 3}));
    EXPECT_EQ(copy->InstanceId() % 2, 0);
    EXPECT_NE(copy->InstanceId(), teller.InstanceId());
}

} // namespace orvanta
