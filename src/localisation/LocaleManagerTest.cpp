/*
 * Checks how the manager chooses a language and what publishing one sets off. Each test builds its
 * own TestLocale, stores or publishes a locale through the manager and reads the answer back. The
 * list of supported languages is static and outlives a test, so a test that changes it must put it
 * back.
 */
#include "localisation/LocaleManager.h"

#include "config/ConfigConstants.h"
#include "engine/scene/Application.h"
#include "localisation/TestLocale.h"

#include <gtest/gtest.h>

namespace orvanta {
namespace {

TEST(LocaleManager, ThePlayersChoiceComesFirst) {
    TestLocale locale;
    LocaleManager& manager = locale.manager;
    struct Case {
        const char *choice, *wanted, *current, *safe;
    } cases[] = {{"ru", "ru", "ru", "ru"}, {"pt-br", "pt-br", "pt-br", "ptbr"}, {"klingon", "pt-br", "pt-br", "ptbr"}};
    // The rows share one manager and depend on their order: "klingon" is refused, so the third row
    // still finds the "pt-br" that the second one stored.
    for (const auto& [choice, wanted, current, safe] : cases) {
        // An unknown locale changes nothing.
        manager.UpdateCurrentUserLocale(choice);
        EXPECT_EQ(manager.GetPrefsOrCurrentSystemLanguage(), wanted);
        EXPECT_EQ(manager.GetCurrentLocale(), current);
        EXPECT_EQ(manager.GetCurrentLocaleNotSafe(), safe);
    }
    // A web portal knows better.
    locale.web.ZoIdLocale = "de";
    EXPECT_EQ(manager.GetCurrentLocale(), "de");
}

TEST(LocaleManager, OnlySupportedLanguages) {
    TestLocale locale;
    locale.manager.UpdateCurrentUserLocale("de");
    // The stored choice stays "de" throughout. Only the list changes, so the last check gets "de"
    // back without a new choice.
    const auto supported = std::exchange(ConfigConstants::supported_languages, {"en", "ru"});
    EXPECT_EQ(locale.manager.GetCurrentLocale(), "en");
    ConfigConstants::supported_languages = {};
    EXPECT_EQ(locale.manager.GetCurrentLocale(), "en");
    ConfigConstants::supported_languages = supported;
    EXPECT_EQ(locale.manager.GetCurrentLocale(), "de");
}

TEST(LocaleManager, PublishingTellsEverybody) {
    // Declared before the locale and so destroyed after it: the subscriber still writes here while
    // the locale's destructor publishes English.
    std::string heard;
    // It speaks once more when it ends.
    TestLocale locale;
    locale.game.signals.Subscribe<LocaleAppliedSignal>(
        [&heard](const LocaleAppliedSignal& signal) { heard = signal.Locale; });
    locale.manager.SetCurrentLocale("ar");
    EXPECT_EQ(heard, "ar");
    EXPECT_EQ(L10N::Localization(), "AR");
    EXPECT_TRUE(locale.manager.IsRtlLocale());
    EXPECT_FALSE(locale.manager.IsHieroglyphLocale());
    EXPECT_TRUE(locale.manager.FacebookAvailable());
}

TEST(LocaleManager, TextsOfTheLoadingScreen) {
    TestLocale locale;
    locale.manager.UpdateCurrentUserLocale("ru");
    EXPECT_EQ(locale.manager.GetPreloaderMessage("done", "?"), "Готово");
    EXPECT_EQ(locale.manager.GetPreloaderMessage("nothing", "?"), "?");
}

} // namespace
} // namespace orvanta
