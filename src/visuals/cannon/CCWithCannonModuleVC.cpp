/*
 * Loads the cannon model for a level, hands battle events on to it, and shows or hides scaffolding
 * while the center is being worked on. Initialization goes through the base class first, then
 * loads the module, then checks the scaffolding. The two models have separate holders and
 * cancellation slots, so replacing the cannon leaves the scaffolding alone. The loads report back
 * through callbacks, so each step has to cope with a model that is not there yet.
 */
#include "visuals/cannon/CCWithCannonModuleVC.h"

#include "battle/ai/GameObjectState.h"
#include "battle/buildings/CommandCenterBuilderMapObject.h"
#include "battle/defences/CCWithCannonMapObjectHelper.h"
#include "battle/objects/MapObject.h"
#include "engine/scene/DataAsset.h"
#include "render/managers/HighlightOnSelectMgr.h"
#include "render/pools/ObjectPrefabType.h"
#include "visuals/cannon/CCModuleBaseVC.h"
#include "visuals/cannon/ICCWithActivateStateVC.h"
#include "visuals/cannon/ICCWithAttackOnTargetsVC.h"
#include "visuals/cannon/ICCWithDropDownBombVC.h"
#include "visuals/controllers/AnimatorViewController_OV_Wex.h"
#include "visuals/controllers/BuildingViewController.h"
#include "visuals/controllers/Switch.h"
#include "visuals/controllers/ViewSteps.h"
#include "visuals/effects/VfxInstantiateHelper.h"
#include "visuals/effects/VfxInstantiatePropertiesHolder.h"

namespace orvanta {

constexpr int32_t FadeinAnimationIndex = 0, FadeoutAnimationIndex = 1; // of the scaffolding

void CCVewControllerBase::AfterInstantiateImpl(RefCounted* parentLogicObject) {
    BuildingViewController::AfterInstantiateImpl(parentLogicObject);
    // A null parent passes this test, so the special animations run with no logic object at all or
    // with a CommandCenterBuilderMapObject, but not with other objects.
    if (parentLogicObject && !As<CommandCenterBuilderMapObject>(parentLogicObject)) return;
    // The list must not be empty, because the callback draws a random index from its size.
    if (!BaseAnimatorVC || !BaseAnimatorVC->Desc || BaseAnimatorVC->Desc->SpecialStateBind.empty()) return;
    NowAndThen(TimeBetweenSpecialAnimationStarts, LifetimeToken(), Owned(this, [this] {
                   return PlayAndMeasure(BaseAnimatorVC,
                                         Random::Range(0, int32_t(BaseAnimatorVC->Desc->SpecialStateBind.size())));
               }));
}

class CCWithRayViewController : public CCVewControllerBase { // Forms do not show its ray.
public:
    Handle<SceneObject> UpRayVfx;

    void AfterInstantiateImpl(RefCounted* parentLogicObject) override {
        CCVewControllerBase::AfterInstantiateImpl(parentLogicObject);
        // The ray starts according to GuiNow(), but OnUIRender3DSetupComplete switches it off
        // whatever was chosen here.
        Switch(UpRayVfx, !GuiNow());
    }
    void OnUIRender3DSetupComplete() override {
        CCVewControllerBase::OnUIRender3DSetupComplete();
        Switch(UpRayVfx, false);
    }

    BOOST_DESCRIBE_CLASS(CCWithRayViewController, (CCVewControllerBase), (UpRayVfx), (), ())
};

std::string CCModuleScriptableObjectPropHolder::GetModulePrefabNameByLevel(int32_t level) const {
    if (level < 0) return "";
    // The size is compared first, so a level past the end of the list is never used as an index.
    // With the names {"Big", ""}, level 0 gives "Big", while levels 1 and 5 give
    // "CCCannonModule_1" and "CCCannonModule_5".
    const bool isNamed = level < std::ssize(CCCannonModulePrefabNames) && !CCCannonModulePrefabNames[level].empty();
    return isNamed ? CCCannonModulePrefabNames[level] : Format("{0}{1}", CANNON_MODULE_PREFAB_NAME, level);
}

std::string CCWithCannonModuleVC::ModuleName(int32_t level) const {
    return CCModulePropHolder ? CCModulePropHolder->GetModulePrefabNameByLevel(level)
                              : Format("{0}{1}", CCModuleScriptableObjectPropHolder::CANNON_MODULE_PREFAB_NAME, level);
}

void CCWithCannonModuleVC::AfterInstantiateImpl(RefCounted* parentLogicObject) {
    CCVewControllerBase::AfterInstantiateImpl(parentLogicObject);
    // The cast gives null for a null parent as well as for an object without a cannon, and both
    // then get the model of level 1.
    const auto* center = dynamic_cast<const ICCWithCannonMapObject*>(parentLogicObject);
    ChangeModule(center ? center->CannonLvl(1) : 1, /*playIdle=*/false);
    // On first appearance the scaffolding takes its final pose at once, since work that was
    // already under way should not fade in.
    if (ParentLogicObj()) CheckScaffolding(ParentLogicObj()->RealStateIsWorkingProcessState(), /*instant=*/true);
}

void CCWithCannonModuleVC::OnReleaseImpl() {
    ClearModule();
    ClearModuleScaffolding();
    CCVewControllerBase::OnReleaseImpl();
}

// Of several loads only the newest arrives.
void CCWithCannonModuleVC::ChangeModule(int32_t level, bool playIdle) {
    // The old module goes before the new load starts, so two cannons never share the link
    // transform.
    ClearModule();
    VfxInstantiateProperties model = KeptVfx(ModuleName(level), CannonModuleLinkTr, *this);
    model.Type = ObjectPrefabType::MapObject;
    // Restart drops the load before this one, and the lifetime token ends the load together with
    // the view.
    HoldVfx(model, _moduleLoad.Restart({LifetimeToken()}), _moduleObjHolder,
            Owned(this, [this](Handle<SceneObject> made) {
                if (auto* module = made->GetComponent<CCModuleBaseVC>())
                    module->AfterInstantiate(ParentLogicObj(), LifetimeToken());
                // A new module begins asleep, without a transition. The call finds the module
                // through _moduleObjHolder, so it relies on the holder being filled before this
                // callback runs.
                SetActivationState(/*isActive=*/false, /*instantly=*/true);
            }));
}

void CCWithCannonModuleVC::ClearModule() {
    // The pending load is cancelled first, so that it cannot fill the holder again after the
    // clearing. Dispose has to run while the holder still has the object. With an empty holder
    // only the cancelling matters.
    _moduleLoad.Cancel();
    if (auto* module = PartOf<CCModuleBaseVC>(_moduleObjHolder)) module->Dispose();
    ClearVfx(_moduleObjHolder);
}

// Like the three forwarding methods below, this does nothing when the module lacks the interface.
// Calls made while a model is still loading are dropped and not repeated on arrival.
void CCWithCannonModuleVC::OnStateChangedImpl(GameObjectState* state) {
    if (auto* module = PartOf<ICCModuleWithOnChangeStateReactionVC>(_moduleObjHolder))
        module->OnStateChangedImpl(state);
}

void CCWithCannonModuleVC::MakeDropDownBomb(bool isActive) {
    if (auto* module = PartOf<ICCModuleWithDropDownBombVC>(_moduleObjHolder)) module->MakeDropDownBomb(isActive);
}

void CCWithCannonModuleVC::SetActivationState(bool isActive, bool instantly) {
    if (auto* module = PartOf<ICCModuleWithActivateStateVC>(_moduleObjHolder))
        module->SetActivationState(isActive, instantly);
}

void CCWithCannonModuleVC::MakeShotsToTargets(const std::vector<Ref<MapObject>>& targets) {
    if (auto* module = PartOf<ICCModuleWithAttackOnTargetsVC>(_moduleObjHolder)) module->MakeShotsToTargets(targets);
}

// ---- The scaffolding around the cannon

void CCWithCannonModuleVC::CheckScaffolding(bool isBuildingProgressNow, bool instant) {
    // The sum picks the enum value: 1 stands for animated and 2 for hiding. Work that ends with a
    // fade gives 1 + 2 = 3, HideWithAnimation, and work already under way at the start gives 0 + 0
    // = 0, ShowInstantly.
    _scaffoldingState = VisualState((instant ? 0 : 1) + (isBuildingProgressNow ? 0 : 2));
    // A running life means that the scaffolding is shown or still loading, so a second load must
    // not start. During loading the new state is only remembered, unless it is HideInstantly,
    // which cancels the load.
    if (_scaffoldingLife.IsRunning()) return ApplyVisualState();
    if (!isBuildingProgressNow || !ScaffoldingVfxDescHolder) return;
    const auto arrive = [this](Handle<SceneObject>) { // A fade starts from the opposite pose.
        // The state is read on arrival and not when the load began, so a change made in between is
        // respected. For HideWithAnimation the model is first set fully shown, then fades out.
        const bool fadesIn = _scaffoldingState == VisualState::ShowWithAnimation;
        PlayStateOf(_scaffolding, fadesIn ? FadeoutAnimationIndex : FadeinAnimationIndex, /*instantly=*/true);
        ApplyVisualState();
    };
    HoldVfx(VfxOn(ScaffoldingVfxDescHolder->Desc, ScaffoldingLinkTr, *this),
            _scaffoldingLife.Restart({LifetimeToken()}), _scaffolding, Owned(this, arrive));
}

// A fade that was cut short ends in its last pose.
void CCWithCannonModuleVC::OnEnable() {
    if (_scaffoldingLife.IsRunning())
        CheckScaffolding(_scaffoldingState < VisualState::HideInstantly, /*instant=*/true);
}

void CCWithCannonModuleVC::ApplyVisualState() {
    using enum VisualState;
    // Restarting first cancels the removal that an earlier fade-out has scheduled. Without it,
    // scaffolding that is shown again during that fade would vanish when the old delay ran out.
    const CancellationToken fade = _scaffoldingFade.Restart({LifetimeToken()});
    if (_scaffoldingState == HideInstantly) return ClearModuleScaffolding();
    if (!_scaffolding) return;
    const Switcher switcher = PartOf<AnimatorViewController_OV_Wex>(_scaffolding);
    if (_scaffoldingState != HideWithAnimation)
        return PlayState(switcher, FadeinAnimationIndex, _scaffoldingState == ShowInstantly);
    // The removal waits for the measured length of the fade, so the model is not taken away
    // halfway through.
    After(PlayAndMeasure(switcher, FadeoutAnimationIndex), fade, Owned(this, [this] { ClearModuleScaffolding(); }));
}

void CCWithCannonModuleVC::ClearModuleScaffolding() {
    _scaffoldingFade.Cancel();
    // Ending the life lets the next CheckScaffolding load a fresh model instead of addressing one
    // that is gone.
    _scaffoldingLife.Cancel();
    // The highlight is taken off while the object can still be reached; after ClearVfx the holder
    // no longer leads to it.
    if (ObjectOf(_scaffolding))
        HighlightOnSelectMgr::instance().RemoveHighlightFromChildObject(&GetSceneObject(), ObjectOf(_scaffolding));
    ClearVfx(_scaffolding);
}

static const AllRegistered<CCVewControllerBase, CCModuleScriptableObjectPropHolder, CCWithCannonModuleVC,
                           CCWithRayViewController>
    registered;

} // namespace orvanta
