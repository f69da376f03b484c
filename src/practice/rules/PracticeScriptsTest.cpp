// The scripts of the practice game, asked as the client asks them.
#include "app/signals/ApplyChangesSignal.h"
#include "app/signals/CardSignals.h"
#include "app/signals/EconomySignals.h"
#include "config/Names.h"
#include "features/quests/UnlockersHelper.h"
#include "features/skins/CardsHelper.h"
#include "features/skins/LandSkinsHelper.h"
#include "features/skins/SkinnableItem.h"
#include "features/skins/SkinsHelper.h"
#include "model/modifiers/BattleModifier.h"
#include "model/modifiers/ModifierValues.h"
#include "model/world/CostValueType.h"
#include "practice/rules/TestPracticeRules.h"
#include "scripting/lua/LuaFunctions.h"
#include "scripting/lua/MapObjectValueRequest.h"
#include "sync/commands/DefenceActions.h"
#include "sync/commands/InventoryActions.h"
#include "sync/commands/ProductionActions.h"
#include "ui/skins/FragmentedCards.h"
#include "ui/upgrade/UIFormModuleInfoModel.h"

namespace orvanta {
namespace {

// Puts to the Lua scripts, and to the helpers built on them, the questions that screens ask. The
// fixture makes a CardsHelper over the shared scripts and signals; a test writes keys of
// game.model, and the next question sees them. Some tests also run the command that belongs to a
// question, or count by the rules themselves, to see that scripts and rules agree.
class PracticeScripts : public TestPracticeRules {
protected:
    PracticeScripts() {
        game.signals.Declare<CardsInfoChangedSignal>();
        cards.emplace(scripts->lua, game.signals);
    }
    // Sets the number rather than adding to it: Own(1) and then Own(2) leave 2 of each kind.
    void Own(int32_t fragments, int32_t card = 31) { // of each kind
        for (int32_t number = 1; number <= 5; ++number)
            game.model.Set("cards", IntKey(card), IntKey(number), fragments);
    }

    // Optional so that its making can wait for the constructor's body, after the signal has been
    // declared.
    std::optional<CardsHelper> cards;
};

TEST_F(PracticeScripts, ACardGrowsWithItsFragments) {
    const auto only = [&] {
        const std::vector<CardItem> found = cards->GetCards(31);
        EXPECT_EQ(found.size(), 1u);
        return found.at(0);
    };
    EXPECT_EQ(only().Type, CardType::hero);
    EXPECT_EQ(only().Rarity, RarityType::Rare);
    EXPECT_EQ(only().Fragments.size(), 5u);
    EXPECT_FALSE(only().CanBeActivated);
    Own(1);
    EXPECT_TRUE(only().CanBeActivated);
    game.model.Set("cards", "31", "code", 3101);
    game.model.Set("cards", "31", "activated", 1);
    // One fragment of each kind is enough to activate the card, but the step up from 3101 needs 2,
    // so the upgrade waits for Own(2).
    EXPECT_EQ(only().NeedFragments, 2);
    EXPECT_FALSE(cards->GetUpgradeButtonInfo(31).CanUpgrade);
    Own(2);
    EXPECT_TRUE(cards->GetUpgradeButtonInfo(31).CanUpgrade);
    EXPECT_TRUE(cards->GetCards({}, {}, true, CardType::ship).empty());
    EXPECT_EQ(cards->GetCards({}, {}, true, CardType::hero, 6000).size(), 1u);

    EXPECT_TRUE(cards->GetSkinnedItems(31).empty()); // It is a card, and nobody who wears one.
    const std::vector<SkinnableItem> skins = cards->GetSkinnedItems(6000);
    // Five cards, 31 to 35, and in front of them the entry for no skin. ASSERT ends the test here
    // if the list is too short to be indexed below.
    ASSERT_EQ(skins.size(), 6u);
    EXPECT_TRUE(skins[0].NoSkinItem() && skins[0].IsActive);
    EXPECT_EQ(skins[1].ClassId(), 31);
    EXPECT_EQ(cards->GetInfoAndUpgradeModel(6000, 0).Skins.size(), 6u);
    EXPECT_EQ(SkinsHelper::CardsClassIdsForHero(6000), (std::vector<int32_t>{31, 32, 33, 34, 35}));
    const FormFragmentsModel form = cards->GetFragmentsFormModel(31);
    ASSERT_EQ(form.FragmentedCards.size(), 5u);
    // Kinds count from 1 and the list from 0, so index 1 is kind 2. Its second piece is there
    // because Own(2) gave two.
    EXPECT_EQ(form.FragmentedCards[1].FragmentCode, SkinsHelper::GetFragmentsCode(31, 2));
    EXPECT_TRUE(form.FragmentedCards[1].Fragments[1].Avalible);
}

TEST_F(PracticeScripts, AModuleTellsWhatItWaitsFor) {
    const auto reason = [&] { return cards->GetCards(28).at(0).LockedReason.Key; };
    // Made once and asked twice: its answer follows the model at the time of DryRun, not at the
    // time of its making.
    const auto activate = New<FirstSkinActivationAction>(28);
    EXPECT_EQ(reason(), "module_locked");
    activate->DryRun();
    EXPECT_EQ(ActionBase::ErrorCode(activate->GetFirstError().get()),
              GlobalConstants::ActionsErrorsCodes::NotEnoughFragments);
    Own(1, 28);
    EXPECT_EQ(reason(), "module_complete");
    EXPECT_EQ(activate->DryRun(), "");
}

TEST_F(PracticeScripts, ScreensHearOnceThatCardsHaveChanged) {
    int32_t told = 0;
    const Callback<void(const CardsInfoChangedSignal&)> count = [&](const CardsInfoChangedSignal&) { ++told; };
    game.signals.Subscribe<CardsInfoChangedSignal>(count);
    const auto change = [&] {
        ApplyChangesSignal signal;
        signal.Changes = game.model.GetChangesForView();
        game.signals.Fire(signal);
    };
    game.model.Set("user", "stats", "level", 5);
    change();
    EXPECT_EQ(told, 0);
    // This writes five keys, yet the screens are told once, since the changes travel in one
    // signal.
    Own(3);
    change();
    EXPECT_EQ(told, 1);
}

TEST_F(PracticeScripts, ValuesLandsAndNewUnits) {
    LoggerOf<LuaFunctions> log(game.loggers);
    const auto request = New<MapObjectValueRequest>();
    request->ConfigSection = ConfigSections::items;
    request->Code = 40102;
    EXPECT_EQ((*LuaFunctions(scripts->lua, log).GetConfig(*request))["Hitpoints"].ToInt(), 1400);
    EXPECT_EQ(RearmAllAction::RearmAllCost()->Type, ResourceType::minerals);
    game.signals.Declare<UnlockerLifeTimeElapsedSignal>();
    UnlockersHelper unlockers(game.model, game.signals);
    EXPECT_TRUE(unlockers.CheckUnitUnlocked(101).Success);
    EXPECT_FALSE(unlockers.CheckUnitUnlocked(1099).Success);
    const auto land = scripts->lua.CallFunction<AsteroidSkinPrefabData>(
        "zo.getAsteroidSkinPrefab", LuaHelper::Twice(New<Dictionary>(Dictionary{{"skinId", "any"}})));
    EXPECT_EQ(land->Environment, "mars");

    // The script only answers whether units are missing or behind; AddUnitsToUpgrade then changes
    // the model, and the two must judge alike.
    const auto asks = [&] { return Json::Write(scripts->lua.CallFunction("zo.shouldAddUnitsToUpgradeSection", {})); };
    EXPECT_EQ(asks(), R"({"Result":false})");
    game.model.RemoveKey("user", "upgrades", "1100", false);
    EXPECT_EQ(asks(), R"({"Result":true})");
    EXPECT_EQ(New<AddUnitsToUpgrade>()->ExecuteImmediate(), nullptr);
    EXPECT_EQ(game.model.Get("user", "upgrades", "1100"), 1101);

    game.model.Set("user", "upgrades", "700", 704); // His followers have stayed behind.
    EXPECT_EQ(asks(), R"({"Result":true})");
    EXPECT_EQ(New<AddUnitsToUpgrade>()->ExecuteImmediate(), nullptr);
    // The follower takes over the level of 700: 704 - 700 = 4, and 1850 + 4 = 1854.
    EXPECT_EQ(game.model.Get("user", "upgrades", "1850"), 1854);
}

// While a war battle runs, scripts count the damage. Its command counts by the rules.
TEST_F(PracticeScripts, CountTheHitPointsOfABaseAsTheRulesDo) {
    Begin("veteran");
    game.model.world->Remove("buffs"); // Statues do nothing in a war.
    // The player's own base serves as the opponent's too, so the health that the script fills in
    // can be read back from the model's map.
    game.model.opponent = game.model.world;
    scripts->lua.CallFunction("zo.squadWarFillMapObjectsHealth", {});
    int32_t whole = 0;
    for (const std::string& id : game.model.GetKeys("map", "")) {
        const Dictionary& item = *game.queries.GetConfigItemByCode(game.model.Get("map", id, "code"));
        const Value& classes = item["classes"];
        // These have no share in the total. Were the script to count a wall, the sum at the end
        // would differ.
        if (BattleModifier::CanNotBeDestroyed(classes) || rules::Lists(classes, "wall") ||
            rules::Lists(classes, "bomb"))
            continue;
        const int32_t hitpoints = BattleModifier::HitpointsOf(id, item);
        EXPECT_EQ(game.model.Get("map", id, "health"), hitpoints) << item["class_id"].ToText();
        whole += hitpoints;
    }
    EXPECT_EQ(game.model.Get("user", "battle_data", "health"), whole);
}

// The event of each week has the same code.
TEST_F(PracticeScripts, WhoMissedTheEndOfTheHolidayGetsANewTreeAndKeepsItsGiftsAndOrnaments) {
    constexpr int32_t week = 7 * 86400, event = 1, runs = 2, givesGifts = 3;
    // Read afresh at each call, since a new event brings a new tree and object_id may change with
    // it.
    const auto tree = [&] { return IntKey(game.model.Get("special_event", "data", "object_id")); };
    const auto look = [&](int32_t at, int32_t end, int32_t state = runs) {
        // The script takes the time from the command, so the clock need not be moved. As the
        // event's code stays 1, it is _end that tells one week from another.
        const Ref<Dictionary> command =
            rules::Record({{"at", at}, {"_event", event}, {"_state", state}, {"_end", end}});
        scripts->lua.CallFunction("rules.processEvents", {Value(), command});
        return game.model.Get("map", tree(), "code");
    };
    ASSERT_EQ(look(10, 100), 801001);
    game.model.Set("map", tree(), "code", 801003);
    // The tree stands at 801003 and its reward only at 801001, so there are gifts not yet taken.
    game.model.Set("map", tree(), "reward", 801001);
    game.model.Set("user", "resources", "ornament", 7);
    game.model.Set("quests", "4001", "status", 2);
    EXPECT_EQ(look(99, 100), 801003);
    EXPECT_EQ(game.model.Get("quests", "4001", "status"), 2);
    // A new end means that the old event went by unseen: the finished task pays its 15 ornaments,
    // the gifts go to unclaimed, and a tree with the first code comes.
    EXPECT_EQ(look(week + 10, week + 100), 801001);
    EXPECT_EQ(game.model.Get("quests", "4001", "status"), 0) << "the event's task comes again";
    EXPECT_EQ(game.model.Get("user", "resources", "ornament"), 7 + 15) << "he had finished it";
    const auto kept = [&](std::string_view gift) { return game.model.Get("unclaimed", "rewards", gift); };
    EXPECT_EQ(std::tuple(kept("minerals:"), kept("uranium:"), kept("dark_matter:")), std::tuple(0, 500, 5));

    EXPECT_EQ(look(week + 99, week + 100, givesGifts), 801001) << "His tree stays until the event is over.";
    // The event is new but already in its last state, so the old tree goes and none takes its
    // place. The returned code is of no use here.
    look(2 * week + 99, 2 * week + 100, givesGifts);
    EXPECT_EQ(game.model.Get("special_event", "data", "object_id"), 0) << "Nobody could decorate it any more.";
    EXPECT_EQ(look(3 * week + 10, 3 * week + 100), 801001);
}

} // namespace
} // namespace orvanta
