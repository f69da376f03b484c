#pragma once

#include "engine/draw/Fwd.h"
#include "engine/scene/assets/AssetCatalogue.h"
#include "render/managers/MaterialEffectsShaderMapHolder.h"
#include "render/managers/SubsystemMgrBase.h"

namespace orvanta {

class EffectChangeHolder : public RefCounted { // what an effect did to one renderer
public:
    Handle<Renderer> renderer;
    Handle<Material> baseMaterial;
    Handle<Material> currentCloneEffectMaterial; // is destroyed with the effect, whoever put it here
    Ref<RefCounted> _keptBase;                   // The renderer may have been the last to hold its own material.
};

// Gives the renderers of an object other materials for a while, and puts their own back. A renderer carries one effect
// at a time: the first keeps it. Whoever puts an effect on an object removes it before the object is released.
class GameObjectMaterialSwitchMgr : public SubsystemMgrBase<GameObjectMaterialSwitchMgr> {
public:
    using EFFECT_TYPE_ENUM = orvanta::EFFECT_TYPE_ENUM;
    using Holders = std::vector<Ref<EffectChangeHolder>>;
    using Renderers = std::vector<Handle<Renderer>>;
    static bool IsReady() { return Initialized; }

    // The renderers that took the effect. A clone keeps its shader: the caller switches shader or keywords.
    Holders SetupMaterialEffectToGameObject(SceneObject* in_rootGameObject, EFFECT_TYPE_ENUM in_effectType,
                                            bool in_cloneAndReplaceMaterial = true);
    void RemoveEffectMaterialFromGameObject(const SceneObject* in_rootGameObject, EFFECT_TYPE_ENUM in_effectType);
    void RemoveAllEffectsMaterialFromGameObject(const SceneObject* in_rootGameObject);
    void RemoveAllEffectsMaterialFromGameObject(const SceneObject& root) {
        RemoveAllEffectsMaterialFromGameObject(&root);
    }

    bool GameObjectAlreadyHaveMaterialEffect(const SceneObject* in_rootGameObject,
                                             EFFECT_TYPE_ENUM in_effectType) const;
    Holders GetMaterialEffectHolderForObject(const SceneObject* in_rootGameObject,
                                             EFFECT_TYPE_ENUM in_effectType) const;
    Renderers GetRendersWithShadersAvalibleForThisEffect(const SceneObject* in_rootGameObject,
                                                         EFFECT_TYPE_ENUM in_effectType,
                                                         bool in_withAlredyUsedByAnotherEffects) const;
    struct Use {
        bool IsAlreadyUsed = false;
        EFFECT_TYPE_ENUM EffectType = EFFECT_TYPE_ENUM::NONE;
        Ref<EffectChangeHolder> Holder;
    };
    Use CheckRenderAlreadyUsedByEffect(const SceneObject* in_gameObj, const Renderer* in_renderer) const;
    Handle<Shader> GetShaderVariantByEffectType(EFFECT_TYPE_ENUM in_effectType, const Shader* in_sourceShader) const;
    std::vector<Handle<Material>> GetAllCreatedMaterialsWithTextureNameOnSlot(std::string_view textureName,
                                                                              std::string_view slot) const;
    void FillShaderSwitchMap(const MaterialEffectsShaderMapHolder& holder);

    static Renderers ExtractRenderArrayFromEffectChangeHolderSet(const Holders& in_set);
    static Ref<EffectChangeHolder> PrepareMatPairToGameObject(Renderer* in_rendererObject,
                                                              bool in_cloneAndReplaceMaterial);
    // Adds the material as a further slot, or takes that away.
    static void SetAdditionalMaterial(bool in_enable, Material* in_refMaterial, const Renderers& renderers);
    static void SetAdditionalMaterial(bool in_enable, Material* in_refMaterial, Renderer* renderer);

protected:
    Task<> OnAfterInitAsync() override;

private:
    struct Change {
        EFFECT_TYPE_ENUM Type;
        Ref<EffectChangeHolder> Holder;
    };
    struct AllEffectsHelpInfo {
        Handle<SceneObject> Root; // the address of an ended root may come again
        std::vector<Change> Changes;
    };
    std::span<const Change> ChangesOf(const SceneObject* root) const;
    void Remove(const SceneObject* root, std::optional<EFFECT_TYPE_ENUM> type);
    const ShaderPair* FindPair(EFFECT_TYPE_ENUM type, const Shader* source) const;

    std::unordered_map<const SceneObject*, AllEffectsHelpInfo> m_EffectHelperDictionaty;
    AssetLoad<Handle<MaterialEffectsShaderMapHolder>> _shaderMap; // The asset and its shaders last as long as this.
    std::map<EFFECT_TYPE_ENUM, std::vector<ShaderPair>> _EffectTypeShaderPairsDictionary;
};

} // namespace orvanta
