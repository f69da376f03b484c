/*
 * Declares a component that carries one projectile through repeated flights. The base class drives
 * the transform, the renderers and the hit effect, while derived classes supply the path through
 * two virtual methods. On its own the base flies nowhere, since its type is NONE.
 */
#pragma once

#include "visuals/effects/VfxInstantiateHelper.h"
#include "visuals/projectiles/TolvaneMovementAlgorithms.h"

namespace orvanta {

class Renderer;

// A projectile that its shooter's view steps: InitWithStartPosition, UpdateMoveBullet in each frame, then OnDamage.
// Derived classes choose the way of flying by their settings.
class TolvaneBulletViewController : public Component {
public:
    ~TolvaneBulletViewController() override;

    Handle<Transform> MoveTransform;
    VfxInstantiateProperties DamageEffect;
    bool UseDamageRotation = false, UseDamageOnGroundPosition = false, UseGroundLockRotation = false;
    std::string DamageSoundEffectName;
    std::vector<Handle<Renderer>> HideRenderAfterDamage;

    void InitWithStartPosition(const Vector3& targetPosition);
    void UpdateMoveBullet(const Vector3& targetPosition, float progress);
    void OnDamage();
    void SetVisibleRenders(bool visible);

protected:
    using Algorithm = std::unique_ptr<TolvaneMovementAlgorithmBase>;

    virtual TOLVANE_MOVEMENT_TYPE_ENUM MovementType() const { return TOLVANE_MOVEMENT_TYPE_ENUM::NONE; }
    // Called at the start of a flight, and only if MovementType is not NONE, so an override may
    // read the settings that its MovementType has checked. `way` is in world space.
    virtual Algorithm MakeMovementAlgorithm(const TolvaneMovementAlgorithmDescBase& way) const { return nullptr; }

private:
    // Lives from InitWithStartPosition to OnDamage; while it is null, UpdateMoveBullet does
    // nothing.
    Algorithm m_movementAlgorithm;

    BOOST_DESCRIBE_CLASS(TolvaneBulletViewController, (Component),
                         (MoveTransform, DamageEffect, UseDamageRotation, UseDamageOnGroundPosition,
                          UseGroundLockRotation, DamageSoundEffectName, HideRenderAfterDamage),
                         (), ())
};

} // namespace orvanta
