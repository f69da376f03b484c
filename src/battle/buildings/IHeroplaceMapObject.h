#pragma once

namespace orvanta {

class HeroplaceEffectViewController;

class IHeroplaceMapObject { // a hero's home, on the base or in a battle
public:
    virtual ~IHeroplaceMapObject() = default;
    virtual HeroplaceEffectViewController* GetViewController() = 0; // none without a view
    virtual bool IsDefendState() const = 0;
};

} // namespace orvanta
