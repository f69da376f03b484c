#pragma once

#include "platform/pushes/IGameNotificationsPlatform.h"

namespace orvanta {

struct PendingNotification { // one that this run has scheduled
    Ref<IGameNotification> Notification;
    bool Reschedule = false; // again at the next start, whatever the platform still has
};

// Keeps reminders between two runs in a small file: a version byte and a count, then of each its id, texts, badge and
// time. A file that cannot be read counts as empty: what it held is planned anew at the next pause.
class DefaultSerializer {
public:
    static constexpr uint8_t Version = 0;

    explicit DefaultSerializer(std::string filename) : _filename(std::move(filename)) {}
    void Serialize(const std::vector<PendingNotification>& notifications) const;
    std::optional<GameNotifications> Deserialize(IGameNotificationsPlatform& platform) const; // none: there is no file

private:
    std::string _filename;
};

} // namespace orvanta
