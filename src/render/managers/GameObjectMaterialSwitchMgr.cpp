/*
 * Swaps the materials of an object's renderers for effect materials and puts the originals back. A
 * loaded map tells which source shaders have a variant for each effect; a component on the root
 * can list renderers directly instead. SetupMaterialEffectToGameObject picks the renderers,
 * records a holder for each one under its root and returns the holders, and the Remove methods use
 * those records to restore and destroy. Within a root, a renderer carries at most one effect at a
 * time. SetAdditionalMaterial stands apart: it adds or removes an extra material slot and keeps no
 * record of it.
 */
#include "render/managers/GameObjectMaterialSwitchMgr.h"

#include "core/log/zoLog.h"
#include "core/settings/PlatformHelper.h"
#include "engine/base/text/Format.h"
#include "engine/draw/Material.h"
#include "engine/draw/Renderer.h"
#include "engine/draw/Texture.h"
#include "engine/draw/shaders/Shader.h"
#include "visuals/controllers/ModelParts.h"

namespace orvanta {

using Mgr = GameObjectMaterialSwitchMgr;

// The shader map

Task<> GameObjectMaterialSwitchMgr::OnAfterInitAsync() {
    if (PlatformHelper::IsReplayChecker) co_return;
    Handle<MaterialEffectsShaderMapHolder> holder;
    try {
        _shaderMap = AssetCatalogue::Load<MaterialEffectsShaderMapHolder>("Other/MaterialEffectsShaderMapHolder");
        holder = co_await _shaderMap.Wait();
    } catch (const std::exception& error) {
        zoLog::Error(this, Format("Addressables: error load MaterialEffectsShaderMapHolder, {0}", error));
    }
    // A failed load is logged and leaves the holder empty. The map then has no pairs, and only
    // renderers listed on a MaterialEffectObjectSet can take effects. FillShaderSwitchMap runs
    // outside the try, so its ArgumentError leaves through the task.
    if (holder) FillShaderSwitchMap(*holder);
}

void GameObjectMaterialSwitchMgr::FillShaderSwitchMap(const MaterialEffectsShaderMapHolder& holder) {
    // Clearing first lets the map be filled again; otherwise each effect type would count as
    // listed twice.
    _EffectTypeShaderPairsDictionary.clear();
    for (const ShaderPairMapForEffectType& element : holder.ElementsList) {
        const auto [pairs, isNew] = _EffectTypeShaderPairsDictionary.try_emplace(element.EffectType);
        if (!isNew) throw ArgumentError("holder", Format("The shader map lists {0} twice", element.EffectType));
        for (const ShaderPair& pair : element.ShaderPairsArray) {
            if (!pair.SourceShader) {
                zoLog::Error(this, "FillShaderSwitсhMap -> null ref -> (pair.SourceShader is null): True");
                continue;
            }
            // FindPair searches the list that is being filled, so it sees the pairs added so far
            // for this effect. The same source shader may appear again under another effect.
            if (FindPair(element.EffectType, pair.SourceShader.Get()))
                throw ArgumentError("holder", Format("The shader map lists {0} twice", pair.SourceShader->Name()));
            pairs->second.push_back(pair);
        }
    }
}

// The pointer leads into the stored list and lasts only until the map is filled again.
const ShaderPair* GameObjectMaterialSwitchMgr::FindPair(EFFECT_TYPE_ENUM type, const Shader* source) const {
    const auto pairs = _EffectTypeShaderPairsDictionary.find(type);
    if (!source || pairs == _EffectTypeShaderPairsDictionary.end()) return nullptr;
    for (const ShaderPair& pair : pairs->second) {
        if (pair.SourceShader == source) return &pair;
    }
    return nullptr;
}

Handle<Shader> GameObjectMaterialSwitchMgr::GetShaderVariantByEffectType(EFFECT_TYPE_ENUM in_effectType,
                                                                         const Shader* in_sourceShader) const {
    const ShaderPair* pair = FindPair(in_effectType, in_sourceShader);
    return pair ? pair->VariantShader : nullptr;
}

// Who can take an effect

static Mgr::Renderers ListedRenderers(const SceneObject& root, EFFECT_TYPE_ENUM type) {
    const auto* set = root.GetComponent<MaterialEffectObjectSet>();
    if (!set) return {};
    if (type == EFFECT_TYPE_ENUM::BOOST) return set->m_boost;
    if (type == EFFECT_TYPE_ENUM::HIGHLIGHT) return set->m_higlight;
    if (type == EFFECT_TYPE_ENUM::FREEZE) return set->m_freeze;
    return type == EFFECT_TYPE_ENUM::DAMAGED ? set->m_damaged : Mgr::Renderers();
}

GameObjectMaterialSwitchMgr::Renderers
GameObjectMaterialSwitchMgr::GetRendersWithShadersAvalibleForThisEffect(const SceneObject* in_rootGameObject,
                                                                        EFFECT_TYPE_ENUM in_effectType,
                                                                        bool in_withAlredyUsedByAnotherEffects) const {
    if (!in_rootGameObject || in_effectType == EFFECT_TYPE_ENUM::NONE) return {};
    Renderers renderers = ListedRenderers(*in_rootGameObject, in_effectType);
    // A list on the root wins and its shaders aren't checked. The search through the children runs
    // only if that list is empty and the shader map knows the effect.
    if (!renderers.empty() || !_EffectTypeShaderPairsDictionary.contains(in_effectType)) return renderers;
    for (Renderer* renderer : in_rootGameObject->GetComponentsBelow<Renderer>(Search::WithInactive)) {
        const Use use =
            in_withAlredyUsedByAnotherEffects ? CheckRenderAlreadyUsedByEffect(in_rootGameObject, renderer) : Use();
        // A renderer already under an effect is judged by its base material, because it may be
        // wearing a clone with another shader.
        const Handle<Material> material = use.Holder ? use.Holder->baseMaterial : renderer->SharedMaterial();
        if (material && FindPair(in_effectType, material->GetShader().Get())) renderers.push_back(renderer);
    }
    return renderers;
}

// Putting effects on, and taking them off

GameObjectMaterialSwitchMgr::Holders GameObjectMaterialSwitchMgr::SetupMaterialEffectToGameObject(
    SceneObject* in_rootGameObject, EFFECT_TYPE_ENUM in_effectType, bool in_cloneAndReplaceMaterial) {
    Holders taken;
    for (const Handle<Renderer>& renderer : GetRendersWithShadersAvalibleForThisEffect(
             in_rootGameObject, in_effectType, /*in_withAlredyUsedByAnotherEffects=*/true)) {
        // The first effect keeps the renderer, so the result holds only those newly taken and may
        // be empty although the object has the effect.
        if (CheckRenderAlreadyUsedByEffect(in_rootGameObject, renderer.Get()).IsAlreadyUsed) continue;
        const Ref<EffectChangeHolder> holder = PrepareMatPairToGameObject(renderer.Get(), in_cloneAndReplaceMaterial);
        if (!holder) continue;
        // ChangesOf is also empty when the record belongs to a root that is gone and whose address
        // this object reuses. The old record must go before Root is set below, or its changes
        // would count as belonging to the new object.
        if (ChangesOf(in_rootGameObject).empty()) RemoveAllEffectsMaterialFromGameObject(in_rootGameObject);
        AllEffectsHelpInfo& effects = m_EffectHelperDictionaty[in_rootGameObject];
        effects.Root = in_rootGameObject;
        effects.Changes.push_back({in_effectType, holder});
        taken.push_back(holder);
    }
    return taken;
}

Ref<EffectChangeHolder> GameObjectMaterialSwitchMgr::PrepareMatPairToGameObject(Renderer* in_rendererObject,
                                                                                bool in_cloneAndReplaceMaterial) {
    if (!in_rendererObject || !in_rendererObject->SharedMaterial()) return nullptr;
    const auto holder = New<EffectChangeHolder>();
    holder->renderer = in_rendererObject;
    holder->baseMaterial = in_rendererObject->SharedMaterial();
    // The lock keeps the base material alive while the renderer wears something else.
    holder->_keptBase = holder->baseMaterial.Lock();
    // Without cloning, the renderer is left as it is and the caller supplies the material, as
    // FreezeGameObjectRenderMgr does. What it stores in currentCloneEffectMaterial is destroyed on
    // removal.
    if (in_cloneAndReplaceMaterial) {
        holder->currentCloneEffectMaterial = holder->baseMaterial->Copy();
        holder->currentCloneEffectMaterial->SetName(holder->baseMaterial->Name() + "(effect)");
        in_rendererObject->SetSharedMaterial(holder->currentCloneEffectMaterial);
    }
    return holder;
}

void GameObjectMaterialSwitchMgr::RemoveEffectMaterialFromGameObject(const SceneObject* in_rootGameObject,
                                                                     EFFECT_TYPE_ENUM in_effectType) {
    Remove(in_rootGameObject, in_effectType);
}

void GameObjectMaterialSwitchMgr::RemoveAllEffectsMaterialFromGameObject(const SceneObject* in_rootGameObject) {
    Remove(in_rootGameObject, std::nullopt);
}

void GameObjectMaterialSwitchMgr::Remove(const SceneObject* root, std::optional<EFFECT_TYPE_ENUM> type) {
    // Looks up by address alone, without asking whether the root still lives, so the records of
    // destroyed objects can be cleared too.
    const auto effects = m_EffectHelperDictionaty.find(root);
    if (effects == m_EffectHelperDictionaty.end()) return;
    const auto goes = [type](const Change& change) { return !type || change.Type == type; };
    for (const Change& change : effects->second.Changes) {
        if (!goes(change)) continue;
        // The renderer may be gone before its effect; the clone is destroyed either way. The base
        // material goes back first, so the renderer isn't left pointing at a destroyed one.
        if (Renderer* renderer = change.Holder->renderer.Get()) {
            // Clears values such as the _GrangeLevel that the freeze effect sets, which would
            // otherwise stay on over the base material.
            renderer->SetPropertyBlock(nullptr);
            renderer->SetSharedMaterial(change.Holder->baseMaterial);
        }
        DestroyObject(change.Holder->currentCloneEffectMaterial);
    }
    std::erase_if(effects->second.Changes, goes);
    // An object without changes has no record, so this drops the entry with its last effect.
    if (effects->second.Changes.empty()) m_EffectHelperDictionaty.erase(effects);
}

// Questions

std::span<const GameObjectMaterialSwitchMgr::Change>
GameObjectMaterialSwitchMgr::ChangesOf(const SceneObject* root) const {
    const auto effects = m_EffectHelperDictionaty.find(root);
    // A record whose root has been destroyed counts as empty. The span is a view of the stored
    // list and goes stale when Setup or Remove changes it.
    if (effects == m_EffectHelperDictionaty.end() || !effects->second.Root) return {};
    return effects->second.Changes;
}

GameObjectMaterialSwitchMgr::Use
GameObjectMaterialSwitchMgr::CheckRenderAlreadyUsedByEffect(const SceneObject* in_gameObj,
                                                            const Renderer* in_renderer) const {
    for (const Change& change : ChangesOf(in_gameObj)) {
        // The first match is enough, since SetupMaterialEffectToGameObject skips renderers that
        // are in use.
        if (change.Holder->renderer == in_renderer) return {true, change.Type, change.Holder};
    }
    return {};
}

GameObjectMaterialSwitchMgr::Holders
GameObjectMaterialSwitchMgr::GetMaterialEffectHolderForObject(const SceneObject* in_rootGameObject,
                                                              EFFECT_TYPE_ENUM in_effectType) const {
    Holders holders;
    for (const Change& change : ChangesOf(in_rootGameObject)) {
        if (change.Type == in_effectType) holders.push_back(change.Holder);
    }
    return holders;
}

bool GameObjectMaterialSwitchMgr::GameObjectAlreadyHaveMaterialEffect(const SceneObject* in_rootGameObject,
                                                                      EFFECT_TYPE_ENUM in_effectType) const {
    return std::ranges::count(ChangesOf(in_rootGameObject), in_effectType, &Change::Type) > 0;
}

std::vector<Handle<Material>>
GameObjectMaterialSwitchMgr::GetAllCreatedMaterialsWithTextureNameOnSlot(std::string_view textureName,
                                                                         std::string_view slot) const {
    const int32_t id = Shader::PropertyId(slot.empty() ? "_MainTex" : slot);
    std::vector<Handle<Material>> clones;
    for (const auto& [root, effects] : m_EffectHelperDictionaty) {
        for (const Change& change : effects.Changes) {
            const Handle<Material>& clone = change.Holder->currentCloneEffectMaterial;
            const Handle<Texture> texture = clone ? clone->GetTexture(id) : nullptr;
            if (texture && texture->Name() == textureName && std::ranges::count(clones, clone) == 0)
                clones.push_back(clone);
        }
    }
    return clones;
}

GameObjectMaterialSwitchMgr::Renderers
GameObjectMaterialSwitchMgr::ExtractRenderArrayFromEffectChangeHolderSet(const Holders& in_set) {
    Renderers renderers;
    // One entry for each holder in the same order, so both lists match by index.
    for (const Ref<EffectChangeHolder>& holder : in_set) renderers.push_back(holder->renderer);
    return renderers;
}

// A further slot

static void Complain(const std::string& fault) {
    zoLog::Error("MemoryManagement", "SetAdditionalMaterial -> " + fault);
}

void GameObjectMaterialSwitchMgr::SetAdditionalMaterial(bool in_enable, Material* in_refMaterial,
                                                        const Renderers& renderers) {
    if (renderers.empty()) return Complain("in_rendererArray == EMPTY");
    if (!in_refMaterial)
        return Complain("in_refMaterial == null, path: " + (renderers[0] ? renderers[0]->GetSceneObject().Path() : ""));
    for (const Handle<Renderer>& renderer : renderers) {
        if (!renderer) {
            Complain("in_renderer == null");
            continue;
        }
        std::vector<Handle<Material>> slots = renderer->SharedMaterials();
        const auto present = std::find(slots.begin(), slots.end(), in_refMaterial);
        // Skips renderers already in the wanted state, so enabling twice adds one slot, and
        // disabling what isn't there does nothing.
        if (in_enable == (present != slots.end())) continue;
        if (in_enable)
            slots.push_back(in_refMaterial);
        else
            slots.erase(present);
        renderer->SetSharedMaterials(slots);
    }
}

// A null renderer isn't caught here but logged in the loop above.
void GameObjectMaterialSwitchMgr::SetAdditionalMaterial(bool in_enable, Material* in_refMaterial, Renderer* renderer) {
    SetAdditionalMaterial(in_enable, in_refMaterial, Renderers{renderer});
}

} // namespace orvanta
