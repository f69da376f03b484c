// What ends while nobody plays, by the rules that client and practice server share.
#include "battle/objects/TestMapObjects.h"
#include "sync/commands/AsteroidActions.h"
#include "sync/commands/BuildingActions.h"

namespace orvanta {
namespace {

constexpr int32_t hour = 3600, day = 24 * hour;

// Starts from the settled base, sets when something ends, and lets the player return long after.
// The tests check that results are dated by the end itself and not by the return.
class PracticeAbsence : public TestMapObjects {
protected:
    PracticeAbsence() { Begin("settled"); }
    // Finds an object by a range of codes: First(30101, 12) takes any from 30101 to 30112.
    std::string First(int32_t code, int32_t levels) {
        for (const std::string& id : game.model.GetKeys("map")) {
            const int32_t level = game.model.Get("map", id, "code") - code;
            if (level >= 0 && level < levels) return id;
        }
        throw Error("the base lacks " + std::to_string(code));
    }
    void Set(const std::string& id, std::string_view key, int32_t value) { game.model.Set("map", id, key, value); }
    // He comes back ten days later.
    void Finish(const std::string& id, int32_t port = 0) {
        // The clock moves first. Code and state are then read from the model, so a test must have
        // set them before it calls this.
        SetTime(firstSecond + 10 * day);
        const auto finish = New<OnFinishAction>(game.model.Get("map", id, "code"), game.model.Get("map", id, "state"),
                                                std::stoi(id), firstSecond + 10 * day);
        finish->AddParameter("spaceport_id", port);
        EXPECT_FALSE(finish->ExecuteImmediate());
    }
};

TEST_F(PracticeAbsence, AnExtractorYieldsFromTheMomentInWhichItWasReady) {
    const std::string extractor = First(30101, 12);
    // Whatever level was found, it is set to the first, and its work ends after one hour.
    Set(extractor, "code", 30101);
    Set(extractor, "state", 1);
    Set(extractor, "at", firstSecond + hour);
    Finish(extractor);
    EXPECT_EQ(game.model.Get("map", extractor, "collected_at"), firstSecond + hour);
}

TEST_F(PracticeAbsence, WhatAnAsteroidHasMinedBeforeThePiratesIsInThePort) {
    const std::string asteroid = First(500002, 1), port = First(31301, 10);
    Set(asteroid, "collected_at", firstSecond);
    Set(asteroid, "at", firstSecond + 2 * hour);
    // Asked before Finish moves the clock, the label must already name the end of the mining.
    const auto label = New<GetAsteroidGUIParamsAction>(500002, 8, std::stoi(asteroid));
    EXPECT_EQ(label->DryRun(), "");
    EXPECT_EQ((*label->Parameters)["hint"].ToText(), "space_mined_until");
    EXPECT_EQ((*label->Parameters)["hint.param_1"].ToInt(), firstSecond + 2 * hour);
    Finish(asteroid, std::stoi(port));
    EXPECT_EQ(game.model.Get("map", asteroid, "state"), 9);
    // Two hours at 2400 each make 4800, though he was away for ten days.
    EXPECT_EQ(game.model.Get("map", port, "current_res"), 2 * 2400);
}

TEST_F(PracticeAbsence, TheHiveIsReadyAfterTwoDaysWhoeverIsThere) {
    const auto campaign = [&](std::string_view key) { return game.model.Get("zerg", "campaign_state", key); };
    game.model.Set("zerg", "campaign_state", "state", 5);
    game.model.Set("zerg", "campaign_state", "since", firstSecond);
    SetTime(firstSecond + 10 * day);
    New<UpdateZergCampaignStateAction>()->ExecuteImmediate();
    EXPECT_EQ(campaign("state"), 10);
    // Counted from the old date: ready on day two, not on day ten when the update runs.
    EXPECT_EQ(campaign("since"), firstSecond + 2 * day);
}

} // namespace
} // namespace orvanta
