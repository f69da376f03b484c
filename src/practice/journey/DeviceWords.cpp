/*
 * Gives journey scripts a hold on what surrounds the game: reminders, ads, the phone's game
 * service, the web page, shared links, keys and the practice server. Words that take time start a
 * task and return at once; the result lands in a string of this namespace, and a second word reads
 * it, so a script has to look again in later steps. ask_server pairs with server_says in this way,
 * and both share words with shared_link. Many words take their service from factorySlotContainer
 * and need it to exist; enter_portal tests for it and tells the script whether it was there.
 */
#include "app/managers/AskForReviewSupport.h"
#include "app/root/AppGlobalState.h"
#include "core/services/StaticDependenciesHolder.h"
#include "core/values/CryptoUtils.h"
#include "engine/base/Container.h"
#include "engine/base/text/Json.h"
#include "engine/outside/LocalServices.h"
#include "engine/outside/ScriptHost.h"
#include "engine/scene/Application.h"
#include "engine/ui/input/InputFeed.h"
#include "model/world/LibModel.h"
#include "platform/links/GameShorter.h"
#include "platform/links/Shorter.h"
#include "platform/pushes/PushDelegates.h"
#include "platform/pushes/ServersideLocalPushes.h"
#include "platform/support/SupportManager.h"
#include "practice/journey/JourneyDoor.h"
#include "practice/journey/JourneyWords.h"
#include "sync/records/SquadInfo.h"

namespace orvanta {
namespace {

std::string serverSays; // the last answer
std::string sharedLink;

// The path is taken by value because the task goes on after the calling word has returned.
Task<> AskServer(std::string path) {
    // An old answer must not pass for the new one. While this stays empty, the answer is still on
    // its way, has failed or is empty itself.
    serverSays.clear();
    WebRequest request = JourneyDoor::Request("GET", path);
    co_await request.SendOrThrow();
    serverSays = request.Text();
}

// Seconds until the first reminder with these words; -1: there is none.
int32_t ReminderIn(std::string words) {
    const auto& centre = factorySlotContainer->Get<LocalNotificationCentre>();
    const DateTime now = DateTime::LocalNow();
    for (const auto& [id, reminder] : centre.Scheduled()) {
        // A reminder without a text is treated as "", which matches only when the words searched
        // for are empty, too.
        if (reminder.Content.Text.value_or("").find(words) == std::string::npos) continue;
        // Adding a half before the cut rounds a coming time to the nearest second: 59.7 gives 60,
        // and 59.4 gives 59. The loop stops at the first match in the order of Scheduled(),
        // without comparing times.
        return static_cast<int32_t>((reminder.Content.FireTime - now).TotalSeconds() + 0.5);
    }
    return -1;
}

// As the member of a squad shares it
Task<> ShareInvitation(std::string member, std::string memberUid, int32_t squad) {
    const std::string id = std::to_string(squad);
    const auto shared = New<Dictionary>();
    shared->Set("pid", "join_squad");
    shared->Set("af_squad", "squad");
    // The digest covers the squad's id with the member's uid right behind it: squad 12 and uid
    // "u7" give the MD5 of "12u7", which follows the member's name and a colon.
    shared->Set("af_squad_invite", member + ":" + CryptoUtils::GetMd5HexDigestFromString(id + memberUid));
    shared->Set("squad_id", squad);
    const auto info = New<Dictionary>();
    info->Set("af", shared);
    const auto link = New<Shorter>("ov", memberUid, "", "android", "", Json::Write(info));
    co_await link->CreateLink();
    // The address is read only after the link has been made. Until then shared_link goes on giving
    // the previous one.
    sharedLink = link->CurrentUrl();
}

Task<> ShareReplay(std::string ident) {
    GameShorterParams params("share_replay");
    params.ReplayIdent = ident;
    params.DontAddAfNameParam = true;
    const Ref<GameShorter> link = StaticDependenciesHolder::GameShorterFactory.Create(params);
    co_await link->Request();
    sharedLink = link->CurrentUrl();
}

// As builds do whose device shows no reminders. "" takes back what was handed over.
void RemindByServer(std::string text) {
    // The platform lives for this call alone, while the pushes behind it come from the container.
    // That is how a later call with "" reaches what an earlier one has scheduled.
    SteamNotificationsPlatform platform(
        std::make_shared<SteamPushManager>(factorySlotContainer->Get<ServersideLocalPushes>()));
    if (text.empty()) return platform.CancelAllScheduledNotifications();
    const Ref<IGameNotification> reminder = platform.CreateNotification();
    reminder->Body = text;
    reminder->DeliveryTime = DateTime::LocalNow() + TimeSpan::FromSeconds(60);
    platform.ScheduleAllNotifications({reminder});
}

// Each call adds one line, the function's name with its text directly behind it, such as
// SetStatus{"a":1}. Nothing here empties it, so a script sees all calls since the start.
std::string askedOfPage;

// The page around the game knows this account, agrees to everything and remembers what it was asked.
void EnterPortal(std::string account, std::string portal) {
    auto& page = factorySlotContainer->Get<LocalHostPage>();
    // Account and portal are captured by copy, as the page is asked long after this function has
    // returned. They enter the JSON just as they are, so neither may contain a quote or a
    // backslash.
    page.On("GetInfo", [=](std::string_view) {
        return R"({"zoId": {"locale": "ru", "gameToken": ")" + account + R"("}, "social": {"social": ")" + portal +
               R"("}})";
    });
    for (const std::string function :
         {"AdsIsInterstitialReady", "AdsShowInterstitial", "AdsIsVideoReady", "AdsShowVideo", "SendZoEvent",
          "SetStatus", "OpenModal", "PushRegister", "StatInitialize"}) {
        // One answer serves all of these functions; a caller picks from it the fields it knows.
        page.On(function, [function](std::string_view text) {
            askedOfPage.append(function).append(text).append("\n");
            return R"({"success": true, "token": "pushes of this page"})";
        });
    }
}

const JourneyWords words([](ScriptHost& script) {
    script.SetFunction("reminder_in", &ReminderIn);
    script.SetFunction("remind_by_server", &RemindByServer);
    // With false the program only starts.
    script.SetFunction("enter_portal", [](std::string account, std::string portal) {
        if (factorySlotContainer) EnterPortal(account, portal);
        return factorySlotContainer != nullptr;
    });
    script.SetFunction("page_tells", [](std::string notification, std::string text) {
        factorySlotContainer->Get<LocalHostPage>().Raise(notification, text);
    });
    script.SetFunction("asked_of_page", [] { return askedOfPage; });
    script.SetFunction("reminders", [] {
        return static_cast<int32_t>(factorySlotContainer->Get<LocalNotificationCentre>().Scheduled().size());
    });
    script.SetFunction("end_video",
                       [](bool rewarded) { factorySlotContainer->Get<LocalAdMediation>().EndVideo(rewarded); });
    // This happens at the phone's game service.
    script.SetFunction("let_in_player", [](std::string id, std::string name) {
        factorySlotContainer->Get<LocalGameServices>().Answer({GameSignInStatus::Success, ""}, id, name);
    });
    // The game does the same after a victory.
    script.SetFunction("ask_for_review", [] {
        factorySlotContainer->Get<AskForReviewSupport>().ShowRateMeDialogIfNeed(/*force=*/true).Forget();
    });
    script.SetFunction("close_window", [] {
        Application::CloseWindow();
        // If Quitting is set as soon as CloseWindow returns, nothing has held the game back to ask
        // the player, and the script gets an error.
        if (StaticDependenciesHolder::AppGlobalState->Quitting)
            throw InvalidOperationError("the game ends without a question");
    });
    script.SetFunction("run_out_of_memory", [] { Application::LowMemory(); });
    // The settings' button does the same.
    script.SetFunction("ask_support", [] {
        StaticDependenciesHolder::SupportManager->ComposeSupportMessage(false, "", "", "", /*isModal=*/true).Forget();
    });
    script.SetFunction("share_invitation", [](std::string member, std::string uid, int32_t squad) {
        ShareInvitation(member, uid, squad).Forget();
    });
    // It gives "" without a squad.
    script.SetFunction("squad_name", [] {
        const Ref<SquadBasicInfo> squad = StaticDependenciesHolder::LibModel->OurSquadBasicInfo();
        return squad ? squad->name : std::string();
    });
    script.SetFunction("share_replay", [](std::string ident) { ShareReplay(ident).Forget(); });
    script.SetFunction("shared_link", [] { return sharedLink; });
    script.SetFunction("hold_support_keys", [](bool down) {
        // The three keys go down or up together and stay as they are, so a script that holds them
        // has to call again with false.
        for (const KeyCode key : {KeyCode::L, KeyCode::O, KeyCode::Space}) InputFeed::Key(key, down);
    });
    script.SetFunction("ask_server", [](std::string path) { AskServer(path).Forget(); });
    script.SetFunction("server_says", [] { return serverSays; });
});

} // namespace
} // namespace orvanta
