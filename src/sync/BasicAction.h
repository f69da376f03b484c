#pragma once

#include "engine/base/Value.h"

namespace orvanta {

// A client command with a name and parameters of the caller's choice.
class BasicAction : public RefCounted {
public:
    static Ref<BasicAction> Create(int32_t code, int32_t id, int32_t state, Ref<Dictionary> params,
                                   std::string_view actionName);
    // "" on success, else the error text.
    std::string Execute(bool dry, bool sendAndCommit, bool doNotLogGets, bool clearDryWorld);
};

} // namespace orvanta
