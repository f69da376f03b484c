/*
 * Checks how LibModel reads, writes, removes, logs, commits and rolls back numbers kept under
 * section, object and key. A typical case loads a small world from JSON, changes it through the
 * model, then compares the world's whole text or the list of changes, so leftover zeros and empty
 * tables show up as well. Later cases cover what is built on those paths: queued notifications,
 * swapping the world for one call, cached configuration, logged reads and shop filters.
 */
#include "model/world/LibModel.h"

#include "engine/base/Error.h"
#include "engine/base/text/Json.h"

namespace orvanta {
namespace {

Ref<Dictionary> World(std::string_view json) {
    return Json::Read(json).AsDictionary();
}

// GoogleTest builds a new fixture for each test, so no log, dry copy or queued notification passes
// from one test to the next.
class LibModelTest : public testing::Test {
protected:
    // Replaces only the current world. A test that loads twice keeps its log and must end it
    // itself.
    void Load(std::string_view json) { model.world = World(json); }
    std::string Text() const { return Json::Write(model.world); }

    LibModel model;
};

TEST_F(LibModelTest, ReadsWholeNumbersOnly) {
    // 3000000000 is above the int32_t limit of 2147483647, so it must read as 0 and not as a
    // truncated number. "cards" and "none" stand where a section table is expected; reading
    // through them gives 0, while writing through such a value throws (see RefusedWrites).
    Load(R"({"user": {"resources": {"minerals": 100, "big": 3000000000, "name": "x"}}, "cards": 5, "none": null})");
    EXPECT_EQ(model.Get("user", "resources", "minerals"), 100);
    for (const char* key : {"big", "name", "missing"}) EXPECT_EQ(model.Get("user", "resources", key), 0) << key;
    EXPECT_EQ(model.Get("cards", "1", "count"), 0);
    EXPECT_EQ(model.Get("none", "1", "count"), 0);
}

TEST_F(LibModelTest, RealWorldHoldsNoZeros) {
    Load("{}");
    // Writing 0 to an absent path must not create its tables. Below, zeroing map/12/state drops
    // object 12 with its last key, and zeroing map/13/state then drops the section too.
    model.Set("user", "other", "shield", 0);
    EXPECT_EQ(Text(), "{}");
    model.Set("map", "12", "state", 1);
    model.Set("map", "13", "state", 2);
    model.Set("map", "12", "state", 0);
    EXPECT_EQ(Text(), R"({"map":{"13":{"state":2}}})");
    model.Set("map", "13", "state", 0);
    EXPECT_EQ(Text(), "{}");
}

// There are two kinds of refusal: the first two writes are ignored silently, but a section that
// exists and is not a table throws, even when the value written is 0.
TEST_F(LibModelTest, RefusedWrites) {
    Load(R"({"list": [1], "nothing": null})");
    model.Set("online", "sc", "sd", 1);
    model.Set("user", "", "x", 1);
    EXPECT_EQ(Text(), R"({"list":[1],"nothing":null})");
    EXPECT_THROW(model.Set("list", "a", "b", 1), InvalidOperationError);
    EXPECT_THROW(model.Set("nothing", "a", "b", 0), InvalidOperationError);
}

TEST_F(LibModelTest, DryRunHidesTheRealValue) {
    Load(R"({"user": {"resources": {"minerals": 100}}})");
    const std::string before = Text();
    model.DryMode = true;
    // The zero has to be stored in the dry copy: if it were left out there, the read would fall
    // through to the real 100.
    model.Set("user", "resources", "minerals", 0);
    model.Set("map", "7", "state", 3);
    EXPECT_EQ(model.Get("user", "resources", "minerals"), 0);
    EXPECT_EQ(model.GetKeys("user", "resources"), std::vector<std::string>{"minerals"});
    // Clearing discards the dry copy, so the next read gives 100 although dry mode is still on.
    EXPECT_EQ(model.Commit(true, true).size(), 2u);
    EXPECT_EQ(model.Get("user", "resources", "minerals"), 100);
    model.DryMode = false;
    EXPECT_EQ(Text(), before);
    EXPECT_EQ(model.GetChangesForServer(), "");
}

TEST_F(LibModelTest, DryRunsBuildOnEachOtherUntilCleared) {
    Load(R"({"a": {"b": {"c": 1}}})");
    model.DryMode = true;
    model.Set("a", "b", "c", 2);
    // Without clearing, the dry copy and its log live on: the next write reads 2 and stores 3, and
    // the final commit still reports 1, the value before the first write.
    model.DryCommit(false);
    model.Set("a", "b", "c", model.Get("a", "b", "c") + 1);
    EXPECT_EQ(model.GetChangesForServer(), "a/b/c=3");
    EXPECT_EQ(model.DryCommit(true)[0]->OldValue, 1);
    EXPECT_EQ(model.Get("a", "b", "c"), 1);
}

TEST_F(LibModelTest, PartsOfTheDryWorldLieOverTheRealOnes) {
    Load(R"({"map": {"1": {"code": 5, "state": 1, "none": null}, "2": {"code": 6}}})");
    model.DryMode = true;
    model.Set("map", "1", "state", 2);
    model.Set("map", "9", "code", 7);
    const Ref<Dictionary> map = model.GetPartWorld("map");
    // Object 1 takes code 5 from the real world and state 2 from the dry one, and the null entry
    // drops out. The merged table lists real objects first, whereas GetKeys below puts the dry
    // keys 1 and 9 before 2.
    EXPECT_EQ(Json::Write(map), R"({"1":{"code":5,"state":2},"2":{"code":6},"9":{"code":7}})");
    EXPECT_EQ(Json::Write(model.GetPartWorld("map", "1")), R"({"code":5,"state":2})");
    EXPECT_EQ(model.GetKeys("map"), (std::vector<std::string>{"1", "9", "2"}));
    map->Set("1", 0); // a copy
    // Load fills `world` and not `our_world`, so this reads 0 although the current world holds
    // code 5.
    EXPECT_EQ(model.GetFromOurWorldNoDry("map", "1", "code"), 0);
    model.DryMode = false;
    EXPECT_EQ(model.Get("map", "1", "state"), 1);
    EXPECT_EQ(model.GetPartWorld("missing"), nullptr);
}

TEST_F(LibModelTest, Removing) {
    const std::string_view json = R"({"map": {"1": {"code": 5, "state": 1}, "2": {"code": 6}}})";
    struct {
        // An empty p3 removes the whole object; an empty p2 removes the whole section, whatever p3
        // says. Each number removed is logged as 0, and an absent path logs nothing.
        const char *p2, *p3, *left, *changes;
    } const cases[] = {
        {"1", "code", R"({"map":{"1":{"state":1},"2":{"code":6}}})", "map/1/code=0"},
        {"1", "", R"({"map":{"2":{"code":6}}})", "map/1/code=0,map/1/state=0"},
        {"", "ignored", "{}", "map/1/code=0,map/1/state=0,map/2/code=0"},
        {"3", "code", R"({"map":{"1":{"code":5,"state":1},"2":{"code":6}}})", ""},
    };
    for (const auto& [p2, p3, left, changes] : cases) {
        Load(json);
        model.RemoveKey("map", p2, p3, true);
        EXPECT_EQ(Text(), left);
        EXPECT_EQ(model.GetChangesForServer(), changes);
        // Has to empty the log as well as restore the values, or the next case would also report
        // the changes of this one.
        model.Rollback();
        EXPECT_EQ(model.Get("map", "1", "state"), 1);
        EXPECT_EQ(model.Get("map", "2", "code"), 6);
    }
}

// Paths compare as text, so map/100 comes before map/12. Two writes to one path merge into its
// last value, and a path that is back at its first value, such as map/5/state, is left out.
TEST_F(LibModelTest, ChangesForTheServerAreSortedByTheirText) {
    Load(R"({"user": {"resources": {"minerals": 100}}, "map": {"12": {"state": 1}, "5": {"state": 1}}})");
    model.Set("user", "resources", "minerals", 70);
    model.Set("user", "resources", "minerals", 50);
    model.Set("map", "12", "state", 2);
    model.Set("map", "100", "state", -1);
    model.Set("map", "5", "state", 4);
    model.Set("map", "5", "state", 1); // changed back
    EXPECT_EQ(model.GetChangesForServer(), "map/100/state=-1,map/12/state=2,user/resources/minerals=50");

    const Changes changes = model.Commit(false, true);
    ASSERT_EQ(changes.size(), 3u);
    EXPECT_EQ(changes[0]->ToString(),
              "[ChangeValue: Class=user, Object=resources, Name=minerals, Value=50, OldValue=100]");
    // They follow the order in which they were logged.
    EXPECT_EQ(changes[1]->Object, "12");
    EXPECT_EQ(model.GetChangesForServer(), "");
}

TEST_F(LibModelTest, RollbackOfAChangeSet) {
    Load(R"({"user": {"resources": {"minerals": 100}}})");
    const std::string before = Text();
    model.Set("user", "resources", "minerals", 0);
    model.Set("map", "1", "state", 2);
    // Brings back the key that the zero removed and takes away the section that the second write
    // created.
    model.Rollback();
    EXPECT_EQ(Text(), before);
}

TEST_F(LibModelTest, UndoKeepsWhatHappenedSince) {
    Load(R"({"user": {"resources": {"minerals": 100}}})");
    model.Set("user", "resources", "minerals", 50);
    const Changes changes = model.Commit(true, true);
    model.Set("user", "resources", "minerals", 70);
    model.Commit(true, true);
    // Undoing 100 to 50 adds 50 to the present 70, which gives 120; the later change of +20
    // survives.
    model.Rollback(changes);
    EXPECT_EQ(model.Get("user", "resources", "minerals"), 120);
}

struct Listener {
    void OnChanged(const Changes& changes) {
        heard.push_back(changes.empty() ? "nothing" : std::to_string(changes[0]->Value));
        // Commits again from inside the notification, to show that the queue may grow while it is
        // being delivered. The new value 3 does not meet this condition, so it ends there.
        if (changes.size() == 1 && changes[0]->Value == 2) {
            model->Set("a", "b", "c", 3);
            model->Commit(true, true);
        }
    }
    LibModel* model;
    std::vector<std::string> heard;
};

TEST_F(LibModelTest, SubscribersHearCommitsInOrder) {
    Listener listener{&model, {}};
    model.ModelChangedCallback.Add(&listener, &Listener::OnChanged);
    model.Set("a", "b", "c", 1);
    // With false as the second argument the set is not queued, so 1 is never heard.
    model.Commit(true, false); // a local correction
    model.Set("a", "b", "c", 2);
    model.Commit(true, true);
    // A commit without changes still queues an empty set, heard as "nothing". The 3 committed by
    // the listener comes after it, within the same call.
    model.Commit(true, true);
    EXPECT_TRUE(listener.heard.empty());
    model.NotifyAboutAllChanges();
    EXPECT_EQ(listener.heard, (std::vector<std::string>{"2", "nothing", "3"})); // also what was committed meanwhile

    model.Set("a", "b", "c", 4);
    model.Commit(true, true);
    model.RaiseModelChangedEvent = false;
    // Empties the queue without calling anyone, so switching the event on again does not deliver
    // the 4 late.
    model.NotifyAboutAllChanges();
    model.RaiseModelChangedEvent = true;
    model.NotifyAboutAllChanges();
    EXPECT_EQ(listener.heard.size(), 3u); // dropped
}

TEST_F(LibModelTest, CommittedChangesReturnToTheLog) {
    Listener listener{&model, {}};
    model.ModelChangedCallback.Add(&listener, &Listener::OnChanged);
    Load(R"({"a": {"b": {"c": 5}}})");
    model.Set("a", "b", "c", 7);
    const Changes changes = model.Commit(true, false);
    // Makes the committed 7 count as an uncommitted change again, without another Set. The
    // listener hears the old value 5 first and then 7, so it ends on the value the world holds.
    model.ApplyChangesToLog(changes);
    EXPECT_EQ(model.GetChangesForServer(), "a/b/c=7");
    model.Commit(true, true);
    model.NotifyAboutAllChanges();
    EXPECT_EQ(listener.heard, (std::vector<std::string>{"5", "7"}));
}

TEST_F(LibModelTest, AnotherWorldForAWhile) {
    Load(R"({"a": {"b": {"c": 1}}})");
    const Ref<Dictionary> own = model.world;
    int32_t read = 0;
    model.ExecuteOnWorld(World(R"({"a": {"b": {"c": 2}}})"), [&] { read = model.Get("a", "b", "c"); });
    EXPECT_EQ(read, 2);
    // The previous world must come back even when the method throws.
    EXPECT_THROW(model.ExecuteOnWorld(World("{}"), [] { throw InvalidOperationError("x"); }), InvalidOperationError);
    EXPECT_EQ(model.world, own);
}

TEST_F(LibModelTest, RemoteConfigurationReadsTheSameWithinACommand) {
    model.RemoteConfig.Set("speed", "2");
    EXPECT_EQ(model.ReadKeyFromRemoteConfig("speed"), "2");
    // A key that is not configured is cached too, as an empty text, which is why the cache holds
    // two entries.
    EXPECT_EQ(model.ReadKeyFromRemoteConfig("missing"), "");
    model.RemoteConfig.Set("speed", "3");
    EXPECT_EQ(model.ReadKeyFromRemoteConfig("speed"), "2");
    EXPECT_EQ(model.RemoteConfigReadCache.Count(), 2);
    model.RemoteConfigCacheClear();
    EXPECT_EQ(model.ReadKeyFromRemoteConfig("speed"), "3");
}

TEST_F(LibModelTest, LogsWhatIsRead) {
    // No world is loaded here: a path is noted because it was asked for, whether or not it has a
    // value. Repeats count once, in the order of the first read.
    model.SetLogGets(true);
    for (int32_t time = 0; time < 2; ++time) model.Get("user", "stats", "level");
    model.Get("map", "1", "state");
    EXPECT_EQ(model.UniqueGets(), (std::vector<std::string>{"user/stats/level", "map/1/state"}));
    model.SetLogGets(false);
    model.Get("map", "2", "state");
    EXPECT_TRUE(model.UniqueGets().empty());
}

TEST_F(LibModelTest, ShopFiltersAndFlags) {
    Load("{}");
    // Without a filter in the world everything is on offer. Once the item filter exists, being
    // listed is enough, even with 0 as for 20001, and the unlisted 20002 is refused.
    EXPECT_TRUE(model.CategoryEnabled("army") && model.CampaignEnabled() && model.CutSceneInBuilder());
    EXPECT_FALSE(model.CameraLock());
    Load(R"({"user": {"shop_categories_enabled": {"army": 0, "None": 1}, "shop_items_enabled": {"20001": 0},
             "camera": {"lock": 2, "reset": 1, "fly": 1}}})");
    EXPECT_FALSE(model.CategoryEnabled("army"));
    EXPECT_TRUE(model.ItemEnabled("20001"));
    EXPECT_FALSE(model.ItemEnabled("20002"));
    EXPECT_FALSE(model.CameraLock()); // only 1 counts
    EXPECT_TRUE(model.ShouldResetCamera() && model.FlyOnStart());
    // The tutorial step overrides the camera's fly flag, which is still 1.
    model.Set("client_values", "start_tutor", "step", 1);
    EXPECT_FALSE(model.FlyOnStart());
}

} // namespace
} // namespace orvanta
