#pragma once

#include "core/MailRuHelper.h"
#include "core/Prefs.h"
#include "engine/base/Strings.h"
#include "features/ZoIdWebGLLibHelper.h"
#include "localisation/L10N.h"
#include "localisation/LocaleAppliedSignal.h"
#include "localisation/LocaleManager.h"
#include "model/TestGame.h"
#include "platform/PlayerPrefsManager.h"
#include "platform/Steam.h"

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
    ZoIdWebGLLibHelper web;
    LocaleManager manager{prefs, mailRu, web, game.signals};
};

} // namespace orvanta
