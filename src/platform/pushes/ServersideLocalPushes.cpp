/*
 * Hands the player's reminders to the game server instead of the device. Scheduling wraps the list
 * in a request with the player's id and posts it in the background, while cancelling runs a
 * separate player action.
 */
#include "platform/pushes/ServersideLocalPushes.h"

#include "engine/base/text/Json.h"
#include "model/rules/RequestHelper.h"
#include "platform/account/UserInfo.h"
#include "sync/commands/PlayerActions.h"

namespace orvanta {

// Returns before the server has answered; the outcome shows only in the log.
void ServersideLocalPushes::ScheduleAllNotifications(std::vector<PushDataMessage> gameNotifications) {
    SendPushes({_userInfo.uniqueIdentifier(), "", "", std::move(gameNotifications)}).Forget();
}

void ServersideLocalPushes::CancelAllScheduledNotifications() {
    New<SteamRemovePushesAction>()->RealRun();
}

Task<> ServersideLocalPushes::SendPushes(PushData request) {
    // After the wait only this local reference is used and no member, so the answer may come when
    // the object is already gone.
    LoggerOf<ServersideLocalPushes>& logger = _logger;
    try {
        const auto answer = co_await _requestHelper.RequestRoute("/steam_push_v1", Json::WriteRecord(request));
        if (answer.Response->IsErrored()) {
            logger.Write(LogLevel::Error, "Error while sending push: " + answer.Response->Error);
        } else {
            logger.Write(LogLevel::Debug, "Push response: " + answer.DataString.value_or(""));
        }
    } catch (...) {
        // Nobody awaits the forgotten task, so an error has to end here.
        logger.Write(LogLevel::Error, "Failed to send pushes", std::current_exception());
    }
}

} // namespace orvanta
