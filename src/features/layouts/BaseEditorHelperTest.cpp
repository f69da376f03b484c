/*
 * Drives the layout helper's static functions against a tiny game world and a store double whose
 * writes can be made to fail. The fixture loads the world and publishes its own storage holder
 * through a static, so code that takes no storage argument still reaches these members. Tests
 * plant a slot either as stored JSON text in the game's prefs or as a layout object built in
 * memory, call the helper, then compare the resulting state and a short text of the places.
 * Highest object id 9 is the yardstick throughout: a layout whose last id is lower counts as old.
 */
#include "features/layouts/BaseEditorHelper.h"

#include "config/ConfigConstants.h"
#include "core/collections/DictionaryUtils.h"
#include "engine/base/tasks/Frame.h"
#include "engine/base/text/Json.h"
#include "model/rules/TestGame.h"
#include "net/storage/TavikHolder.h"
#include "net/storage/TavikPrefs.h"
#include "net/storage/TavikPrefsProvider.h"
#include "platform/account/TestUser.h"
#include "platform/prefs/MigrationService.h"

namespace orvanta {
namespace {

using Helper = BaseEditorHelper;
using enum LayoutState;
using Verdict = StateCopyingResult;

class Store : public ITavikServiceClient { // It keeps what is written, until it fails.
public:
    // Budget of writes still accepted. The default is far above what a test here needs, so a test
    // that doesn't care about failures can ignore it.
    int32_t WritesLeft = 99;
    Task<TavikKeyValuePair> CreateOrUpdateKeyAsync(std::string name, Key key, CancellationToken) override {
        // The test comes before the decrement: with 2 left, two writes pass and the third throws,
        // as do those after it. Since the body is a coroutine, the exception goes to the task's
        // promise instead of leaving the call directly.
        if (WritesLeft-- <= 0) throw InvalidOperationError("the store is closed");
        co_return TavikKeyValuePair{name, key.Value, 1, {}};
    }
    // The reads, listings and deletions below answer with empty values and leave the budget alone,
    // so a test can count writes exactly.
    Task<TavikKeyValuePair> GetKeyAsync(std::string, std::optional<int32_t>, std::optional<bool>,
                                        CancellationToken) override {
        return {};
    }
    Task<TavikBatchDeleteResponse> BatchDeleteAsync(TavikBatchDeleteRequest, CancellationToken) override { return {}; }
    Task<TavikKeyValuePair> DeleteCompareAndDeleteAsync(TavikDeleteCompareAndDeleteRequest,
                                                        CancellationToken) override {
        return {};
    }
    Task<TavikListKeysReply> ListKeysAsync(std::string, std::optional<bool>, std::optional<bool>,
                                           CancellationToken) override {
        return {};
    }
    Task<TavikClearKeysResponse> ClearKeysAsync(TavikClearKeysRequest, CancellationToken) override { return {}; }
    Task<TavikKeyValuePair> GetUpdatedKeyAsync(std::string, std::optional<int32_t>, std::optional<bool>,
                                               CancellationToken) override {
        return {};
    }
    Task<TavikListKeysReply> ListUpdatedKeysAsync(TavikListUpdatedKeysRequest, CancellationToken) override {
        return {};
    }
};

// The base has two towers of two by two cells, a rock, and a ship that has its own place.
class BaseEditorHelperTest : public testing::Test {
protected:
    BaseEditorHelperTest() {
        // Members are built before this body runs, so the holder is complete when the static
        // starts to refer to it.
        StaticDependenciesHolder::TavikHolder = holder;
        // Towers 1 and 2 are what a layout is expected to list. The rock 3, the ship 9 and the
        // entry "x", whose key is no number, never appear in the expected places.
        game.LoadWorld(R"({"map": {
            "1": {"code": 10101, "x": 0, "y": 0}, "2": {"code": 10101, "x": 4, "y": 0},
            "3": {"code": 91101, "x": 8, "y": 0}, "9": {"code": 90101, "x": 30, "y": 0}, "x": {}}})");
    }
    // The static outlives the fixture. This body runs before the members are destroyed, so the
    // reference is gone before the holder is.
    ~BaseEditorHelperTest() override { StaticDependenciesHolder::TavikHolder.Clear(); }

    // Sets the map as text and leaves Map alone; a test that wants to see places calls FixState
    // first. The default last id equals the highest id in the world, so a layout is current unless
    // a test says otherwise.
    static Ref<SaveData> Layout(LayoutState state, std::string map = "", int32_t lastId = 9) {
        const auto layout = New<SaveData>();
        layout->Key = "Builder2";
        layout->State = state;
        layout->MapStr = std::move(map);
        layout->LastId = lastId;
        // Set for every state but ValidNotActive, so an active layout carries it too.
        layout->HasRemovedItems = state != ValidNotActive;
        layout->IsActive = state == Active;
        return layout;
    }
    static Ref<SaveData> Saved(std::string_view key) {
        return Helper::GetSavedLayoutState(key, /*lastIdBuilder=*/9, /*lastIdSquadWar=*/0, /*squadWar=*/false);
    }
    // Follows the order of the map, so a comparison checks the order of the entries as well as
    // their places.
    static std::string Places(const SaveData& layout) { // as "id:x,y", and "id" alone of what is taken off
        std::string text;
        if (!layout.Map) return "none";
        for (const auto& [id, value] : *layout.Map) {
            const Dictionary& entry = *value.AsDictionary();
            text += text.empty() ? "" : " ";
            text += std::string(id);
            // An entry without the flag is treated as taken off and shows as a bare id.
            if (!entry["deleted"].AsBool().value_or(true))
                text += ":" + entry["x"].ToText() + "," + entry["y"].ToText();
        }
        return text;
    }

    ManualTime time;
    // Sizes decide the overlaps in the tests: a tower of width 2 at x 2 covers 2 and 3, so another
    // at x 3 in the same rows collides with it.
    TestGame game{R"({
        "items": {"40101": {"code": 40101, "classes": ["global"]},
                  "10101": {"code": 10101, "class_id": 10100, "Width": 2, "Height": 2},
                  "91101": {"code": 91101, "class_id": 91100, "Width": 2, "Height": 2, "classes": ["obstacle"]},
                  "90101": {"code": 90101, "class_id": 90100, "Width": 5, "Height": 5}},
        "actions": {"global": {"-1": {"apply_base_edit":
            [{"modifier": "update", "class": "user", "object": "test", "name": "edits", "value": 1}]}}}})"};
    Store store;
    LoggerOf<TavikPrefsProvider> providerLog{game.loggers};
    LoggerOf<TavikHolder> holderLog{game.loggers};
    LoggerOf<TavikPrefs> prefsLog{game.loggers};
    LoggerOf<Tavik> tavikLog{game.loggers};
    // Works on the same prefs that tests fill with SetString, which is how a planted text comes
    // back through Saved. Members are built in order of declaration, so the provider and the store
    // must stay above the holder that takes them.
    TavikPrefsProvider provider{game.prefs, providerLog};
    TavikHolder holder{holderLog, prefsLog, tavikLog, provider, store};
};

TEST_F(BaseEditorHelperTest, ALayoutIsFittedToTheBase) {
    struct Case {
        const char *What, *Stored, *Fitted;
        LayoutState State;
    };
    // Static, so that the lambda below can use it without a capture.
    static const std::string at = R"("code": 10101, "deleted": false)";
    const auto entry = [](const std::string& id, int32_t x) {
        return "\"" + id + "\": {\"x\": " + std::to_string(x) + ", \"y\": 5, " + at + "}";
    };
    // Named strings, because the cases keep bare pointers into them. In the overlapping one, tower
    // 2 is stored first and covers x 2 to 3; tower 1 wants 3 to 4, so it loses its place.
    const std::string whole = "{" + entry("2", 2) + "," + entry("1", 9) + "}",
                      overlapping = "{" + entry("2", 2) + "," + entry("1", 3) + "}",
                      gone = "{" + entry("2", 2) + "," + entry("7", 20) + "," + entry("1", 9) + "}",
                      partly = "{" + entry("1", 9) + "}", fixed = "{" + entry("9", 2) + "}",
                      onRock = R"({"1": {"x": 8, "y": 0, )" + at + R"(}, "2": {"x": 1, "y": 9, "code": 5}})";
    for (const Case& one : {
             Case{"a whole one stays", whole.c_str(), "2:2,5 1:9,5", ValidNotActive},
             {"the earlier of two entries keeps a cell", overlapping.c_str(), "2:2,5 1", NotFinishedOrOld},
             {"what has left the base is forgotten", gone.c_str(), "2:2,5 1:9,5", ValidNotActive},
             {"what is new waits for a place", partly.c_str(), "1:9,5 2", NotFinishedOrOld},
             {"a ship has no place in a layout", fixed.c_str(), "1 2", NotFinishedOrOld},
             {"a rock keeps its cells, and an unknown code is mended", onRock.c_str(), "1 2", NotFinishedOrOld},
             {"nothing is known of an unreadable one", "{", "none", Empty},
         }) {
        // Starts as valid with last id 2, so a state of NotFinishedOrOld or a last id of 9
        // afterwards must come from FixState.
        const Ref<SaveData> layout = Layout(ValidNotActive, one.Stored, /*lastId=*/2);
        Helper::FixState(*layout, /*squadWar=*/false);
        EXPECT_EQ(Places(*layout), one.Fitted) << one.What;
        EXPECT_EQ(layout->State, one.State) << one.What;
        if (one.State != Empty) EXPECT_EQ(layout->LastId, 9) << one.What;
    }
}

// Text that can't be parsed counts as empty, like no text at all. The active flag is enough
// without a last id; otherwise a slot is valid when nothing is taken off and its last id reaches
// 9, which 8 does not.
TEST_F(BaseEditorHelperTest, WhatIsStoredTellsTheStateOfASlot) {
    for (const auto& [stored, state] : {std::pair("", Empty),
                                        {"[", Empty},
                                        {"{}", NotFinishedOrOld},
                                        {R"({"is_active": true})", Active},
                                        {R"({"has_removed_items": false, "last_id": 9})", ValidNotActive},
                                        {R"({"has_removed_items": false, "last_id": 8})", NotFinishedOrOld}}) {
        game.prefs.SetString(Helper::GetBaseEditorStateKey("Builder2"), stored);
        EXPECT_EQ(Saved("Builder2")->State, state) << stored;
    }
}

TEST_F(BaseEditorHelperTest, TheOnlyLayoutOfTheOldestEditorBecomesTheSecondOfThree) {
    // The old key has no slot name after it, and the layout is JSON inside a JSON string, so the
    // expected map text below has lost one level of escaping.
    game.prefs.SetString("base_editor_state",
                         R"({"base_editor_state": "{\"1\": {\"x\": 9}}", "last_id": 7, "screenshot_key": "\"/9j/\""})");
    store.WritesLeft = 0; // What the store does not take stays on the device.
    TestUser player(game);
    // The task is not awaited: the checks that follow rely on the migration having finished by the
    // time Run returns.
    New<MigrationService>(holder, game.prefs, player)->Run({}).Forget();
    const Ref<SaveData> layout = Saved("Builder2");
    EXPECT_EQ(layout->MapStr, R"({"1": {"x": 9}})");
    EXPECT_EQ(layout->LastId, 7);
    EXPECT_TRUE(Helper::PictureOf(*layout));
    // Last id 7 is below 9, so the moved layout is old.
    EXPECT_EQ(layout->State, NotFinishedOrOld);
}

TEST_F(BaseEditorHelperTest, OnlyAWholeLayoutOfTodayGoesLive) {
    const auto verdict = [](const Ref<SaveData>& from, const Ref<SaveData>& to) {
        return Helper::ValidateCopying(*from, *to, /*toSquadWar=*/false, /*lastIdBuilder=*/9, /*lastIdSquadWar=*/0);
    };
    // The active layout has no map text and still may be copied from: its state, not its text,
    // keeps it from being empty. Both share one key, so equal keys alone don't mean there is
    // nothing to change.
    const Ref<SaveData> active = Layout(Active), whole = Layout(ValidNotActive, "{}");
    EXPECT_EQ(verdict(whole, active), Verdict::success);
    EXPECT_EQ(verdict(active, whole), Verdict::success);
    EXPECT_EQ(verdict(active, active), Verdict::nothingToChange);
    EXPECT_EQ(verdict(whole, whole), Verdict::nothingToChange);
    EXPECT_EQ(verdict(Layout(Empty), active), Verdict::FromStateIsEmpty);
    EXPECT_EQ(verdict(Layout(NotFinishedOrOld, "{}"), active), Verdict::toStateIsActiveFromStateIsNotValid);
    // The state claims validity, but last id 8 is compared with 9 again, so a stale state can't
    // get through.
    EXPECT_EQ(verdict(Layout(ValidNotActive, "{}", /*lastId=*/8), active), Verdict::toStateIsActiveFromStateIsNotValid);
}

// Whatever write fails, one slot is active, and both arrangements are still known.
TEST_F(BaseEditorHelperTest, NoFailureLosesAnArrangement) {
    const std::string places = R"({"1": {"x": 9, "y": 5, "code": 10101, "deleted": false},
                                   "2": {"x": 2, "y": 5, "code": 10101, "deleted": false}})";
    for (const int32_t writes : {0, 1, 2}) {
        // The current slot starts without a map, so the arrangement found in it at the end has to
        // come from the live base.
        const Ref<SaveData> current = Layout(Active), next = Layout(ValidNotActive, places);
        current->Key = "Builder1";
        Helper::FixState(*next, /*squadWar=*/false);
        store.WritesLeft = writes;
        const Task<Verdict> task = Helper::SetActive(current, next, /*squadWar=*/false, {});
        // Nothing here advances a pending task, so it must be done before its result is read.
        ASSERT_FALSE(task.IsPending());
        EXPECT_EQ(task.Result(), writes == 2 ? Verdict::success : Verdict::failed) << writes;
        // When the very first write fails, the layout in memory must be as it was, neither active
        // nor rearranged.
        if (writes == 0) {
            EXPECT_EQ(Places(*next), "1:9,5 2:2,5");
            EXPECT_EQ(next->State, ValidNotActive);
        }
    }
    const Ref<SaveData> former = Saved("Builder1");
    EXPECT_EQ(former->State, ValidNotActive);
    Helper::FixState(*former, /*squadWar=*/false);
    // These are the places the constructor gave the towers: the former arrangement was noted
    // before the new one replaced it.
    EXPECT_EQ(Places(*former), "1:0,0 2:4,0");
    EXPECT_EQ(Saved("Builder2")->State, Active);
}

TEST_F(BaseEditorHelperTest, AnInterruptedChangeLeavesTheBaseInItsSlot) {
    const auto places = [](int32_t x1, int32_t x2) {
        return "{\"1\": {\"x\": " + std::to_string(x1) + "}, \"2\": {\"x\": " + std::to_string(x2) + "}}";
    };
    // The first equals the world's towers at x 0 and 4. The last differs from it in tower 2 alone,
    // while the middle one shares no place with it.
    const std::string base = places(0, 4), other = places(9, 5), similar = places(0, 5);
    struct Case {
        const char* What;
        std::array<std::string, 3> Stored;
        size_t Live;
    };
    // An exact match wins even over an empty slot; without one, the first empty slot is taken,
    // even if another is close. With no empty slot the nearest arrangement wins: in the last case
    // slot 2 still has tower 1 at 0, and the others match neither tower.
    for (const Case& one : {Case{"nothing was ever saved", {"", "", ""}, 0},
                            {"the former layout was noted, the next one not yet used", {other, base, ""}, 1},
                            {"no slot holds the base, so an empty one stands for it", {similar, other, ""}, 2},
                            {"the player has moved a tower since", {other, places(9, 7), similar}, 2}}) {
        std::vector<Ref<SaveData>> slots;
        // The state is the same for all, blank ones included, so the choice has to rest on the
        // stored text.
        for (const std::string& stored : one.Stored) slots.push_back(Layout(NotFinishedOrOld, stored));
        EXPECT_EQ(Helper::FindLive(slots, /*squadWar=*/false), slots[one.Live]) << one.What;
    }
    const std::vector stored{Layout(NotFinishedOrOld, base), Layout(Empty)};
    // The first slot matches the home base, yet the empty one is chosen: with no war base there is
    // nothing to match.
    EXPECT_EQ(Helper::FindLive(stored, /*squadWar=*/true), stored[1]) << "there is no war base";
}

} // namespace
} // namespace orvanta
