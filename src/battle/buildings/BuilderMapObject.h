#pragma once

#include "battle/objects/MapObject.h"

namespace orvanta {

// A building of the player's base or of a visited one. Those without behaviour of their own are of this very class.
class BuilderMapObject : public MapObject {
public:
    ~BuilderMapObject() override;
    MapObjectType GetObjectType() const override { return MapObjectType::OtherBuilding; }
    void DisableCurrentStateEffects() override;
    void EnableCurrentStateEffects() override;
};

} // namespace orvanta
