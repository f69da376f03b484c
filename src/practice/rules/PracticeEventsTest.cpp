// Micro passes, the wheel, invasions and the port, by the rules that client and practice server share.
#include "battle/objects/TestMapObjects.h"
#include "features/campaign/InvasionCampaignHelper.h"
#include "features/events/ChristmasHelper.h"
#include "model/world/PassRewardData.h"
#include "sync/commands/AsteroidActions.h"
#include "sync/commands/BasicAction.h"
#include "sync/commands/BuildingActions.h"
#include "sync/commands/DonationActions.h"
#include "sync/commands/PassActions.h"
#include "sync/commands/ShopActions.h"

namespace orvanta {
namespace {

// The two numbers are the codes of the micro passes. The raid pass can't be claimed from before
// raidBegins, one day after the first second.
constexpr int32_t bounty = 1, raid = 2, raidBegins = 86400; // The week of the first second began on the Monday before.

// Claims, buys and spins through the commands of events and checks what each pays and when it is
// refused. Do sends a command and returns the reason of a refusal, so a test reads as a row of
// questions with their answers. The clock starts at the first second and is moved with SetTime,
// after which the update or start commands have to run before passes, seasons and offers follow
// it. Rewards that were not taken in time are gathered in the model under "unclaimed".
class PracticeEvents : public TestMapObjects {
protected:
    PracticeEvents() { // rich, with both passes as they stand at the first second
        Begin("outpost");
        Set("spice", 1000);
        Do<UpdateMicroPassesAction>();
    }
    // Asks by dry run first and carries the command out only if nothing speaks against it. An
    // empty text therefore means that it was done. The reply of the execution itself is not looked
    // at.
    template <class Action, class... More> std::string Do(More... more) { // what it is refused with
        const auto action = New<Action>(more...);
        const std::string refusal = action->DryRun();
        if (refusal.empty()) action->ExecuteImmediate();
        return refusal;
    }
    int32_t Has(std::string_view resource) { return game.model.Get("user", "resources", resource); }
    void Set(std::string_view resource, int32_t count) { game.model.Set("user", "resources", resource, count); }
};

TEST_F(PracticeEvents, AMicroPassGivesEachRewardOnceAndInOrder) {
    const auto claim = [&](MicroPassType line) { return Do<MicroPassClaimRewardAction>(bounty, line); };
    Set("minerals", 0);
    EXPECT_EQ(claim(MicroPassType::free), "");
    EXPECT_EQ(Has("minerals"), 2000);
    // The next stage needs bounty that he hasn't got yet.
    EXPECT_EQ(claim(MicroPassType::free), "code: micro_pass_stage_not_full");
    EXPECT_EQ(claim(MicroPassType::paid), "code: micro_pass_line_closed");

    // These are the first two stages.
    Set("bounty", 50);
    EXPECT_EQ(Do<UnlockMiroPassPaidLineForResourceAction>(bounty), "");
    // The second purchase must be refused without taking anything, which the next line shows by
    // the single 120.
    EXPECT_EQ(Do<UnlockMiroPassPaidLineForResourceAction>(bounty), "code: pass_line_is_active");
    EXPECT_EQ(Has("spice"), 1000 - 120);
    // The paid line has its own progress and starts at its first stage, though the free line is
    // further.
    EXPECT_EQ(claim(MicroPassType::paid), "");
    EXPECT_EQ(Has("spice"), 1000 - 120 + 10);
    EXPECT_EQ(claim(MicroPassType::free), "");
    EXPECT_EQ(claim(MicroPassType::free), "code: micro_pass_stage_not_full");

    EXPECT_EQ(Do<MicroPassFillItemAction>(bounty), ""); // An empty stage costs 40.
    EXPECT_EQ(Has("spice"), 1000 - 120 + 10 - 40);
    // Filling adds exactly what the third stage was missing: it runs from 50 to 90.
    EXPECT_EQ(Has("bounty"), 90);
    EXPECT_EQ(claim(MicroPassType::free), "");
}

TEST_F(PracticeEvents, TokensOpenTheGoldenLineAndThenTheDiamondLine) {
    // The level of the center is set before the season starts, since the season depends on it.
    game.model.Set("user", "upgrades", "40100", 40107);
    Do<StartSeasonAction>();
    game.model.Set("pass_tokens", "tokens", "count", 3);
    EXPECT_EQ(Do<GetPassRewardAction>(PassItemType::Diamond), "code: pass_line_not_active");
    for (const char* line : {"golden", "diamond"}) {
        // One command for both lines: the first token opens golden, the second diamond.
        EXPECT_EQ(Do<DonatePassTokenToSelf>(), "");
        EXPECT_EQ(game.model.Get("pass", "season", line), 1);
    }
    EXPECT_EQ(Do<DonatePassTokenToSelf>(), "code: pass_line_is_active");
    // The refused third try must not use up the last token.
    EXPECT_EQ(game.model.Get("pass_tokens", "tokens", "count"), 1);
    EXPECT_EQ(Do<GetPassRewardAction>(PassItemType::Diamond), "");
}

// Its last levels ask for more stars now. Who was in the middle of it keeps what he has reached.
TEST_F(PracticeEvents, ASeasonIsPlayedToItsEndAsItBegan) {
    game.model.Set("user", "upgrades", "40100", 40107);
    // Gives 44 stars and claims free levels until one is refused. Claims stay made, so a second
    // call counts just the levels that came within reach since.
    const auto levels = [&] {
        game.model.Set("pass", "season", "stars", 44);
        int32_t taken = 0;
        while (Do<GetPassRewardAction>(PassItemType::Free).empty()) ++taken;
        return taken;
    };
    Do<StartSeasonAction>();
    EXPECT_EQ(levels(), 7);
    game.model.Set("pass", "season", "long", 0); // It began with the rules of before.
    // By the older rules 44 stars reach nine levels instead of seven, so two more can be taken.
    EXPECT_EQ(levels(), 2);
    SetTime(40 * 86400);
    Do<StartSeasonAction>();
    // After 40 days a new season has begun, by the present rules and with no level claimed.
    EXPECT_EQ(levels(), 7);
}

// The windows name what the claims pay.
TEST_F(PracticeEvents, GoodsThatArePromisedGrowWithTheCenter) {
    Begin("invaded");
    const std::vector<std::string> ids = game.model.GetKeys("map");
    // Finds the object by its code. It has to be in the "invaded" save, because the result is read
    // without looking.
    const int32_t boss =
        std::stoi(*std::ranges::find(ids, 500201, [&](const auto& id) { return game.model.Get("map", id, "code"); }));
    Do<CheckAsteroidCampaign>(500201, 6, boss);
    Do<StartSeasonAction>();
    Do<UpdateMicroPassesAction>();
    // Carries out one claim and returns how much richer he is. Minerals and uranium are added up,
    // since the reward may be either.
    const auto gained = [&](const auto& claim) {
        const int32_t before = Has("minerals") + Has("uranium");
        EXPECT_EQ(claim(), "");
        return Has("minerals") + Has("uranium") - before;
    };
    game.model.Set("special_event", "data", "code", 1);
    game.model.Set("map", "900", "code", 801001);
    // Percent of the basic amount at three levels of the center: at 40110 the season's 4500 become
    // 18900 and the 2000 of the pass become 8400.
    for (const auto& [center, percent] : {std::pair{40107, 100}, {40110, 420}, {40112, 1100}}) {
        game.model.Set("user", "upgrades", "40100", center);
        // All claims are taken back, so the very same rewards can be claimed again at the next
        // level of the center.
        game.model.Set("pass", "reward", "claimed", 0);
        game.model.Set("micro_passes", "1", "claimed_free", 0);
        game.model.Set("invasion", "11", "6113", 1);
        EXPECT_EQ(gained([&] { return Do<GetPassRewardAction>(PassItemType::Free); }), 4500 * percent / 100);
        EXPECT_EQ(gained([&] { return Do<MicroPassClaimRewardAction>(bounty, MicroPassType::free); }),
                  2000 * percent / 100);
        // What the window would show is read before the claim, and the claim must then pay just
        // that.
        const auto camp = InvasionCampaignHelper::GetCheckpointRewardsForCampaign("11").at(3).reward;
        EXPECT_EQ(gained([&] { return Do<ClaimInvasionCheckpointReward>("11", "6113"); }),
                  camp.minerals + camp.uranium);
        EXPECT_EQ(camp.minerals, 3000 * percent / 100);
        game.model.Set("map", "900", "reward", 0);
        EXPECT_EQ(gained([&] { return Do<GetSpecialEventRewardAction>(801001, 900); }), 500 * percent / 100);
        // The tree's window is built from other data than the claim above and has to promise the
        // same amount.
        EXPECT_EQ(ChristmasHelper::GetSantaTreeItemsData().front()->Reward->count, 500 * percent / 100);
    }
}

// The server sends it by letter.
TEST_F(PracticeEvents, WhatWasEarnedAndNotTakenIsKeptWhenItsTimeIsOver) {
    const auto kept = [&](std::string_view thing) { return game.model.Get("unclaimed", "rewards", thing); };
    // Enough for two stages. He opens the paid line but takes only the first free reward, so the
    // second free one and both paid ones are left.
    Set("bounty", 50);
    Do<UnlockMiroPassPaidLineForResourceAction>(bounty);
    Do<MicroPassClaimRewardAction>(bounty, MicroPassType::free);
    game.model.Set("user", "upgrades", "40100", 40107);
    Do<StartSeasonAction>();
    game.model.Set("pass", "season", "golden", 1);
    // Stars for two levels of 3 each. Only the first golden reward is taken, so two free ones and
    // one golden are left.
    game.model.Set("pass", "season", "stars", 3 + 3);
    Do<GetPassRewardAction>(PassItemType::Golden);

    SetTime(40 * 86400);
    // The second round must add nothing, since the updates run again and again and must not store
    // a reward twice.
    for (int32_t time = 0; time < 2; ++time) {
        Do<UpdateMicroPassesAction>();
        Do<StartSeasonAction>();
        EXPECT_EQ(kept("minerals:"), 4500);       // the season's first level
        EXPECT_EQ(kept("uranium:"), 2000 + 4500); // the second stage, and the second level
        EXPECT_EQ(kept("spice:"), 10);            // the paid line's first stage
        EXPECT_EQ(kept("rarity:105"), 1);         // and its second
        EXPECT_EQ(kept("rarity:104"), 1);         // the second level of the golden line
    }

    game.model.Set("cards", "42", "code", 4203); // The golden line ends with this card, which he can't raise any more.
    // Everything is claimed except the last golden reward, so only that one can be left when the
    // season ends.
    for (const auto& [object, key, value] : {std::tuple{"season", "golden", 1},
                                             {"season", "stars", 150},
                                             {"reward", "claimed", 12},
                                             {"reward", "claimed_golden", 11}})
        game.model.Set("pass", object, key, value);
    SetTime(80 * 86400);
    Do<StartSeasonAction>();
    // Dark matter comes in place of the card.
    EXPECT_EQ(kept("dark_matter:"), 25);

    using Take = GlobalCommand<"take_unclaimed_reward">;
    const int32_t spice = Has("spice");
    EXPECT_EQ(Do<Take>(CommandParameters{{"thing", "spice:"}}), "");
    EXPECT_EQ(Has("spice"), spice + 10);
    // Taking it has emptied the entry, so the same reward can't be taken twice.
    EXPECT_EQ(Do<Take>(CommandParameters{{"thing", "spice:"}}), "code: bad action");
}

// It opens every week, and its stars bring experience again. The battle that has won it began in the week before.
TEST_F(PracticeEvents, AnAsteroidOpensAgainThoughItsLastBattleWasLong) {
    constexpr int32_t code = 500401, opens = 86400, campaign = 7;
    const int32_t id = First<MapObject>(code)->ObjectId();
    const auto comesAgain = [&] { return Do<ResetAsteroidBecameAvailableAction>(code, id) == ""; };
    // One battle began a minute before the asteroid opens and the other at that very second. Both
    // end at the same time, so only their beginning can make the difference.
    for (const int32_t began : {opens - 60, opens}) {
        // Set anew for each case, as the battle before has changed the state and perhaps the
        // stars.
        game.model.Set("map", IntKey(id), "state", campaign);
        game.model.Set("map", IntKey(id), "mission_code", 6131);
        game.model.Set("pve", "6131", "stars", 5);
        SetTime(opens + 60);
        Do<GlobalCommand<"PVEDefenceBattle">>(CommandParameters{
            {"asteroid_id", id}, {"mission", 6132}, {"victory", 1}, {"opponent_world_created_at", began}});
        // The victory ends the campaign either way.
        EXPECT_NE(game.model.Get("map", IntKey(id), "state"), campaign);
        EXPECT_EQ(comesAgain(), began < opens);
        // The stars are cleared only together with the opening. A battle of the new week uses the
        // opening up, and the 5 stars stay.
        EXPECT_EQ(game.model.Get("pve", "6131", "stars"), began < opens ? 0 : 5);
    }
}

// A few defeats end it, and what his squad has given does not land there.
TEST_F(PracticeEvents, AnInvasionIsFoughtWithHisOwnArmy) {
    constexpr int32_t boss = 500201, invaded = 10;
    Begin("invaded");
    const std::vector<std::string> ids = game.model.GetKeys("map");
    const int32_t id = std::stoi(
        *std::ranges::find(ids, boss, [&](const auto& object) { return game.model.Get("map", object, "code"); }));
    // The scan below names the state of a started invasion, so nothing after this makes sense if
    // the start was refused.
    ASSERT_EQ(Do<CheckAsteroidCampaign>(boss, 6, id), "");
    const auto fight = [&] {
        return New<BasicAction>(boss, id, invaded, New<Dictionary>(Dictionary{{"mission", 6111}}), "scan")->DryRun();
    };
    EXPECT_EQ(fight(), "");
    // Takes away units, energy and heroes and leaves only the four gifts of the squad. In an
    // ordinary raid a gift is an army by itself, but here it must not count.
    game.model.Set("user", "units", "count", 0);
    Set("energy", 0);
    game.model.world->Set("heroes", New<Dictionary>());
    game.model.world->Set("online", Json::Read(R"({"dntu": {"101": 4}})"));
    EXPECT_EQ(fight(), "code: you have no army");
}

// By hand, also when that is heard after the end, or by letter, also when the last battle is reckoned later
TEST_F(PracticeEvents, AWonCampPaysOnce) {
    constexpr int32_t first = 500201, second = 500202, invaded = 10, secondBegins = 43200;
    Begin("invaded");
    const auto asteroid = [&](int32_t code) {
        const std::vector<std::string> ids = game.model.GetKeys("map");
        return std::stoi(
            *std::ranges::find(ids, code, [&](const auto& id) { return game.model.Get("map", id, "code"); }));
    };
    // Marks a camp as won but not yet paid, without fighting for it.
    const auto win = [&](std::string_view camp) { game.model.Set("invasion", "11", camp, 1); };
    const auto claim = [&](std::string_view camp) { return Do<ClaimInvasionCheckpointReward>("11", camp); };
    const auto kept = [&](std::string_view thing) { return game.model.Get("unclaimed", "rewards", thing); };
    game.model.Set("pve", "6111", "stars", 5); // of the week before
    ASSERT_EQ(Do<CheckAsteroidCampaign>(first, 6, asteroid(first)), "");
    // Starting the campaign clears the stars, or the camp would count as beaten from the
    // beginning.
    EXPECT_EQ(game.model.Get("pve", "6111", "stars"), 0);
    for (const char* camp : {"6111", "6113"}) win(camp);
    const int32_t minerals = Has("minerals");
    // The first invasion is over, but its successor has not been started yet, so a won camp can
    // still be claimed by hand.
    SetTime(secondBegins);
    EXPECT_EQ(claim("6113"), "");
    EXPECT_EQ(claim("6113"), "code: event is over");
    EXPECT_EQ(Has("minerals"), minerals + 3000);

    // Starting the second one settles the first: what was won and not claimed is put aside for a
    // letter.
    ASSERT_EQ(Do<CheckAsteroidCampaign>(second, 6, asteroid(second)), "");
    EXPECT_EQ(kept("spice:"), 10);
    EXPECT_EQ(kept("cards_chest:1"), 1);
    // Camp 6113 was already paid by hand, so its minerals must not come a second time.
    EXPECT_EQ(kept("minerals:"), 0);
    // Camp 6111 has gone into the letter and can't be claimed by hand as well.
    EXPECT_EQ(claim("6111"), "code: event is over");

    win("6115");
    // The last victory arrives after the settlement, and the end is even reported twice. The 50
    // spice and 200 gold ore must be added once, and the earlier 10 must not be added again.
    for (int32_t time = 0; time < 2; ++time) Do<OnFinishAction>(first, invaded, asteroid(first), secondBegins);
    EXPECT_EQ(kept("spice:"), 10 + 50);
    EXPECT_EQ(kept("gold_ore:"), 200);
}

TEST_F(PracticeEvents, APresaleIsBoughtOnceAndGivesAStart) {
    using Buy = GlobalCommand<"deliver_presale_offer">;
    const auto buy = [&](int32_t pass) { return Do<Buy>(CommandParameters{{"microPassCode", pass}, {"offer", 1}}); };
    // Neither pass can be had at first: a presale has to be wanted before it is delivered, and
    // bounty is running already.
    EXPECT_EQ(buy(bounty), "code: bad action");
    EXPECT_EQ(buy(raid), "code: bad action");
    game.model.Set("micro_passes", "2", "presale_wanted", 1);
    EXPECT_EQ(buy(raid), "");
    EXPECT_EQ(Has("spice"), 1000 + 150);
    EXPECT_EQ(buy(raid), "code: bad action");
    // Buying early brings the spice at once but doesn't open the pass before its time.
    EXPECT_EQ(Do<MicroPassClaimRewardAction>(raid, MicroPassType::free), "code: ds_event_is_over");

    SetTime(raidBegins);
    Do<UpdateMicroPassesAction>();
    // The trophies come with the update that starts the pass, and no sooner.
    EXPECT_EQ(Has("raid_trophy"), 1 + 2);
    EXPECT_EQ(buy(raid), "code: bad action");
}

TEST_F(PracticeEvents, AWheelTurnsForNothingThenForVideosOrDeduvas) {
    const auto spin = [&](bool video) { return Do<RouletteV2SpinAction>(1, video); };
    const auto spun = [&] { return game.model.Get("roulette|1", "stats", "spins"); };
    // Sets up the prizes, without which there is nothing to spin for.
    Do<ResetRouletteV2RewardsAction>(std::nullopt);
    // One free spin and two for videos. A third video is refused.
    for (const bool video : {false, true, true}) EXPECT_EQ(spin(video), "");
    EXPECT_EQ(spin(true), "code: bad action");
    EXPECT_EQ(spun(), 3);
    Set("spice", 0);
    // The free spin is used, so this one would cost spice, and he has none.
    EXPECT_NE(spin(false), "");
    // Three prizes are gone, and these five paid spins win the rest, eight in all. The spice is
    // filled up each time, so the price can't stop a spin.
    for (int32_t left = 5; left > 0; --left) {
        Set("spice", 1000);
        EXPECT_EQ(spin(false), "");
    }
    EXPECT_EQ(spin(false), "code: bad action"); // Every prize is won.
    EXPECT_EQ(Do<ResetRouletteV2RewardsAction>(1), "");
    EXPECT_EQ(spun(), 0);
    const int32_t left = Has("spice");
    // After a renewal without any spin the wheel is still full, so asking again must cost nothing.
    EXPECT_EQ(Do<ResetRouletteV2RewardsAction>(1), "");
    EXPECT_EQ(Has("spice"), left) << "nothing was to be renewed";

    // What was paid for brings neither a free spin nor videos. Those come when they would have come anyway.
    EXPECT_EQ(spin(true), "code: bad action");
    Set("spice", 0);
    // The renewed wheel is full, yet without spice he can't turn it, as the free spin has not come
    // back.
    EXPECT_NE(spin(false), "");
    SetTime(72000 + 1000);
    // Enough time has passed, and this update brings back the free spin and the videos.
    Do<ResetRouletteV2RewardsAction>(std::nullopt);
    EXPECT_EQ(spin(false), "");
    EXPECT_EQ(spin(true), "");
}

// The question whether he wants it has stood open over midnight.
TEST_F(PracticeEvents, NobodyBuysTodaysOfferForYesterdays) {
    for (const char* resource : {"minerals", "uranium"}) Set(resource, 2000);
    Do<UpdateShopDailyOffersAction>();
    // Made once and asked again and again, like a window that stays open. It belongs to the offer
    // of the day on which it was made.
    const auto purchase = New<BuyDailyOfferAction>("offer_1");
    const auto ask = [&] { return purchase->DryRun(); };
    EXPECT_EQ(ask(), "");
    SetTime(86400);
    // The day has changed but the offers haven't been renewed, so it is still the same offer.
    EXPECT_EQ(ask(), "");
    Do<UpdateShopDailyOffersAction>();
    EXPECT_EQ(ask(), "code: shop_offer_has_changed");
    // A purchase made now belongs to the new offer and goes through.
    EXPECT_EQ(Do<BuyDailyOfferAction>("offer_1"), "");
}

// Two shops sell the same item, one by the item's code and one by the number of an offer. Both
// have to look at the one count in the inventory.
TEST_F(PracticeEvents, ThePortSellsNoItemThatThePlayerHasEnoughOf) {
    constexpr int32_t coolant = 105, offerOfCoolant = 4, limit = 5;
    // Both shops have it on sale and the resources suffice, so only the limit can be a reason to
    // refuse.
    game.model.Set("galactic_port", "items", IntKey(coolant), 1);
    game.model.Set("embassy", "items", IntKey(offerOfCoolant), 1);
    for (const char* resource : {"minerals", "dark_matter"}) Set(resource, 10000);
    const auto owned = [&] { return game.model.Get("inventory_general", IntKey(coolant), "count"); };
    game.model.Set("inventory_general", IntKey(coolant), "count", limit);
    EXPECT_EQ(Do<BuyRarityAction>(coolant), "code: limit_has_been_reached_no_format");
    EXPECT_EQ(Do<BuyEmbassyItemAction>(offerOfCoolant), "code: limit_has_been_reached_no_format");
    // Two below the limit, so each shop can sell one more: 3 + 1 + 1 = 5.
    game.model.Set("inventory_general", IntKey(coolant), "count", limit - 2);
    EXPECT_EQ(Do<BuyRarityAction>(coolant), "");
    EXPECT_EQ(Do<BuyEmbassyItemAction>(offerOfCoolant), "");
    EXPECT_EQ(owned(), limit);
}

} // namespace
} // namespace orvanta
