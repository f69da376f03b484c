#pragma once

#include "engine/scene/Component.h"

namespace orvanta {

class Lightning : public Component { // a bolt that keeps drawing itself anew
public:
    void Setup(const Vector3& target);
};

} // namespace orvanta
