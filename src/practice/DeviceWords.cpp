/*
 * Gives a script functions to look at the scheduled reminders, end a video, write to support and
 * query the server. They look up their services when called, not when the static `words` is built.
 * `ask_server` only starts a request, so a script has to ask `server_says` afterwards, which gives
 * an empty text until the answer is there.
 */
#include "core/services/StaticDependenciesHolder.h"
#include "core/settings/StartSettings.h"
#include "engine/base/Container.h"
#include "engine/base/text/Json.h"
#include "engine/outside/LocalServices.h"
#include "engine/outside/ScriptHost.h"
#include "engine/outside/WebRequest.h"
#include "platform/support/SupportManager.h"
#include "practice/JourneyWords.h"
#include "sync/queue/SyncQueue.h"

namespace orvanta {
namespace {

std::string serverSays; // the last answer

// The path is taken by value, since the caller's string may be gone while the request still waits.
// Clearing first means that a failed request leaves an empty text and not an earlier answer.
Task<> AskServer(std::string path) {
    serverSays.clear();
    WebRequest request("GET", StartSettings::Text("server_url") + path);
    co_await request.SendOrThrow();
    serverSays = request.Text();
}

// Seconds until the first reminder with these words; -1: there is none.
int32_t ReminderIn(std::string words) {
    const auto& centre = factorySlotContainer->Get<LocalNotificationCentre>();
    const DateTime now = DateTime::LocalNow();
    for (const auto& [id, reminder] : centre.Scheduled()) {
        if (reminder.Content.Text.value_or("").find(words) == std::string::npos) continue;
        // The added half rounds to whole seconds: 59.6 gives 60, 59.4 gives 59.
        return static_cast<int32_t>((reminder.Content.FireTime - now).TotalSeconds() + 0.5);
    }
    return -1;
}

const JourneyWords words([](ScriptHost& script) {
    script.SetFunction("reminder_in", &ReminderIn);
    script.SetFunction("reminders", [] {
        return static_cast<int32_t>(factorySlotContainer->Get<LocalNotificationCentre>().Scheduled().size());
    });
    script.SetFunction("end_video",
                       [](bool rewarded) { factorySlotContainer->Get<LocalAdMediation>().EndVideo(rewarded); });
    script.SetFunction("ask_support", [] { // as the settings' button does
        StaticDependenciesHolder::SupportManager->ComposeSupportMessage(false, "", "", "", /*isModal=*/true).Forget();
    });
    script.SetFunction("ask_server", [](std::string path) { AskServer(path).Forget(); });
    script.SetFunction("server_says", [] { return serverSays; });
});

} // namespace
} // namespace orvanta
