#pragma once

#include "engine/base/Value.h"

namespace orvanta {

// Takes what a collector has gathered.
class CollectAction : public RefCounted {
public:
    static Ref<CollectAction> Create(int32_t code, int32_t state, int32_t objId);
    void AddParameter(std::string_view key, Value value);
    std::string Execute(bool dry, bool sendAndCommit, bool doNotLogGets, bool clearDryWorld);
    int32_t OutValue() const; // what it yields, after an execution
};

} // namespace orvanta
