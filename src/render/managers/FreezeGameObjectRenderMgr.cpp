/*
 * Lays copies of an ice material over the renderers of frozen objects and drives one shader value
 * over time. RegisterMapObject borrows the renderers through GameObjectMaterialSwitchMgr, which
 * remembers the base materials; FreezeUpdate then evaluates the highlight curve each frame,
 * looping while the object is frozen and running on to the end of the curve once it is switched
 * off. Release hands the renderers back. If the settings are missing, the frame step isn't started
 * and registering does nothing.
 */
#include "render/managers/FreezeGameObjectRenderMgr.h"

#include "battle/objects/MapObject.h"
#include "core/log/zoLog.h"
#include "engine/draw/Material.h"
#include "engine/draw/Renderer.h"
#include "engine/draw/Texture.h"
#include "engine/draw/shaders/Shader.h"
#include "engine/scene/Fields.h"
#include "engine/scene/Resources.h"
#include "render/managers/EveryFrame.h"
#include "render/managers/MaterialPropertyBlockHolder.h"

namespace orvanta {

static const Registered<FreezeAnimationPropertiesHolder> registered;

FreezeAnimationPropertiesHolder::~FreezeAnimationPropertiesHolder() = default;
FreezeGameObjectRenderMgr::FreezeGameObjectRenderMgr() : m_MPB(New<PropertyBlock>()) {}
FreezeGameObjectRenderMgr::~FreezeGameObjectRenderMgr() = default;

void FreezeGameObjectRenderMgr::OnMgrCreated() {
    auto* settings = Resources::Load<FreezeAnimationPropertiesHolder>("Other/FreezeEffectHelper");
    if (!settings || !settings->FreezeMaterial)
        return zoLog::Warn(this, "!!! Resource  FreezeEffectHelper for BOOST not found !!!");
    m_animationProp = settings;
    EveryFrame({this, &FreezeGameObjectRenderMgr::FreezeUpdate}).Forget();
}

void FreezeGameObjectRenderMgr::RegisterMapObject(const MapObject& in_object, bool in_withFadeInAnimation) {
    if (!m_animationProp || !m_animationProp->FreezeMaterial || !in_object.ObjectTransform()) return;
    // Registering a frozen object again only switches it back on, so a fade-out in progress
    // returns to the pulse without new materials.
    if (const auto frozen = m_registeredMapObjectsDict.find(&in_object); frozen != m_registeredMapObjectsDict.end()) {
        frozen->second.isTurnOn = true;
        return;
    }
    const auto holders = GameObjectMaterialSwitchMgr::instance().SetupMaterialEffectToGameObject(
        in_object.GameObject(), EFFECT_TYPE_ENUM::FREEZE, /*in_cloneAndReplaceMaterial=*/false);
    if (holders.empty()) return;
    for (const Ref<EffectChangeHolder>& holder : holders) {
        // Each renderer gets its own copy because the main texture can differ; handing it to the
        // holder lets the switch manager destroy it on removal.
        const Handle<Material> ice = m_animationProp->FreezeMaterial->Copy();
        ice->SetName(holder->baseMaterial->Name() + "(clone_freeze)");
        ice->SetMainTexture(holder->baseMaterial->MainTexture());
        holder->currentCloneEffectMaterial = ice;
        holder->renderer->SetSharedMaterial(ice);
    }
    // Without the fade-in the clock starts where the pulse begins.
    const FreezeHelpInfo& info = m_registeredMapObjectsDict[&in_object] = {
        .view = in_object.GameObject(),
        .currentAnimationTime = in_withFadeInAnimation ? 0 : m_animationProp->attackEffectTimeLong,
        .renderers = GameObjectMaterialSwitchMgr::ExtractRenderArrayFromEffectChangeHolderSet(holders)};
    SetGrangeLevel(info, 0);
}

void FreezeGameObjectRenderMgr::UnregisterMapObject(const MapObject& in_object, bool in_withFadeout) {
    const auto frozen = m_registeredMapObjectsDict.find(&in_object);
    if (frozen == m_registeredMapObjectsDict.end()) return;
    // With a fade-out only the flag changes; FreezeUpdate releases the object when the curve has
    // run out.
    frozen->second.isTurnOn = false;
    if (in_withFadeout) return;
    Release(frozen->second);
    m_registeredMapObjectsDict.erase(frozen);
}

void FreezeGameObjectRenderMgr::ClearAll() {
    for (const auto& [object, info] : std::exchange(m_registeredMapObjectsDict, {})) Release(info);
}

void FreezeGameObjectRenderMgr::FreezeUpdate(float deltaTime) {
    for (auto frozen = m_registeredMapObjectsDict.begin(); frozen != m_registeredMapObjectsDict.end();) {
        const FreezeAnimationPropertiesHolder& settings = *m_animationProp;
        FreezeHelpInfo& info = frozen->second;
        float& time = info.currentAnimationTime += deltaTime;
        const bool isPastPulse = time > settings.attackEffectTimeLong + settings.pulseHoldTimeLong;
        // With an attack time of 1 and a hold of 2, a frozen object goes back to 1 after passing
        // 3, so the curve between 1 and 3 repeats. Once switched off it runs past 3 and is
        // released beyond the end of the curve.
        if (isPastPulse && info.isTurnOn) time = settings.attackEffectTimeLong;
        if (!info.view || (isPastPulse && !info.isTurnOn && time > settings.FreezeAnimationHighlightCurve.Length())) {
            Release(info);
            // erase gives the next entry, so this branch must not advance again.
            frozen = m_registeredMapObjectsDict.erase(frozen);
            continue;
        }
        SetGrangeLevel(info, settings.FreezeAnimationHighlightCurve.Evaluate(time));
        ++frozen;
    }
}

void FreezeGameObjectRenderMgr::SetGrangeLevel(const FreezeHelpInfo& info, float level) {
    static const int32_t grangeLevel = Shader::PropertyId("_GrangeLevel");
    m_MPB->SetFloat(grangeLevel, level);
    MaterialPropertyBlockHolder::Apply(*m_MPB, info.renderers);
}

void FreezeGameObjectRenderMgr::Release(const FreezeHelpInfo& info) {
    GameObjectMaterialSwitchMgr::instance().RemoveEffectMaterialFromGameObject(info.view.Get(),
                                                                               EFFECT_TYPE_ENUM::FREEZE);
}

} // namespace orvanta
