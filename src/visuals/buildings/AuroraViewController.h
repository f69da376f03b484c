#pragma once

#include "visuals/controllers/EffectsControllerBase.h"

namespace orvanta {

class AuroraViewController : public EffectsControllerBase {
public:
    Vector3 AuroraOffsetPosition() const; // of its property holder
};

} // namespace orvanta
