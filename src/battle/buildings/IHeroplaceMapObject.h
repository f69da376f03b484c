#pragma once

namespace orvanta {

class HeroplaceEffectViewController;

// A hero's home, on the base or in a battle.
class IHeroplaceMapObject {
public:
    virtual ~IHeroplaceMapObject() = default;
    // There is none without a view.
    virtual HeroplaceEffectViewController* GetViewController() = 0;
    virtual bool IsDefendState() const = 0;
};

} // namespace orvanta
