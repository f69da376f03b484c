// What the player is given, by the rules that client and practice server share.
#include "battle/buildings/BuilderMapObject.h"
#include "battle/objects/TestMapObjects.h"
#include "sync/commands/BuildingActions.h"
#include "sync/commands/FragmentData.h"
#include "sync/commands/InventoryActions.h"
#include "sync/commands/PassActions.h"
#include "sync/commands/PlayerActions.h"
#include "sync/commands/ShopActions.h"
#include "tools/chain/CommandOn.h"

namespace orvanta {
namespace {

using PracticeRewards = TestMapObjects;

// Runs sync commands on a practice model and compares what the player has before and after. Each
// test begins a situation or sets a few keys, executes commands at once and reads the same model
// back. A command that succeeds returns no error, hence EXPECT_FALSE around the calls. Within a
// test the steps build on one another, so their order matters.
TEST_F(PracticeRewards, FullStoragesTakeAllThatWasWonOrPaidFor) {
    Begin("outpost");
    New<UpdateMicroPassesAction>()->ExecuteImmediate();
    game.model.Set("quests", "302", "status", 2);
    const int32_t mineId = First<BuilderMapObject>(30100)->ObjectId();
    game.model.Set("map", IntKey(mineId), "state", 1);
    // Looked up again, since the state was set after the first lookup and the cancel command is to
    // get the mine as it stands now.
    const Ref<BuilderMapObject> mine = First<BuilderMapObject>(30100);
    const int32_t limit = game.model.Get("user", "limits", "minerals");
    struct Case {
        Ref<ActionBase> Command;
        int32_t Gives;
    };
    for (const auto& [command, gives] :
         {Case{New<MicroPassClaimRewardAction>(1, MicroPassType::free), 2000},
          Case{New<GlobalCommand<"get_quest_reward">>(CommandParameters{{"quest_id", 302}}), 300},
          Case{CommandOn<CancelAction>(*mine), mine->GetBuffedProperty("BuildCost") / 2}}) {
        // Filled to the limit again before each command, so that each gain goes over the limit and
        // is measured alone.
        game.model.Set("user", "resources", "minerals", limit);
        EXPECT_FALSE(command->ExecuteImmediate());
        EXPECT_EQ(game.model.Get("user", "resources", "minerals") - limit, gives);
    }
}

// A code is the class plus the level: 40104 puts the command center at level 4, which opens the
// task, and 103, 203 and 403 are the third levels that let it finish.
TEST_F(PracticeRewards, TheArmysTaskBeginsWhereANewCommandCenterHasLeftItBehind) {
    Begin("outpost");
    const CommandParameters task{{"quest_id", 241}};
    const auto begins = [&] { return !New<GlobalCommand<"start_quest">>(task)->ExecuteImmediate(); };
    const auto ends = [&] { return !New<GlobalCommand<"finish_quest">>(task)->ExecuteImmediate(); };
    EXPECT_FALSE(begins());
    game.model.Set("user", "upgrades", "40100", 40104);
    EXPECT_TRUE(begins());
    EXPECT_FALSE(ends());
    for (const int32_t unit : {100, 200, 400}) game.model.Set("user", "upgrades", IntKey(unit), unit + 3);
    EXPECT_TRUE(ends());
}

// Each is marked in the world of a situation, since nothing is sold.
TEST_F(PracticeRewards, MembersHaveTheirDeduvasOnEachDayOnWhichTheyCome) {
    struct Case {
        const char* Situation;
        int32_t EachDay, Days; // that are left
    };
    for (const auto& [situation, eachDay, days] : {Case{"customer", 10, 10}, {"returned", 20, 25}, {"outpost", 0, 9}}) {
        SCOPED_TRACE(situation);
        // The situation before has left the clock at day 30, so it goes back before the next world
        // begins.
        SetTime(firstSecond);
        Begin(situation);
        const auto spice = [&] { return game.model.Get("user", "resources", "spice"); };
        const int32_t before = spice();
        for (int32_t today = 1; today <= 30; ++today) {
            SetTime(today * 86400);
            // Run twice to show that the second run on the same day pays nothing.
            for (int32_t time = 0; time < 2; ++time) New<SetDaysInRowCounterAction>()->ExecuteImmediate();
            if (today == 1) EXPECT_EQ(spice() - before, eachDay);
        }
        // Thirty days outlast each membership: 10 * 10 gives 100 spice and 20 * 25 gives 500, with
        // nothing after the last paid day.
        EXPECT_EQ(spice() - before, eachDay * days);
        for (const char* kind : {"store_subscription", "subscriptions"})
            EXPECT_EQ(game.model.Get("user", kind, "active"), 0) << kind;
    }
}

TEST_F(PracticeRewards, TheClubsBuilderGoesHomeWhenTheMembershipHasEndedAndHisWorkIsDone) {
    Begin("customer");
    const auto lent = [&](std::string_view which) { return game.model.Get("user", "store_subscription", which); };
    // With no builder of his own, the player needs the lent one for this upgrade.
    game.model.Set("user", "resources", "builders", 0);
    const Ref<BuilderMapObject> mine = First<BuilderMapObject>(30100);
    EXPECT_FALSE(CommandOn<UpgradeAction>(*mine)->ExecuteImmediate());
    EXPECT_EQ(lent("extra_builder_used"), 1);
    SetTime(30 * 86400);
    New<SetDaysInRowCounterAction>()->ExecuteImmediate();
    EXPECT_EQ(lent("extra_builder_used"), 1);
    // Cancelling ends the work, and only then does the lent builder go, without being added to the
    // player's own builders.
    EXPECT_FALSE(CommandOn<CancelAction>(*First<BuilderMapObject>(30100))->ExecuteImmediate());
    for (const char* which : {"extra_builder_used", "extra_builder_free", "extra_builder_available"})
        EXPECT_EQ(lent(which), 0) << which;
    EXPECT_EQ(game.model.Get("user", "resources", "builders"), 0);
}

TEST_F(PracticeRewards, APackPaysForFragmentsOfCardsThatHaveTheirLastLevel) {
    Begin("outpost");
    const auto open = [&](int32_t level) {
        for (const int32_t card : {31, 32, 36, 37, 42, 43, 47, 48})
            game.model.Set("cards", IntKey(card), "code", card * 100 + level);
        game.model.Set("containers", "1", "count", 1);
        const auto command = New<OpenContainerAction>(1, /*restPoints=*/false);
        EXPECT_FALSE(command->ExecuteImmediate());
        int32_t fragments = 0;
        // A card's code tells its level and is no count, so it is kept out of the sum.
        for (const Ref<ChangeValue>& change : *command->Changes())
            if (change->Class == "cards" && change->Name != "code") fragments += change->Value - change->OldValue;
        const auto paid = OpenContainerAction::GetCompensationItem(*command->Changes());
        return std::pair(fragments, paid ? paid->Compensation->Value : 0);
    };
    EXPECT_EQ(open(/*level=*/2), std::pair(3, 0));
    // The three fragments of the pack turn into 15, which is 5 for each.
    EXPECT_EQ(open(/*level=*/3), std::pair(0, 15));
}

TEST_F(PracticeRewards, TheLastLevelOfACardPaysForTheFragmentsThatAreLeft) {
    const auto fragments = [&](int32_t kind) { return game.model.Get("cards", "31", IntKey(kind)); };
    game.model.Set("cards", "31", "code", 3101);
    game.model.Set("cards", "31", "activated", 1);
    for (int32_t kind = 1; kind <= 5; ++kind) game.model.Set("cards", "31", IntKey(kind), kind == 5 ? 8 : 6);
    const auto darkMatter = [&] { return game.model.Get("user", "resources", "dark_matter"); };
    const int32_t before = darkMatter();
    EXPECT_FALSE(New<UpgradeCardAction>(31)->ExecuteImmediate());
    // The first upgrade takes 2 of each kind: 6 - 2 = 4 and 8 - 2 = 6.
    EXPECT_EQ(std::tuple(fragments(1), fragments(5), darkMatter()), std::tuple(4, 6, before));
    EXPECT_FALSE(New<UpgradeCardAction>(31)->ExecuteImmediate());
    // The second takes 4 of each and reaches the last level, so the 2 left of kind 5 become 2 * 5
    // dark matter and their count goes to 0.
    EXPECT_EQ(std::tuple(fragments(1), fragments(5), darkMatter()), std::tuple(0, 0, before + 2 * 5));
}

} // namespace
} // namespace orvanta
