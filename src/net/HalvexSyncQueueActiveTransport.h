#pragma once

namespace orvanta {

class HalvexSyncQueueActiveTransport {}; // takes sync requests over the realtime connection

} // namespace orvanta
