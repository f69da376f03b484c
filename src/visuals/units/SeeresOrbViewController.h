/*
 * Shows whether an orb is attacking by swapping the material on a single renderer. Set-up and the
 * end of an attack both choose the lit material, and the start of an attack chooses the plain one.
 */
#pragma once

#include "visuals/controllers/EffectsControllerBase.h"
#include "visuals/effects/VfxInstantiatePropertiesHolder.h"

namespace orvanta {

class Material;
class Renderer;

class SeeresOrbViewController : public EffectsControllerBase { // its lights go out while it attacks
public:
    ~SeeresOrbViewController() override;
    void AfterInstantiateImpl(RefCounted* parentLogicObject) override;
    // The plain material stays on until the stop call below or a new set-up, so each start needs
    // its stop.
    void StartAttackContinuousffectsImpl() override { Wear(CoreMaterial); }
    void StopAttackContinuousffectsImpl() override { Wear(CoreWithLightsMaterial); }
    void OnDestroyImpl() override;

    Handle<Renderer> SeeresOrbRenderer;
    Handle<Material> CoreMaterial, CoreWithLightsMaterial;
    VfxInstantiatePropertiesHolderWithTr DestroyExplosionVfx;

private:
    void Wear(const Handle<Material>& material);

    BOOST_DESCRIBE_CLASS(SeeresOrbViewController, (EffectsControllerBase),
                         (SeeresOrbRenderer, CoreMaterial, CoreWithLightsMaterial, DestroyExplosionVfx), (), ())
};

} // namespace orvanta
