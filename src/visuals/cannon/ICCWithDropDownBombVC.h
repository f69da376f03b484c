#pragma once

#include "engine/base/Ref.h"

namespace orvanta {

// The cannon drops its bomb when the center falls.
class ICCWithDropDownBombVC {
public:
    virtual void MakeDropDownBomb(bool isActive) = 0;

protected:
    ~ICCWithDropDownBombVC() = default;
};

} // namespace orvanta
