#pragma once

#include "visuals/controllers/UnitViewControllerBase.h"

namespace orvanta {

// The raven changes its shape in a rage.
class RavenViewController : public UnitViewControllerBase {
public:
    void SetTransformationState(bool enable);
};

} // namespace orvanta
