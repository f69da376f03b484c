#pragma once

#include "model/world/CostValueType.h"

namespace orvanta {

class MapObject;

class CollectHelper {
public:
    struct CollectResult {
        std::string Resource;
        int32_t CollectedAmount = 0, Out = 0;    // the second has gathered, whatever the storages can take
        bool Result() const;                     // nothing refused it
        Ref<CostValueType> CollectValue() const; // none when Resource names no kind
    };
    static CollectResult GetCollectResult(const MapObject& mapObject, bool checkLimit);
};

} // namespace orvanta
