/*
 * Puts the lit material on the orb when its view is set up and starts an explosion effect when the
 * orb is destroyed.
 */
#include "visuals/units/SeeresOrbViewController.h"

#include "engine/draw/Material.h"
#include "engine/draw/Renderer.h"
#include "engine/scene/Fields.h"

namespace orvanta {

static const Registered<SeeresOrbViewController> registered;

// Defined here, where Material and Renderer are complete types; the header only declares them.
SeeresOrbViewController::~SeeresOrbViewController() = default;

void SeeresOrbViewController::AfterInstantiateImpl(RefCounted* parentLogicObject) {
    EffectsControllerBase::AfterInstantiateImpl(parentLogicObject);
    Wear(CoreWithLightsMaterial);
}

void SeeresOrbViewController::OnDestroyImpl() {
    EffectsControllerBase::OnDestroyImpl();
    DestroyExplosionVfx.CreateVfxAsyncAndForget(LifetimeToken());
}

void SeeresOrbViewController::Wear(const Handle<Material>& material) {
    // An orb without a renderer is left as it is.
    if (SeeresOrbRenderer) SeeresOrbRenderer->SetSharedMaterial(material);
}

} // namespace orvanta
