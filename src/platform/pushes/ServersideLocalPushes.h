/*
 * Declares the sender of server-side reminders and the two records that make up its request. A
 * PushData carries the player's ids and a list of PushDataMessage, and is written as JSON under
 * the names in DataNames.
 */
#pragma once

#include "engine/base/Log.h"
#include "engine/base/tasks/Task.h"

namespace orvanta {

class RequestHelper;
class UserInfo;

// One reminder. A new field has to be added to the description and, for its JSON name, to
// DataNames.
struct PushDataMessage {
    std::string Text;
    std::optional<std::string> Category;
    int32_t At = 0; // seconds since 1970 by the device's own calendar
    BOOST_DESCRIBE_CLASS(PushDataMessage, (), (Text, Category, At), (), ())
    static constexpr DataName DataNames[] = {{"Text", "text"}, {"Category", "category"}, {"At", "at"}};
};

// The body of one request: whose reminders these are, and the reminders themselves.
struct PushData {
    std::string Uid, UserSteamID, SessionTicket;
    std::vector<PushDataMessage> Messages;
    BOOST_DESCRIBE_CLASS(PushData, (), (Uid, UserSteamID, SessionTicket, Messages), (), ())
    static constexpr DataName DataNames[] = {{"Uid", "uid"},
                                             {"UserSteamID", "user_steam_id"},
                                             {"SessionTicket", "session_ticket"},
                                             {"Messages", "messages"}};
};

// Where the device cannot remind the player, the game server does: it gets the whole list each time.
class ServersideLocalPushes {
public:
    // Keeps references only, so all three services must outlive this object.
    ServersideLocalPushes(LoggerOf<ServersideLocalPushes>& logger, UserInfo& userInfo, RequestHelper& requestHelper)
        : _logger(logger)
        , _userInfo(userInfo)
        , _requestHelper(requestHelper) {}

    // Takes the list by value and moves it into the request, which outlives the call.
    void ScheduleAllNotifications(std::vector<PushDataMessage> gameNotifications);
    void CancelAllScheduledNotifications();

private:
    Task<> SendPushes(PushData request);

    LoggerOf<ServersideLocalPushes>& _logger;
    UserInfo& _userInfo;
    RequestHelper& _requestHelper;
};

} // namespace orvanta
