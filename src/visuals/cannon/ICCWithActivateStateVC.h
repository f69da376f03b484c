#pragma once

#include "engine/base/Ref.h"

namespace orvanta {

// The cannon shows whether it is awake.
class ICCWithActivateStateVC {
public:
    virtual void SetActivationState(bool isActive, bool instantly) = 0;

protected:
    ~ICCWithActivateStateVC() = default;
};

} // namespace orvanta
