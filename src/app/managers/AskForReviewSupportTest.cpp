/*
 * Checks when the player is asked for a review, and how the answers kept in the preferences change
 * that. The fixture joins a test game, a clock moved by hand and a container to the tested
 * support. Start prepares a player who has just won a battle, and Asks then runs the decision to
 * its result. The tests change one condition at a time, so a changed result points to that
 * condition.
 */
#include "app/managers/AskForReviewSupport.h"

#include "core/settings/BuildSettingsAsset.h"
#include "core/settings/StartSettings.h"
#include "model/rules/TestGame.h"

#include <gtest/gtest.h>

namespace orvanta {
namespace {

// Both are seconds, and now still fits into 32 bits, as do the sums and differences made of it
// here.
constexpr int32_t day = 86400, now = 1'700'000'000;

class AskForReviewSupportTest : public testing::Test {
protected:
    // The support has been built from a still empty container by the time this body runs, so the
    // bindings below must be made before its first call. The settings come before the cipher is
    // initialised, and the cipher before a test stores an encrypted preference.
    AskForReviewSupportTest() {
        StartSettings::Set("protocol_key", std::string(64, '7'));
        StartSettings::Set("protocol_iv", std::string(32, '1'));
        game.cipher.Init().Result();
        clock.SetUtc(DateTime::FromUnixSeconds(now));
        // Nobody touches the screen.
        clock.RunFrame(6);
        game.state.AppState = AppState::Builder;
        game.state.SetIsSyncInProgress(false);
        build.versionNumber = 20100;
        container.Bind<AppGlobalState>().Instance(game.state);
        container.Bind<BuildSettingsAsset>().Instance(build);
        container.Bind<LibProcessor>().Instance(game.processor);
        container.Bind<PlayerPrefsManager>().Instance(game.prefs);
    }
    // For example, Start(5, 500) stores the installation time 1700000000 - 5 * 86400 = 1699568000
    // as text and loads a world with a fame of 500. It also sets both session flags again, because
    // an earlier call of Asks may have cleared them.
    void Start(int32_t daysAgo, int32_t fame) {
        game.prefs.SetString("installed_for_rate", std::to_string(now - daysAgo * day));
        game.LoadWorld(R"({"user": {"stats": {"fame": )" + std::to_string(fame) + "}}}");
        support.ShowRateMeThisSession = true;
        support.SetJustFromBattleAndWonFlag();
    }
    bool Asks() { return support.NeedShowRateMeDialog({}).Result(); }

    ManualTime clock;
    TestGame game{"{}"};
    BuildSettingsAsset build;
    Container container;
    AskForReviewSupport support{container};
};

TEST_F(AskForReviewSupportTest, ChoosesACalmMomentAfterAWonBattle) {
    // The two refusals must not use up the won battle: the third call is expected to ask without
    // another Start.
    Start(5, 500);
    game.state.AppState = AppState::Visit;
    EXPECT_FALSE(Asks());
    game.state.AppState = AppState::Builder;
    game.state.SetIsSyncInProgress(true);
    EXPECT_FALSE(Asks());
    game.state.SetIsSyncInProgress(false);
    EXPECT_TRUE(Asks());
    // One battle brings one question.
    EXPECT_FALSE(Asks());

    // The limits are tested from both sides: 500 fame after five days is enough, while 499 fame or
    // four days is not.
    Start(5, 499);
    EXPECT_FALSE(Asks());
    Start(4, 500);
    EXPECT_FALSE(Asks());
    // The installation won't be old enough in this run.
    EXPECT_FALSE(support.ShowRateMeThisSession);
}

TEST_F(AskForReviewSupportTest, RemembersTheAnswers) {
    // The clock stands six seconds after now, so "a day ago" is 86406 seconds, which is too soon,
    // and "two days ago" is 172806. After three questions seven days are too few, after seven
    // questions two weeks are enough. Builds 20099 and 20100 count as one main version, 10299 as
    // the one before. That last case must stay last, since the check after the loop expects the
    // key to be gone.
    struct {
        std::string_view what;
        AskForReviewData data;
        bool asks;
    } const cases[] = {
        {"asked once, a day ago", {false, 1, now - day, false, 20100}, false},
        {"asked once, two days ago", {false, 1, now - 2 * day, false, 20100}, true},
        {"asked three times, seven days ago", {false, 3, now - 7 * day, false, 20100}, false},
        {"asked seven times, two weeks ago", {false, 7, now - 14 * day, false, 20100}, true},
        {"never again", {false, 1, now - 99 * day, true, 20100}, false},
        {"has reviewed", {true, 1, now - 99 * day, false, 20100}, false},
        {"has reviewed an older build of this main version", {true, 1, now - 99 * day, false, 20099}, false},
        {"has reviewed the main version before", {true, 1, now, false, 10299}, true},
    };
    for (const auto& [what, data, asks] : cases) {
        // Each case needs a new won battle, as a question that was asked uses it up.
        Start(99, 500);
        game.prefs.SetStringEncrypted("ask_for_review_data", Json::WriteRecord(data), {});
        EXPECT_EQ(Asks(), asks) << what;
    }
    // The new main version begins anew.
    EXPECT_FALSE(game.prefs.HasKey("ask_for_review_data"));

    // The record is gone at this point, so the two answers count from zero to 2, and the second
    // one sets NeverChosen.
    support.SetAskForReviewDataPrefsAfterDialogFinished(false, false).Forget();
    support.SetAskForReviewDataPrefsAfterDialogFinished(false, true).Forget();
    const AskForReviewData data = support.ReadAskForReviewPrefs({}).Result().value();
    EXPECT_EQ(data.AskCount, 2);
    EXPECT_TRUE(data.NeverChosen);
    // The six seconds are those that the constructor lets pass with RunFrame(6).
    EXPECT_EQ(data.LastAskDate, now + 6);
    // Text that can't be parsed gives an empty result, not an exception.
    game.prefs.SetStringEncrypted("ask_for_review_data", "{broken", {});
    EXPECT_FALSE(support.ReadAskForReviewPrefs({}).Result());
}

} // namespace
} // namespace orvanta
