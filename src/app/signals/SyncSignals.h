#pragma once

#include "sync/queue/SyncQueue.h"
#include "sync/records/SyncData.h"

namespace orvanta {

// Comes just before a batch with commands leaves.
class ActionsSentSignal {
public:
    // The records of the commands.
    std::vector<Ref<Dictionary>> Actions;
};

// Comes at the end of every send.
class QueueResponseSignal {
public:
    // There is none when the send failed, was cancelled, or the server had nothing to say.
    Ref<SyncData> Response;
    SyncQueue::EQueueState Status{};
    bool Cancelled = false;
};

class QueueFailedSignal {
public:
    int32_t FailedAttempts = 0;
    bool WaitingForWorld = false, Maintenance = false;
    // Reads like "FailedAttempts: 3, WaitingForWorld: True, Maintenance: False".
    std::string ToText() const;
};

class RestartAppSignal {
public:
    bool DropSavedActions = false;
};

class ProcessRequestsSignal {
public:
    bool ApplyChanges = false;
};

} // namespace orvanta
