#pragma once

#include "engine/base/Bytes.h"
#include "engine/base/OrderedMap.h"
#include "net/Fwd.h"

namespace orvanta {

// What players' programs have counted since this server started: how often each thing came. Who sent it is forgotten.
class PracticeStatistics {
public:
    void Take(const Halvex::SendStatisticsRequest& batch); // of the realtime hub
    bool TakePost(BytesView body);                         // packed and enciphered; false when it can't be read
    std::string ToJson() const;

private:
    OrderedMap<std::string, int32_t> _counts; // by path, or by the id of an analytics event
};

} // namespace orvanta
