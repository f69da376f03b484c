/*
 * Colours the tech lab's projector by statue type, and creates or removes the projector effect to
 * match. SetColorAndWorkingByCrystalType stores the type, repaints what is there and, for a type
 * other than None, requests the effect. When the effect arrives, its parts are looked up, their
 * draw order is set and Paint runs again. OnFrame runs the lens glow through its curve, and
 * release and destruction both end in ClearProjector.
 */
#include "visuals/buildings/TechLabViewController.h"

#include "engine/draw/Material.h"
#include "features/army/StatueItemData.h"
#include "visuals/buildings/TechLabViewPropHolder.h"
#include "visuals/controllers/ViewTools.h"

namespace orvanta {

using Lab = TechLabViewController;

TechLabViewController::TechLabViewController() = default;
TechLabViewController::~TechLabViewController() = default;

void TechLabViewController::SetColorAndWorkingByCrystalType(StatueType type) {
    _type = type;
    Paint();
    if (type == StatueType::None) return ClearProjector();
    // A change from Entity to Spirit during the load starts no second effect: the first one is
    // painted on arrival with the _type stored by then.
    if (_projector.IsRunning() || !TechLabProjectorVfxPropHolder || !LensRoot) return;
    const auto keep = [this](Ref<VfxHolder> made) {
        _techLabProjectorVfxHolder = made;
        // Without the object or its component this stays null, and Paint and OnFrame then do
        // nothing.
        m_effectHolder = made->ObjWptr ? made->ObjWptr->GetComponent<TechLabViewEffectHolder>() : nullptr;
        SetupElementMaterials();
        Paint();
    };
    TechLabProjectorVfxPropHolder
        ->CreateVfxWithHolderAsync(LensRoot.Get(), _projector.Restart({DestroyToken()}), Owned(this, keep))
        .Forget();
}

void TechLabViewController::SetupElementMaterials() { // The lens is drawn right before its glow.
    if (!m_effectHolder || !m_effectHolder->LensRenderer || !m_effectHolder->LensGlowRenderer) return;
    const Handle<Material> lens = m_effectHolder->LensRenderer->SharedMaterial();
    const Handle<Material> glow = m_effectHolder->LensGlowRenderer->SharedMaterial();
    // With the glow at queue 3000 the lens gets 2999. The material is shared, so the change
    // reaches the other renderers that use it.
    if (lens && glow) lens->SetQueue(glow->Queue() - 1);
}

void TechLabViewController::Paint() {
    using Ids = ShaderPropertyIDHolder;
    using enum StatueType;
    static const int32_t specular = Shader::PropertyId("_SpecularColor");
    if (!m_effectHolder || !TechLabViewPropHolder) return;
    const TechLabViewEffectHolder& parts = *m_effectHolder;
    const TechLabViewScriptableObjectPropHolder& look = *TechLabViewPropHolder;
    // None and values without a colour of their own end at IdleColor.
    const Color color = _type == Entity    ? look.EntityColor
                        : _type == Impulse ? look.ImpulseColor
                        : _type == Spirit  ? look.SpiritColor
                        : _type == Shadow  ? look.ShadowColor
                                           : look.IdleColor;
    Switch(parts.ProjectorWorkGroup, _type != None);
    SetOnRenderer(parts.LensRenderer, specular, color);
    SetOnRenderer(parts.ProjectorGlowRenderer, Ids::Color(), Faded(color, look.GlowAlphaMultiplier));
    SetOnRenderer(parts.LensGlowRenderer, Ids::Color(), color);
    SetOnRenderer(parts.ProjectorParticleRenderer, Ids::TintColor(), color);
    for (const auto& ring :
         {parts.ProjectorRingARenderer, parts.ProjectorRingBRenderer, parts.ProjectorRingCRenderer}) {
        SetOnRenderer(ring, Ids::Color(), color);
        SetOnRenderer(ring, Ids::Color2(), Faded(color, look.RingInearAlphaMultiplier));
    }
}

void TechLabViewController::OnFrame() {
    static const int32_t phase = Shader::PropertyId("_PhaseValue");
    if (!m_effectHolder || !TechLabViewPropHolder) return;
    const AnimationCurve& focus = TechLabViewPropHolder->LensGlowFocus;
    // The phase loops over the curve's length: at length 2, 1.9 plus 0.2 gives 0.1. The floor of
    // 0.001 keeps the divisor above zero when the length is 0.
    m_currentLensPhaseValue = std::fmod(m_currentLensPhaseValue + Time::Delta(), std::max(LengthOf(focus), 0.001f));
    SetOnRenderer(m_effectHolder->LensGlowRenderer, phase, focus.Evaluate(m_currentLensPhaseValue));
}

void TechLabViewController::ClearProjector() {
    // The request is cancelled first, so that a late effect does not bring the handles below back
    // to life.
    _projector.Cancel();
    m_effectHolder = nullptr;
    ClearVfx(_techLabProjectorVfxHolder);
}

void TechLabViewController::OnReleaseImpl() {
    ClearProjector();
    BuildingViewController::OnReleaseImpl();
}

void TechLabViewController::OnDestroyImpl() {
    ClearProjector();
    BuildingViewController::OnDestroyImpl();
}

static const Registered<Lab> registered;

} // namespace orvanta
