#pragma once

#include "engine/scene/Component.h"

namespace orvanta {

class Graph : public Component { // a line over the latest values
public:
    void AddPoint(float value);
};

} // namespace orvanta
