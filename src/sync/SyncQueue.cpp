/*
 * Holds the destructors of the queue and of its host interface.
 */
#include "sync/SyncQueue.h"

#include "net/messages/SystemRequest.h"
#include "sync/ISyncQueueHost.h"

namespace orvanta {

ISyncQueueHost::~ISyncQueueHost() = default;
SyncQueue::~SyncQueue() = default;

} // namespace orvanta
