/*
 * Builds a game with a working LocaleManager for tests and undoes its effects afterwards. The
 * constructor registers the manager, copies the built-in texts and publishes English; a test then
 * calls Speak to change the language and its texts. Built-in texts, error codes and the service
 * locator are static, so the destructor restores or clears them, and two of these objects should
 * not live at once.
 */
#pragma once

#include "config/LocalizedText.h"
#include "config/Names.h"
#include "engine/base/Container.h"
#include "engine/base/text/Strings.h"
#include "localisation/L10N.h"
#include "localisation/LocaleAppliedSignal.h"
#include "localisation/LocaleManager.h"
#include "model/rules/TestGame.h"
#include "platform/account/MailRuHelper.h"
#include "platform/account/ZoIdWebGLLib.h"
#include "platform/account/ZoIdWebGLLibHelper.h"
#include "platform/prefs/PlayerPrefsManager.h"
#include "platform/prefs/Prefs.h"
#include "platform/social/Steam.h"

namespace orvanta {

// A game on a production server that speaks; English until told otherwise. While it lives, the service locator has it.
class TestLocale {
public:
    explicit TestLocale(std::string_view configs = "{}") : game(configs) {
        game.signals.Declare<LocaleAppliedSignal>();
        StaticDependenciesHolder::LocaleManager = manager;
        // The copies must be taken before the first Speak, since publishing a locale renews these
        // texts.
        ForEachBuiltInText([this](LocalizedText& text) { _textsBefore.push_back(text); });
        Speak("en", {});
    }
    // The next test of this process finds the language as it was.
    ~TestLocale() {
        Speak("en", {});
        // Walks the tables in the same order as the constructor did, so each text gets its own
        // copy back.
        ForEachBuiltInText([this, i = size_t()](LocalizedText& text) mutable { text = _textsBefore[i++]; });
        GlobalConstants::ActionsErrorsCodes::LocalizationCodes = std::move(_errorsBefore);
        StaticDependenciesHolder::LocaleManager.Clear();
    }

    // Replaces the whole table, so texts of an earlier call are gone. A text is filed under its
    // key and then under the upper-case locale, such as "RU". Publishing comes last, to work on
    // the new table.
    void Speak(const std::string& locale, std::initializer_list<std::pair<std::string_view, std::string_view>> texts) {
        const auto table = New<Dictionary>();
        for (const auto& [key, text] : texts) {
            const auto languages = New<Dictionary>();
            languages->Set(Strings::Upper(locale), text);
            table->Set(key, languages);
        }
        game.config.__DangerouslyResetLocale(table);
        manager.SetCurrentLocale(locale);
    }

    // Later members are built from earlier ones, so their order matters.
    TestGame game;
    Steam steam;
    MailRuHelper mailRu{game.cipher};
    LoggerOf<PlayerPrefsManager> log{game.sync.Loggers};
    PlayerPrefsManager prefs{log, std::make_unique<Prefs>(game.cipher, mailRu, steam)};
    Container container;
    Lazy<ZoIdWebGLLib> library{container};
    ZoIdWebGLLibHelper web{library};
    LocaleManager manager{prefs, mailRu, web, game.signals};

private:
    template <class Do> static void ForEachBuiltInText(Do&& act) {
        for (const TextTable& table : LocalizedTables())
            for (LocalizedText* text : table.Texts) act(*text);
    }

    std::vector<LocalizedText> _textsBefore;
    // Copied while the members are initialised, which is before the constructor's body publishes
    // anything.
    OrderedMap<std::string, std::string> _errorsBefore = GlobalConstants::ActionsErrorsCodes::LocalizationCodes;
};

} // namespace orvanta
