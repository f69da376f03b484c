#pragma once

#include "engine/base/Ref.h"

namespace orvanta {

class CapsuleCollider;
class MapObject;

// Gives a hero's view a capsule that can be touched, and gives each later view one too. The hero owns it.
class HeroColliderHelper {
public:
    static constexpr float COLLIDER_CENTER_Y = 1.3f, COLLIDER_RADIUS = 0.5f, COLLIDER_HEIGHT = 2.5f;

    explicit HeroColliderHelper(MapObject& mapObject);
    HeroColliderHelper(const HeroColliderHelper&) = delete;

    void Setup();
    void Clear();
    void Reinit();
    void Dispose();

private:
    MapObject& _mapObject;
    Handle<CapsuleCollider> _capsuleCollider;
};

} // namespace orvanta
