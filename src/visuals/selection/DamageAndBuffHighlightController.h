#pragma once

namespace orvanta {

class DamageAndBuffHighlightController { // the damage flash and the buff glow of one object
public:
    void Update(float deltaTime);
};

} // namespace orvanta
