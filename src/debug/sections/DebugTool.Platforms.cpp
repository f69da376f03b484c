/*
 * Fills the debug menus for accounts, game services, platforms, Steam, speech, remote
 * configuration and the rubin offers. The menu functions register handlers, and the work happens
 * at the press, partly in coroutines nobody waits for. Some menus depend on the state at building
 * time: Steam buttons appear only on Steam, and the rubin buttons follow the loaded configuration.
 * A few choices outlast the press, in PlatformHelper::debugPlatform, DebugRubin and the order of
 * _fakeUids.
 */
#include "debug/console/DebugTool.h"
#include "app/managers/MessagesManager.h"
#include "config/ConfigLoader.h"
#include "config/FirebaseWrapper.h"
#include "core/collections/DictionaryUtils.h"
#include "core/log/zoLog.h"
#include "core/services/StaticDependenciesHolder.h"
#include "core/settings/PlatformHelper.h"
#include "debug/console/DebugMenu.h"
#include "debug/console/TestEnvironment.h"
#include "engine/base/Container.h"
#include "engine/base/DateTime.h"
#include "engine/base/Random.h"
#include "engine/base/text/Format.h"
#include "engine/world/AudioClip.h"
#include "engine/world/AudioSource.h"
#include "features/quests/TasksHelper.h"
#include "localisation/L10N.h"
#include "model/world/LibModel.h"
#include "platform/device/TTSManager.h"
#include "platform/links/GameDeepLinkProcessorHelpers.h"
#include "platform/social/Social.h"
#include "platform/social/SocialStatusEndpoint.h"
#include "tools/profile/AccountSelectTool.h"

namespace orvanta {

// ---- Accounts

static std::vector<Ref<UserData>> FakeAccounts() {
    // Makes three invented accounts for the selection form. Fame and level are drawn anew on each
    // call, so they change from one opening to the next, while the ids stay the same.
    std::vector<Ref<UserData>> accounts;
    for (int32_t index = 0; index < 3; ++index) {
        auto account = New<UserData>();
        // One string fills the name and all three ids, so the first account is "fake-user-0"
        // throughout.
        account->uid = account->name = account->gc_id = account->fb_id = Format("fake-user-{0}", index);
        account->fame = Random::Range(100, 1000);
        account->level = Random::Range(1, 100);
        accounts.push_back(account);
    }
    return accounts;
}

void DebugTool::AddSocialMenu() {
    AddButton(DebugMenu::SocialMenu, "Show Form Account Select", [this] {
        // The former child tool is removed before the new one is added.
        RemoveChildTool(/*stopAllJobs=*/false);
        AddChildTool(Holder::AccountSelectToolFactory->Create(static_cast<MapView*>(nullptr), FakeAccounts())).Forget();
    });
    AddButton(DebugMenu::SocialMenu, "Fake deep uid (hardcoded for stage!)", [this] {
        // Without this test, front() and begin() + 1 would be undefined on an empty list.
        if (_fakeUids.empty()) return;
        _services.Get<GameDeepLinkProcessorHelpers>().SetNewPreferredIdDeferred(_fakeUids.front());
        // The id just used moves to the back, so repeated presses walk through the list and start
        // again: A, B, C becomes B, C, A.
        std::ranges::rotate(_fakeUids, _fakeUids.begin() + 1);
    });
    constexpr std::string_view games = DebugMenu::GpgsMenu;
    AddButton(games, "Increment PVP wins", [this] { GPGSIncrementPVPWins(); });
    AddButton(games, "Increment Defense wins", [this] { GPGSIncrementDefenseWins(); });
    AddButton(games, "Increment Mineral steal", [this] { GPGSIncrementMineralSteal(); });
    AddButton(games, "Increment Uranium steal", [this] { GPGSIncrementUraniumSteal(); });
    AddButton(games, "Increment Units donated", [this] { GPGSIncrementUnitsDonated(); });
    AddButton(games, "Increment Destroyed CC", [this] { GPGSIncrementDestroyedCC(); });
    AddButton(games, "Increment Ore", [this] { GPGSIncrementOre(); });
}

// ---- Platforms

void DebugTool::AddPlatformsMenu() {
    // The boxes come from the members of the enum, so a new platform gets its box without a change
    // here. The tick is worked out while the menu is being built.
    for (const Platforms platform : MembersOf<Platforms>()) {
        AddCheckBox(DebugMenu::PlatformsMenu, std::string(NameOf(platform)), platform == PlatformHelper::debugPlatform,
                    [this, platform] {
                        // The platform is stored before the restart, so that the items are set up
                        // again for the new choice.
                        PlatformHelper::debugPlatform = platform;
                        RestartAndReinitPlatformItems();
                    });
    }
}

void DebugTool::AddSteamMenu() {
    if (!PlatformHelper::IsSteam()) return;
    AddButton(DebugMenu::SteamMenu, "Clear all STEAM achievements", [] {
        std::vector<std::string> ids;
        // Ids are gathered at the press from quests of these two types, and handed to the adapter
        // as text.
        for (const Ref<QuestDetails>& quest : Holder::TasksHelper->AllQuests()) {
            if (quest->Type == QuestType::earn_deduva || quest->Type == QuestType::achievement)
                ids.push_back(std::to_string(quest->Id));
        }
        Holder::Social->GetAdapter().ClearSteamAchievements(ids);
    });
    AddButton(DebugMenu::SteamMenu, "Clear all STEAM data",
              [] { Holder::Social->GetAdapter().ClearSteamStats(/*includingAchievements=*/true); });
}

// ---- Speech

static std::string SpokenText() {
    // The time makes the text differ from second to second, so a later press asks for new words
    // and not for the same sentence again.
    return TestEnvironment::Get().SpokenText + " Recorded at " + DateTime::LocalNow().ToText("yyyy-MM-dd HH:mm:ss zzz");
}

static Task<> PlayClipManually(Ref<DebugTool> tool) {
    // Does in separate steps what LoadClipAndPlay does in one call: make the request, wait for the
    // clip, then play it on a source found in the scene.
    const Ref<TTSManager::ClipRequest> request =
        Holder::TTSManager->CreateClipRequest(SpokenText(), "test_input", std::string(TTSManager::Narrator));
    const Handle<AudioClip> clip = co_await TTSManager::LoadAudioClip(request, tool->ToolCancellationToken());
    // The source is looked up after the wait, so it is one that is active when the clip is ready.
    // If either the clip or the source is missing, nothing is played and nothing is reported.
    AudioSource* source = SceneObject::FindComponent<AudioSource>(Search::ActiveOnly);
    if (clip && source) source->PlayOnce(*clip);
}

void DebugTool::AddTtsMenu() {
    constexpr std::string_view starting = "Starting to load tts clip from debug console";
    AddButton(DebugMenu::TtsMenu, "Play tts text", [this, starting] {
        zoLog::Info(this, starting);
        Holder::TTSManager->LoadClipAndPlay(SpokenText(), "test_input", std::string(TTSManager::Narrator)).Forget();
    });
    AddButton(DebugMenu::TtsMenu, "Play tts clip manualy", [this, starting] {
        zoLog::Info(this, starting);
        PlayClipManually(this).Forget();
    });
}

// ---- Remote configuration

void DebugTool::AddFirebaseMenu() {
    constexpr std::string_view menu = DebugMenu::FirebaseMenu;
    // The handlers below keep references to the wrapper and to the RemoteConfig inside LibModel,
    // so both objects must outlive the menu's buttons.
    FirebaseWrapper& service = _services.Get<FirebaseWrapper>();
    FirebaseWrapper::UserConfig& ours = Holder::LibModel->RemoteConfig;
    // Writes each pair to the log and also shows it as a message. The handlers hold copies of this
    // lambda, as the local one ends with the function.
    const auto show = [this](const FirebaseWrapper::UserConfig& values) {
        for (const auto& [key, value] : values) {
            const std::string line = Format("{0} = {1}", key, value);
            zoLog::Info(this, line);
            ShowMessage(line);
        }
    };
    AddButton(menu, "Check firebase available", [this] {
        ShowMessage(FirebaseWrapper::IsPlatformSupported() ? "Firebase is available" : "Firebase is NOT available");
    });
    AddButton(menu, "Force fetch remote config",
              [&service, &ours] { service.RemoteConfigFetchDataAsync(/*forceFetch=*/true, ours); });
    AddButton(menu, "Show merged remote config values",
              [&service, &ours, show] { show(service.MergedRemoteConfig(ours)); });
    AddButton(menu, "Show only server remote config", [this, &ours, show] {
        // An empty configuration gets a message of its own, since show would loop over nothing and
        // the press would seem dead.
        if (ours.begin() == ours.end())
            ShowMessage("No server config");
        else
            show(ours);
    });
    AddButton(menu, "Send stat from merged remote config",
              [&service, &ours] { service.__debug_SendStatsForConfig(ours); });
}

void DebugTool::AddRubinMenu() {
    // Without a "rubin" dictionary the menu gets no buttons, and entries that are not dictionaries
    // are passed over.
    const Dictionary* offers = Holder::ConfigLoader->Value({"rubin"}).AsDictionary();
    if (!offers) return;
    for (const auto& [key, value] : *offers) {
        const Dictionary* offer = value.AsDictionary();
        if (!offer) continue;
        // The code serves as both the label key and the stored choice: 7 looks up "rubin_name_7"
        // and puts 7 into DebugRubin. An entry without a code counts as 0.
        const int32_t code = DictionaryUtils::GetIntOrDefault(offer, "code", 0);
        AddButton(DebugMenu::RubinMenu, L10N::GetLocalizedOrInputValueWithParams(Format("rubin_name_{0}", code), {}),
                  [this, code] {
                      DebugRubin = code;
                      CloseForm();
                  });
    }
}

} // namespace orvanta
