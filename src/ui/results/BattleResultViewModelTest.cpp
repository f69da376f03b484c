/*
 * Pins how names on a result are shortened, replaced and looked up, by calling the view model's
 * static functions directly, without a model or a form.
 */
#include "ui/results/BattleResultViewModel.h"

#include "localisation/TestLocale.h"

namespace orvanta {

TEST(BattleResultViewModelTest, ALongNameIsCutUnlessItIsThatOfAPlayerWhoDefends) {
    // The letter takes two bytes in UTF-8, so a limit that counted bytes would fail the first
    // check below.
    const auto letters = [](int32_t count) {
        std::string name;
        while (count-- > 0) name += "ж";
        return name;
    };
    EXPECT_EQ(BattleResultViewModel::ShownAttacker(letters(40), /*tutorialCompleted=*/true), letters(40));
    EXPECT_EQ(BattleResultViewModel::ShownAttacker(letters(41), /*tutorialCompleted=*/true), letters(37) + "...");
    EXPECT_NE(BattleResultViewModel::ShownAttacker("Ann", /*tutorialCompleted=*/false), "Ann");
    EXPECT_EQ(BattleResultViewModel::ShownDefender(letters(60), /*isPlayer=*/true), letters(60));
}

TEST(BattleResultViewModelTest, AnOpponentOfAMissionHasANameOrTheKeyOfOne) {
    TestLocale locale;
    // Only boss_7 has a text, which makes "Citadel" the case of a name that is no key.
    locale.Speak("en", {{"boss_7", "The Warden"}});
    EXPECT_EQ(BattleResultViewModel::ShownDefender("boss_7", /*isPlayer=*/false), "The Warden");
    EXPECT_EQ(BattleResultViewModel::ShownDefender("Citadel", /*isPlayer=*/false), "Citadel");
}

} // namespace orvanta
