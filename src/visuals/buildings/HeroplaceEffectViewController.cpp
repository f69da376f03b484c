/*
 * Shows a ring effect whose look follows the hero's state. The first state set starts loading the
 * ring, and later ones reuse it. Since the state is stored apart from the ring, ShowState can run
 * both when the state changes and when the ring arrives. Release cancels the load and gives the
 * ring back.
 */
#include "visuals/buildings/HeroplaceEffectViewController.h"

#include "engine/draw/particles/Particles.h"
#include "engine/scene/Fields.h"
#include "engine/scene/Transform.h"
#include "visuals/controllers/Switch.h"
#include "visuals/effects/VfxInstantiatePropertiesHolder.h"

namespace orvanta {

static const Registered<HeroplaceEffectTransformHolder> registeredHeroplaceEffectTransformHolder;
static const Registered<HeroplaceEffectViewController> registeredHeroplaceEffectViewController;

// Defined here, where the types that the header just declares ahead are included.
HeroplaceEffectTransformHolder::~HeroplaceEffectTransformHolder() = default;
HeroplaceEffectViewController::~HeroplaceEffectViewController() = default;

void HeroplaceEffectViewController::SetupEffectType(HeroplaceEffectStateEnum effectState) {
    // Stored before TryInit, because the callback of the load reads it through ShowState.
    m_currentEffectState = effectState;
    TryInit();
    ShowState();
}

void HeroplaceEffectViewController::TryInit() {
    // The slot runs from the first request until release, so further calls can't ask for a second
    // ring while one is loading or shown.
    if (_ring.IsRunning() || !EffectVfxPropHolder) return;
    // A copy is changed here, since the descriptor belongs to an asset that other views may use.
    VfxInstantiateProperties desc = EffectVfxPropHolder->Desc;
    desc.ParentTransform = EffectParentTransform;
    desc.LinkToParent = true;
    // The load ends with the view's lifetime or with its destruction. A view that isn't live yet
    // has no lifetime to follow and passes an empty token in its place.
    desc.CreateVFXHolderAsync(_ring.Restart({IsLive() ? LifetimeToken() : CancellationToken(), DestroyToken()}),
                              Owned(this,
                                    [this](Ref<VfxHolder> holder) {
                                        _effectVfxHolder = holder;
                                        ShowState();
                                    }))
        .Forget();
}

void HeroplaceEffectViewController::ShowState() {
    using enum HeroplaceEffectStateEnum;
    SceneObject* ring = _effectVfxHolder ? _effectVfxHolder->ObjWptr.Get() : nullptr;
    if (!ring) return;
    const HeroplaceEffectStateEnum state = m_currentEffectState;
    ring->SetActive(state != DISABLE);
    const auto* parts = ring->GetComponent<HeroplaceEffectTransformHolder>();
    // A ring without the parts component is still switched on or off, but keeps its own look.
    if (state == DISABLE || !parts) return;
    Switch(parts->HealParticleObj, state == HEAL);
    Switch(parts->UpgradeParticleObj, state == UPGRADE);
    Switch(parts->SleepParticleObj, state == SLEEP);
    // Any shown state other than SLEEP and UPGRADE takes the heal colour.
    if (parts->UpCircleParticle)
        parts->UpCircleParticle->Main().StartColor = state == SLEEP     ? parts->SleepColor
                                                     : state == UPGRADE ? parts->UpgradeColor
                                                                        : parts->HealColor;
}

void HeroplaceEffectViewController::OnReleaseImpl() {
    // Cancelled before the holder is cleared, so that a late load can't bring a ring back; it also
    // lets TryInit ask again after a reuse.
    _ring.Cancel();
    VfxInstantiateHelper::ClearLinkedVfxWithNullCheck(std::exchange(_effectVfxHolder, nullptr));
    BuildingViewController::OnReleaseImpl();
}

} // namespace orvanta
