#pragma once

#include "engine/motion/AnimationCurve.h"
#include "render/managers/GameObjectMaterialSwitchMgr.h"

namespace orvanta {

class MapObject;

class FreezeAnimationPropertiesHolder : public DataAsset {
public:
    ~FreezeAnimationPropertiesHolder() override;
    float attackEffectTimeLong = 0, pulseHoldTimeLong = 0; // seconds in which the ice sets in, and of one pulse
    AnimationCurve FreezeAnimationHighlightCurve, FreezeAnimationRimHighlightCurve;
    Handle<Material> FreezeMaterial;
    BOOST_DESCRIBE_CLASS(FreezeAnimationPropertiesHolder, (DataAsset),
                         (attackEffectTimeLong, pulseHoldTimeLong, FreezeAnimationHighlightCurve,
                          FreezeAnimationRimHighlightCurve, FreezeMaterial),
                         (), ())
};

// Covers frozen objects with ice: it sets in, pulses while the freeze lasts, and fades. Without its settings nothing
// looks frozen.
class FreezeGameObjectRenderMgr : public SubsystemMgrBase<FreezeGameObjectRenderMgr> {
public:
    FreezeGameObjectRenderMgr();
    ~FreezeGameObjectRenderMgr() override;
    void RegisterMapObject(const MapObject& in_object, bool in_withFadeInAnimation);
    void UnregisterMapObject(const MapObject& in_object, bool in_withFadeout);
    void ClearAll();
    void FreezeUpdate(float deltaTime);

protected:
    void OnMgrCreated() override;

private:
    struct FreezeHelpInfo {
        Handle<SceneObject> view;
        bool isTurnOn = true;
        float currentAnimationTime = 0;
        GameObjectMaterialSwitchMgr::Renderers renderers;
    };
    void SetGrangeLevel(const FreezeHelpInfo& info, float level);
    static void Release(const FreezeHelpInfo& info);

    Ref<FreezeAnimationPropertiesHolder> m_animationProp;
    Ref<PropertyBlock> m_MPB; // renderers copy it, so one serves all
    std::unordered_map<const MapObject*, FreezeHelpInfo> m_registeredMapObjectsDict;
};

} // namespace orvanta
