#pragma once

#include "sync/queue/SyncQueue.h"
#include "sync/records/SyncData.h"

namespace orvanta {

class ActionsSentSignal { // just before a batch with commands leaves
public:
    std::vector<Ref<Dictionary>> Actions; // their records
};

class QueueResponseSignal { // at the end of every send
public:
    Ref<SyncData> Response; // none when it failed, was cancelled, or the server had nothing to say
    SyncQueue::EQueueState Status{};
    bool Cancelled = false;
};

class QueueFailedSignal {
public:
    int32_t FailedAttempts = 0;
    bool WaitingForWorld = false, Maintenance = false;
    std::string ToText() const; // "FailedAttempts: 3, WaitingForWorld: True, Maintenance: False"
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
