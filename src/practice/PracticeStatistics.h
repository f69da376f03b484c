#pragma once

#include "engine/base/Bytes.h"
#include "engine/base/OrderedMap.h"
#include "net/Fwd.h"

namespace orvanta {

// What players' programs have counted since this server started: how often each thing came. Who sent it is forgotten.
class PracticeStatistics {
public:
    // Takes what comes over the realtime hub.
    void Take(const Halvex::SendStatisticsRequest& batch);
    // The body is packed and enciphered, and it gives false when that can't be read.
    bool TakePost(BytesView body);
    std::string ToJson() const;

private:
    // They stand by path, or by the id of an analytics event.
    OrderedMap<std::string, int32_t> _counts;
};

} // namespace orvanta
