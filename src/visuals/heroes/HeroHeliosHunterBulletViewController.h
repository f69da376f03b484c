/*
 * Declares a bullet view that reacts to state changes of its logic object, moves a local transform
 * through a private run slot, and offers a damage effect at a given position.
 */
#pragma once

#include "engine/base/tasks/Cancellation.h"
#include "engine/scene/Transform.h"
#include "visuals/controllers/EffectsControllerBase.h"

namespace orvanta {

class GameObjectState;
class VfxInstantiatePropertiesHolder;

// The hunter's blade starts in his hand and slides onto the bullet of the rules.
class HeroHeliosHunterBulletViewController : public EffectsControllerBase {
public:
    static constexpr float BULLET_OFFSET_SPEED = 0.8333333f;
    // Counted in whole milliseconds, while _lockedUntil is a float of game time, so mind the units
    // when the two meet.
    static constexpr int32_t LOCK_DAMAGE_VFX_CREATE_TIMEOUT_IN_MS = 100;
    static constexpr std::string_view SOUND_ATTACK = "hero_Slicer_attack", SOUND_HIT = "hero_Slicer_hit";

    void OnStateChangedImpl(GameObjectState* state) override;

    Handle<VfxInstantiatePropertiesHolder> DamageVfxDesc;
    Handle<Transform> LocalBulletTr;

    void MakeDamageVfx(const Vector3& position);

private:
    void Slide();

    RunSlot _motion;
    float _lockedUntil = 0; // game time

    BOOST_DESCRIBE_CLASS(HeroHeliosHunterBulletViewController, (EffectsControllerBase), (DamageVfxDesc, LocalBulletTr),
                         (), ())
};

} // namespace orvanta
