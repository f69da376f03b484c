#pragma once

#include "engine/base/Ref.h"

namespace orvanta {

// The wreck of this view explodes when the rules say so.
class IExternallyTriggerableDestruction {
public:
    virtual void TriggerDestruction() = 0;

protected:
    ~IExternallyTriggerableDestruction() = default;
};

} // namespace orvanta
