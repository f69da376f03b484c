/*
 * Turns a level into a prefab name and declares the command center views that use it.
 * CCVewControllerBase adds random special animations, and CCWithCannonModuleVC builds on it with a
 * cannon and scaffolding, each loaded into its own holder. AfterInstantiateImpl starts both parts
 * and OnReleaseImpl takes them down, while ChangeModule and CheckScaffolding can be called in
 * between.
 */
#pragma once

#include "battle/objects/MapObject.h"
#include "engine/base/tasks/Cancellation.h"
#include "engine/scene/DataAsset.h"
#include "engine/scene/Transform.h"
#include "visuals/cannon/ICCWithActivateStateVC.h"
#include "visuals/cannon/ICCWithAttackOnTargetsVC.h"
#include "visuals/cannon/ICCWithDropDownBombVC.h"
#include "visuals/controllers/BuildingViewController.h"
#include "visuals/effects/VfxInstantiateHelper.h"

namespace orvanta {

class AnimatorViewController_OV_Wex;
class GameObjectState;
class RefCounted;
class VfxInstantiatePropertiesHolder;

class CCVewControllerBase : public BuildingViewController { // At home a command center stirs now and then.
public:
    static constexpr Vector2 TimeBetweenSpecialAnimationStarts{5, 10};

    void AfterInstantiateImpl(RefCounted* parentLogicObject) override;

    // It may be unset, or have no special states; the view then just stays still.
    Handle<AnimatorViewController_OV_Wex> BaseAnimatorVC;

    BOOST_DESCRIBE_CLASS(CCVewControllerBase, (BuildingViewController), (BaseAnimatorVC), (), ())
};

class CCModuleScriptableObjectPropHolder : public DataAsset {
public:
    static constexpr std::string_view CANNON_MODULE_PREFAB_NAME = "CCCannonModule_";

    std::vector<std::string> CCCannonModulePrefabNames; // by level; an empty one has the usual name

    std::string GetModulePrefabNameByLevel(int32_t level) const;
    // The suffix goes onto the finished name, so a custom name "Big" gives "Big_forInfo" and an
    // unnamed level 2 gives "CCCannonModule_2_forInfo".
    std::string GetModuleInfoPrefabNameByLevel(int32_t level) const {
        return GetModulePrefabNameByLevel(level) + "_forInfo";
    }

    BOOST_DESCRIBE_CLASS(CCModuleScriptableObjectPropHolder, (DataAsset), (CCCannonModulePrefabNames), (), ())
};

// This command center carries a cannon, which is a model of its own for each level, and passes the battle on to it.
class CCWithCannonModuleVC : public CCVewControllerBase,
                             public ICCWithDropDownBombVC,
                             public ICCWithActivateStateVC,
                             public ICCWithAttackOnTargetsVC {
public:
    void AfterInstantiateImpl(RefCounted* parentLogicObject) override;
    void OnReleaseImpl() override;
    void OnEnable() override;
    void OnStateChangedImpl(GameObjectState* state) override;
    void MakeDropDownBomb(bool isActive) override;
    void SetActivationState(bool isActive, bool instantly) override;
    void MakeShotsToTargets(const std::vector<Ref<MapObject>>& targets) override;

    // Optional: without it ModuleName builds the usual name from the level.
    Handle<CCModuleScriptableObjectPropHolder> CCModulePropHolder;
    Handle<Transform> CannonModuleLinkTr, ScaffoldingLinkTr;
    // Optional: without it CheckScaffolding loads nothing.
    Handle<VfxInstantiatePropertiesHolder> ScaffoldingVfxDescHolder;

    // The swap is not immediate. The old module is gone on return, and the new one appears when
    // its load completes.
    void ChangeModule(int32_t level, bool playIdle);
    void CheckScaffolding(bool isBuildingProgressNow, bool instant);
    std::string GetCannonModuleInfoPrefabNameByLevel(int32_t level) const { return ModuleName(level) + "_forInfo"; }

private:
    // CheckScaffolding computes these values and OnEnable compares them, so their order and
    // numbers must stay as they are.
    enum class VisualState : int32_t { ShowInstantly = 0, ShowWithAnimation, HideInstantly, HideWithAnimation };

    std::string ModuleName(int32_t level) const;
    void ClearModule();
    void ApplyVisualState();
    void ClearModuleScaffolding();

    Ref<VfxHolder> _moduleObjHolder, _scaffolding;
    // _scaffoldingLife covers both the load and the time the model stands, while _scaffoldingFade
    // covers only the wait before a faded model is removed.
    RunSlot _moduleLoad, _scaffoldingLife, _scaffoldingFade;
    // The initial value is not acted on, because CheckScaffolding writes the state before it
    // starts _scaffoldingLife.
    VisualState _scaffoldingState{};

    BOOST_DESCRIBE_CLASS(CCWithCannonModuleVC, (CCVewControllerBase),
                         (CCModulePropHolder, CannonModuleLinkTr, ScaffoldingLinkTr, ScaffoldingVfxDescHolder), (), ())
};

} // namespace orvanta
