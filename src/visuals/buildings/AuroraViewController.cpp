/*
 * Builds the aurora out of pooled modules and takes it apart again. After instantiation it decides
 * whether the aurora is available, places the modules' parent, clears what an earlier assembly
 * left and starts a new one, which loads the modules one after another up to the level of the
 * prefab. Objects are recorded as they arrive, so that Dismantle can give them up, and their
 * highlight renderers are appended to the building's own set. The accelerator also gets a unit
 * that alternates between walking and running in a loop tied to the same cancellation.
 */
#include "visuals/buildings/AuroraViewController.h"

#include "battle/objects/MapObject.h"
#include "battle/objects/ObjectHelpers.h"
#include "config/ConfigQueryHelpers.h"
#include "config/Names.h"
#include "core/scene/TransformHelper.h"
#include "core/services/StaticDependenciesHolder.h"
#include "engine/scene/DataAsset.h"
#include "model/world/LibModel.h"
#include "render/pools/ObjectPrefabType.h"
#include "render/pools/ObjectsPool.h"
#include "views/base/LandTerrain.h"
#include "visuals/animation/UVAnimationMover.h"
#include "visuals/camera/ISelectableSceneObject.h"
#include "visuals/controllers/AnimatorViewController_OV_Wex.h"
#include "visuals/controllers/EffectsControllerBase.h"
#include "visuals/controllers/ModelParts.h"
#include "visuals/controllers/ObjectPropertiesCommon.h"
#include "visuals/controllers/Switch.h"
#include "visuals/controllers/ViewSteps.h"

namespace orvanta {

constexpr int32_t FLACK_DISABLE_ANIMATION_INDEX = 0, FLACK_ENABLE_ANIMATION_INDEX = 1, UNIT_WALK_INDEX_ANIMATION = 4;
constexpr int32_t ACCELERATOR_DISABLE_ANIMATION_INDEX = 0, ACCELERATOR_ENABLE_ANIMATION_INDEX = 1;
// The belt moves against the unit, hence the opposite signs, and both double their speed for
// running.
constexpr float TREADMILL_SPEED = -1, TREADMILL_SPEED_FAST = -2, UNIT_SPEED = 1, UNIT_SPEED_FAST = 2;
constexpr std::string_view DESTABILIZER_RAY_NAME = "RayVolumetricPS";

static int32_t UpgradeOf(std::string_view classId) {
    return StaticDependenciesHolder::LibModel->Get(WorldSections::User, "upgrades", classId);
}

bool AuroraViewController::GetAuroraAvailable() {
    const Dictionary* center = StaticDependenciesHolder::ConfigQueryHelpers->GetConfigItemByCode(UpgradeOf("40100"));
    // No config item means not available. An item without a level counts as level 1, which is
    // below the 8 that is needed.
    return center && objects::IntIn(center, "level", 1) >= AURORA_LEVEL_CC;
}

void AuroraViewController::AfterInstantiateImpl(RefCounted* parentLogicObject) {
    EffectsControllerBase::AfterInstantiateImpl(As<MapObject>(parentLogicObject));
    // In the GUI the aurora is shown whatever the player's level, and the terrain is not told
    // about it.
    const bool isAvailable = GuiNow() || GetAuroraAvailable();
    if (auto* terrain = GuiNow() ? nullptr : FindLandTerrain()) terrain->OnAuroraAvailableChange(isAvailable);
    SetPlace(ModulesTransform, GuiNow() ? Vector3() : AuroraOffsetPosition());
    Dismantle(); // An upgraded building may keep its model.
    if (isAvailable && PropHolder) AuroraAssembleModules(_assembly.Restart({LifetimeToken()})).Forget();
}

void AuroraViewController::OnReleaseImpl() {
    EffectsControllerBase::OnReleaseImpl();
    Dismantle();
}

void AuroraViewController::Dismantle() {
    // Cancelled first, so that an assembly still under way does not go on adding modules to what
    // is being cleared.
    _assembly.Cancel();
    // Cuts off what the modules appended. With 3 renderers of its own and 6 from modules, the set
    // goes from 9 back to 3. The exchange empties the count, so a second call leaves the set
    // alone.
    if (_ownHighlights) GetComponent<MaterialEffectObjectSet>()->m_higlight.resize(*std::exchange(_ownHighlights, {}));
    for (auto& created : std::exchange(m_createdObjects, {})) created.Clear();
}

// The levels add up: 0 gives the base alone, 2 gives base, dirty bomb and destabilizer, and 4
// gives all five modules.
Task<> AuroraViewController::AuroraAssembleModules(CancellationToken token) {
    if (const auto base = co_await MakeModule(PropHolder->BaseModuleName, token)) SetUpBase(*base);
    if (PrefabLevel == 0) co_return;
    co_await MakeModule(PropHolder->DirtyBombModuleName, token);
    if (PrefabLevel == 1) co_return;
    if (const auto destabilizer = co_await MakeModule(PropHolder->DestabilizerModuleName, token))
        Switch(Handle<Transform>(destabilizer->GetTransform().FindBelow(DESTABILIZER_RAY_NAME)), !GuiNow());
    if (PrefabLevel == 2) co_return;
    const auto accelerator = co_await MakeModule(PropHolder->AcceleratorModuleName, token);
    // Not awaited, because this loop has no end of its own while the walker exists, and the last
    // module would never be loaded.
    if (accelerator && !GuiNow() && AcceleratorUnitTransform) WalkAndRun(accelerator, token).Forget();
    if (PrefabLevel != 3) co_await MakeModule(PropHolder->Module4Name, token);
}

Task<Handle<SceneObject>> AuroraViewController::Make(std::string name, ObjectPrefabType type, Handle<Transform> parent,
                                                     CancellationToken token) {
    const bool isUnit = type == ObjectPrefabType::Unit;
    const Handle<SceneObject> made =
        co_await ObjectsPool::instance().request_obj_instance_async(name, "1", {}, {}, type, token);
    // An object that arrives after the cancellation is not in the list yet, so Dismantle could not
    // find it. It goes back to the pool here, before the throw.
    if (made && token.IsCancelled()) ObjectsPool::instance().disable_obj(made.Get(), name, "1", type);
    token.ThrowIfCancelled();
    if (!made) co_return nullptr;
    m_createdObjects.emplace_back(name, made.Get(), type, /*in_forceDelete=*/isUnit);
    ObjectLayer::SetLayerForObject(*made, GetSceneObject().Layer(), /*includeChilds=*/!isUnit);
    TransformHelper::LinkAndResetTransform(parent.Get(), &made->GetTransform());
    co_return made;
}

Task<Handle<SceneObject>> AuroraViewController::MakeModule(std::string name, CancellationToken token) {
    const Handle<Transform> parent = ModulesTransform ? ModulesTransform.Get() : &GetTransform();
    const Handle<SceneObject> module = co_await Make(name, ObjectPrefabType::MapObject, parent, token);
    const auto* added = module ? module->GetComponent<MaterialEffectObjectSet>() : nullptr;
    if (!added) co_return module;
    auto* own = GetComponent<MaterialEffectObjectSet>();
    auto& lit = (own ? *own : GetSceneObject().AddComponent<MaterialEffectObjectSet>()).m_higlight;
    // Counted just once, before the first module adds anything. Counting again at the second
    // module would make the first one's renderers look like the building's own.
    if (!_ownHighlights) _ownHighlights = lit.size();
    lit.insert(lit.end(), added->m_higlight.begin(), added->m_higlight.end());
    co_return module;
}

void AuroraViewController::SetUpBase(SceneObject& module) const {
    // The children are numbered from 1 and the levels from 0: level 2 switches on "ao_3" and
    // switches the other four off.
    for (int32_t level = 0; level < 5; ++level)
        Switch(Handle<Transform>(module.GetTransform().FindBelow(Format("ao_{0}", level + 1))), level == PrefabLevel);
    PlayState(module.GetComponent<AnimatorViewController_OV_Wex>(),
              PrefabLevel > 0 ? FLACK_ENABLE_ANIMATION_INDEX : FLACK_DISABLE_ANIMATION_INDEX);
}

static Switcher PutOnTreadmill(const SceneObject& unit) {
    const auto* parts = unit.GetComponent<ObjectPropertiesCommon>();
    // Without these parts there is no walker, and the loop in WalkAndRun does not start.
    if (!parts || !parts->BasicTransform) return {};
    if (parts->RotationTransform) parts->RotationTransform->SetEuler({0, 90, 0});
    Switch(parts->BasicTransform, true);
    auto* walker = parts->BasicTransform->GetComponent<AnimatorViewController_OV_Wex>();
    // An animator on the basic transform is preferred; the one on the unit itself is the fallback.
    return walker ? walker : unit.GetComponent<AnimatorViewController_OV_Wex>();
}

Task<> AuroraViewController::WalkAndRun(Handle<SceneObject> accelerator, CancellationToken token) {
    const auto unit =
        co_await Make(std::to_string(UpgradeOf("100")), ObjectPrefabType::Unit, AcceleratorUnitTransform, token);
    const Switcher walker = unit ? PutOnTreadmill(*unit) : Switcher();
    const Switcher machine = accelerator->GetComponent<AnimatorViewController_OV_Wex>();
    const auto belts = accelerator->GetComponentsBelow<UVAnimationMover>(Search::WithInactive);
    // Checked here once, so that the code below can use channel 0 wherever there is a belt.
    const Handle<UVAnimationMover> belt =
        belts.empty() || belts[0]->AnimationChanelDescArray.empty() ? nullptr : belts[0];
    // Begins with walking and changes over on each pass.
    for (bool runs = false; walker; runs = !runs) {
        // While the building is hidden the loop waits here and changes nothing.
        co_await Frame::Until([this] { return GetSceneObject().ActiveInHierarchy(); }, token);
        PlayState(machine, runs ? ACCELERATOR_ENABLE_ANIMATION_INDEX : ACCELERATOR_DISABLE_ANIMATION_INDEX);
        PlayState(walker, UNIT_WALK_INDEX_ANIMATION);
        // The speeds of the moment are the start of the blend, so a blend that was cut short goes
        // on without a jump. From walk to run, half way through, the unit is at 1.5 and the belt
        // at -1.5.
        const float pace = walker->ChangeStateAnimator->Speed(),
                    pull = belt ? belt->AnimationChanelDescArray[0].ySpeed : 0;
        // The blend runs beside the pause below, and a new pass replaces one that has not
        // finished. Its values are captured by copy because the loop changes runs in the meantime.
        Ramp(PropHolder->AcceleratorSmoothChangeSpeedTimelenght, _blend.Restart({token}), [=](float share) {
            if (walker) walker->SetSpeed(std::lerp(pace, runs ? UNIT_SPEED_FAST : UNIT_SPEED, share));
            if (belt)
                belt->AnimationChanelDescArray[0].ySpeed =
                    std::lerp(pull, runs ? TREADMILL_SPEED_FAST : TREADMILL_SPEED, share);
        }).Forget();
        co_await Frame::Delay(RandomIn(PropHolder->AcceleratorIncidentTime), TimeKind::Game, token);
    }
}

static const AllRegistered<AuroraCommonProp, AuroraViewController> registered;

} // namespace orvanta
