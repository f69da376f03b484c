/*
 * Builds a working game out of real parts and registers them in the static service locator for as
 * long as it lives. Tests load a configuration and a world as JSON, run commands through the
 * processor, and read the outcome from World() or from the requests collected in sent. The locator
 * is shared by the whole process, so only one TestGame should live at a time: a second would
 * replace the entries of the first, and either destructor clears them for both.
 */
#pragma once

#include "app/root/AppGlobalState.h"
#include "config/ConfigLoader.h"
#include "config/ConfigQueryHelpers.h"
#include "config/Feature.h"
#include "core/io/EncryptedFile.h"
#include "core/io/ProtocolCipher.h"
#include "core/io/ProtocolCryptAsyncHelper.h"
#include "core/services/StaticDependenciesHolder.h"
#include "engine/base/Container.h"
#include "engine/base/text/Json.h"
#include "model/modifiers/LibModifiers.h"
#include "model/rules/GZipHelper.h"
#include "model/rules/LibProcessor.h"
#include "model/world/LibModel.h"
#include "platform/account/MailRuHelper.h"
#include "platform/links/GameDeepLinkProcessorHelpers.h"
#include "platform/links/LaunchOptions.h"
#include "platform/prefs/PlayerPrefsManager.h"
#include "platform/prefs/Prefs.h"
#include "platform/pushes/PushManager.h"
#include "platform/social/Steam.h"
#include "sync/queue/ActionBase.h"
#include "sync/queue/TestSyncQueue.h"

namespace orvanta {

// The world model, the rules and a configuration, as tests need them. While it lives, the service locator has them.
class TestGame {
public:
    explicit TestGame(std::string_view configs) {
        LoadConfigs(configs);
        Holder::ConfigLoader = config;
        Holder::ConfigQueryHelpers = queries;
        Holder::LibModel = model;
        Holder::LibModifiers = modifiers;
        Holder::LibProcessor = processor;
        options.ForcedServerUrl = "https://game.example";
        // Reset here and in the destructor, so the flag isn't carried over from one test game to
        // the next.
        Feature::ResetIsItStageFlag();
        Holder::LaunchOptions = options;
        Holder::StoredPrefsManager = prefs;
        Holder::AppGlobalState = state;
        Holder::Signals = signals;
        // Keeps the requests for the test to look at and sends nothing. It captures this, so the
        // object must stay where it was built.
        processor.SendRequest = [this](Ref<SystemRequest> request, ActionType) { sent.push_back(request); };
    }
    ~TestGame() {
        // This body runs before the members are destroyed, so the locator lets go of them while
        // they still exist.
        Holder::ConfigLoader.Clear();
        Holder::ConfigQueryHelpers.Clear();
        Holder::LibModel.Clear();
        Holder::LibModifiers.Clear();
        Holder::LibProcessor.Clear();
        Feature::ResetIsItStageFlag();
        Holder::LaunchOptions.Clear();
        Holder::StoredPrefsManager.Clear();
        Holder::AppGlobalState.Clear();
        Holder::Signals.Clear();
    }

    void LoadConfigs(std::string_view configs) { // the sections, without "configs" about them
        // Given "{}", the loader gets {"configs":{}}.
        config.__DangerouslyResetConfigFromJson("{\"configs\":" + std::string(configs) + "}");
        config.RemapClasses();
    }
    // Both fields are set from the one tree that was read, replacing whatever world was there.
    void LoadWorld(std::string_view json) { model.world = model.our_world = Json::Read(json).AsDictionary(); }
    std::string World() const { return Json::Write(model.world); }

    // The order of the members matters: they are built from top to bottom, and many take earlier
    // ones by reference. The cipher comes before the crypt helper, the files and the launcher, the
    // loggers before the log of the preferences, and the configuration before its queries.
    Container container;
    ProtocolCipher cipher;
    ProtocolCryptAsyncHelper crypt{cipher};
    EncryptedFile files{cipher};
    GZipHelper gzip;
    MailRuHelper launcher{cipher};
    Steam steam;
    LoggerFactory loggers;
    LoggerOf<PlayerPrefsManager> prefsLog{loggers};
    PlayerPrefsManager prefs{prefsLog, std::make_unique<Prefs>(cipher, launcher, steam)};
    Lazy<LocaleManager> locales{container};
    ConfigLoader config{gzip, crypt, files, locales};
    ConfigQueryHelpers queries{config};
    AppGlobalState state;
    LaunchOptions options;
    testsync::TestSyncQueue sync;
    // The bus of the sync queue itself, so the game and the queue hear each other's signals.
    SignalBus& signals = sync.Signals;
    LibModel model;
    LibModifiers modifiers;
    Lazy<PushManager> pushes{container};
    Lazy<GameDeepLinkProcessorHelpers> links{container};
    LibProcessor processor{pushes, links};
    std::vector<Ref<SystemRequest>> sent;
};

} // namespace orvanta
