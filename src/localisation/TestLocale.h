#pragma once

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
        Speak("en", {});
    }
    ~TestLocale() {
        Speak("en", {});
        StaticDependenciesHolder::LocaleManager.Clear();
    }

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

    TestGame game;
    Steam steam;
    MailRuHelper mailRu{game.cipher};
    LoggerOf<PlayerPrefsManager> log{game.sync.Loggers};
    PlayerPrefsManager prefs{log, std::make_unique<Prefs>(game.cipher, mailRu, steam)};
    Container container;
    Lazy<ZoIdWebGLLib> library{container};
    ZoIdWebGLLibHelper web{library};
    LocaleManager manager{prefs, mailRu, web, game.signals};
};

} // namespace orvanta
