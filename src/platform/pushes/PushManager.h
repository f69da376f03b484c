#pragma once

#include "engine/base/Event.h"
#include "engine/base/tasks/Task.h"

namespace orvanta {

class PushManager {
public:
    std::string Token; // "" until the platform has given one
    inline static Event<const std::string&> PushTokenReceived;
    void InitializeManager();
    Task<> RegisterForRemotePushes();
    void RegisterPush(const Dictionary& modifierParams);
    void ProcessPushes(); // plans the local notifications anew
    void CancelAllScheduledNotifications();
    void ResetPush(const Dictionary& modifierParams);
};

} // namespace orvanta
