/*
 * Declares the tech lab's view, which holds one projector effect at a time and recolours it when
 * the statue type changes.
 */
#pragma once

#include "visuals/controllers/BuildingViewController.h"

namespace orvanta {

class TechLabViewEffectHolder;
class TechLabViewScriptableObjectPropHolder;
class VfxHolder;
class VfxInstantiatePropertiesHolder;
enum class StatueType : int32_t;

class TechLabViewController : public BuildingViewController { // Its projector shines in the colour of its statue.
public:
    TechLabViewController();
    ~TechLabViewController() override;
    // The lens glow starts its curve from the beginning each time the view is enabled.
    void OnEnable() override { m_currentLensPhaseValue = 0; }
    void OnFrame() override;
    void OnReleaseImpl() override;
    void OnDestroyImpl() override;

    Handle<VfxInstantiatePropertiesHolder> TechLabProjectorVfxPropHolder;
    Handle<TechLabViewScriptableObjectPropHolder> TechLabViewPropHolder;
    Handle<Transform> LensRoot;

    void SetColorAndWorkingByCrystalType(StatueType type); // None: it rests

private:
    void Paint();
    void ClearProjector();
    void SetupElementMaterials();

    Ref<VfxHolder> _techLabProjectorVfxHolder;
    // Set when the load finishes and null again after ClearProjector, so users must check it
    // first.
    Handle<TechLabViewEffectHolder> m_effectHolder;
    RunSlot _projector; // from its request until it goes back
    // Stored even while no effect exists, because the one still loading is painted from it.
    StatueType _type{};
    // Seconds along LensGlowFocus.
    float m_currentLensPhaseValue = 0;

    BOOST_DESCRIBE_CLASS(TechLabViewController, (BuildingViewController),
                         (TechLabProjectorVfxPropHolder, TechLabViewPropHolder, LensRoot), (), ())
};

} // namespace orvanta
