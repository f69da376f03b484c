/*
 * Ties the lifetime of pooled objects and templates to one map view. From construction to Dispose
 * the battle variant listens to the ObjectsPool singleton, notes new instances and templates by
 * id, and moves instances to the additive scene once there is a helper for it. Dispose stops
 * listening and then ends what was noted. After SubscribeToAskForBudget the pool's budget
 * questions also come here and pass a frame budget and then a cooldown.
 */
#include "render/pools/ObjectsCleanHelperBase.h"

#include "app/root/App.h"
#include "assets/resources/ResourcesQuality.h"
#include "config/ConfigConstants.h"
#include "config/Feature.h"
#include "core/services/StaticDependenciesHolder.h"
#include "platform/links/LaunchOptions.h"
#include "render/pools/AdditiveSceneObjectsCleanHelperBase.h"
#include "render/pools/FrameBudgetManager.h"
#include "render/pools/IInstantiateCooldownContext.h"
#include "render/pools/ObjectsPool.h"

namespace orvanta {

ObjectsCleanHelperBase::ObjectsCleanHelperBase() = default;
ObjectsCleanHelperBase::~ObjectsCleanHelperBase() = default;
BuilderObjectsCleanHelper::~BuilderObjectsCleanHelper() = default;
NotBuilderObjectsCleanHelper::~NotBuilderObjectsCleanHelper() = default;

void ObjectsCleanHelperBase::Dispose() {
    // Null if InitializeAdditiveScene was not called before.
    if (SceneObjectsCleanHelper) SceneObjectsCleanHelper->Dispose();
    _audioHelper->Dispose();
}

Task<> ObjectsCleanHelperBase::LoadScene(Ref<AdditiveSceneObjectsCleanHelperBase> helper,
                                         CancellationToken cancellation) {
    // Stored before the wait, so a Dispose or a new instance during the load already finds the
    // helper.
    SceneObjectsCleanHelper = helper;
    co_await helper->LoadSceneAsync(cancellation).Quietly();
}

Task<> BuilderObjectsCleanHelper::InitializeAdditiveScene(CancellationToken cancellation) {
    return LoadScene(New<BuilderSceneObjectsCleanHelper>(), std::move(cancellation));
}

// ---- Battles and visits

static bool IsLowQuality() {
    // A benchmark run counts as normal quality even on a weak device.
    if (StaticDependenciesHolder::LaunchOptions->Benchmark) return false;
    return App::GotLowMemoryThisSession || DeviceFeatures::IsLowMemoryDevice ||
           StaticDependenciesHolder::ResourcesQuality->GetQuality() == EAssetDownloaderSettingsQuality::LOW;
}

// The quality is read once, so low memory noticed later in the battle does not change the
// cooldown. Templates the pool holds at this moment are noted as known, and ResetNewObjects spares
// them.
NotBuilderObjectsCleanHelper::NotBuilderObjectsCleanHelper() : _lowQuality(IsLowQuality()) {
    ObjectsPool& pool = ObjectsPool::instance();
    pool.OnNewPrefabEvent.Add(this, &NotBuilderObjectsCleanHelper::OnNewPrefab);
    pool.OnNewObjectInstanceEvent.Add(this, &NotBuilderObjectsCleanHelper::OnNewObjectInstance);
    for (const auto& [poolName, known] : pool.GetPrefabsCurrentState())
        if (known) _dontReleasePrefabsIds.insert(known->InstanceId());
}

Task<> NotBuilderObjectsCleanHelper::InitializeAdditiveScene(CancellationToken cancellation) {
    return LoadScene(New<NotBuilderSceneObjectsCleanHelper>(), std::move(cancellation));
}

void NotBuilderObjectsCleanHelper::OnNewPrefab(const std::string& poolName, const Handle<SceneObject>& loaded) {
    // One template can be kept under several pool names, so its id collects a set, and each name
    // is released later.
    if (loaded) _newPrefabsIdsToCodes[loaded->InstanceId()].insert(poolName);
}

void NotBuilderObjectsCleanHelper::OnNewObjectInstance(const std::string& poolName, const Handle<SceneObject>& object) {
    if (!object) return;
    // Keyed by instance id, so an object handed out again replaces its entry and is ended once.
    _objects.Set(object->InstanceId(), {poolName, object});
    if (SceneObjectsCleanHelper) SceneObjectsCleanHelper->MoveToScene(*object);
}

void NotBuilderObjectsCleanHelper::ResetNewObjects() {
    ObjectsPool& pool = ObjectsPool::instance();
    // The map is swapped for an empty one before the walk, so a pool event raised meanwhile cannot
    // disturb the loop. An object may lie free in the pool by now; it is taken off the pool's list
    // before it is ended, or the pool could hand it out again.
    for (const auto& [id, data] : std::exchange(_objects, {})) {
        if (!data.Instance) continue;
        pool.TryRemoveFromPoolObjectInstance(data.Code, data.Instance.Get());
        pool.disable_obj(data.Instance.Get(), data.Code, "", ObjectPrefabType::Unknown, true, false);
    }
    const bool removeHandles = Feature::RemoveAddressablesHandleOnNewObjectsRemove();
    for (const auto& [id, poolNames] : std::exchange(_newPrefabsIdsToCodes, {})) {
        if (_dontReleasePrefabsIds.contains(id)) continue;
        for (const std::string& poolName : poolNames) pool.ReleasePrefab(poolName, removeHandles);
    }
    // Only the constructor fills this set, so the protection of known templates covers a single
    // call.
    _dontReleasePrefabsIds.clear();
}

void NotBuilderObjectsCleanHelper::Dispose() {
    ObjectsPool& pool = ObjectsPool::instance();
    // Unsubscribing comes first, so nothing that happens in the pool during the clean-up is noted
    // as new.
    pool.OnNewPrefabEvent.Remove(this, &NotBuilderObjectsCleanHelper::OnNewPrefab);
    pool.OnNewObjectInstanceEvent.Remove(this, &NotBuilderObjectsCleanHelper::OnNewObjectInstance);
    // There is one slot for the receiver, and another helper may have taken it since; its
    // subscription must stay.
    if (pool.AskForBudgetEvent.Receiver() == this) pool.AskForBudgetEvent = {};
    ResetNewObjects();
    _instantiationCooldownManager.Dispose();
    ObjectsCleanHelperBase::Dispose();
}

// ---- What may be made now

void NotBuilderObjectsCleanHelper::SubscribeToAskForBudget() {
    // The flag is touched only when the setting is 1, because || stops early; with another value a
    // later call can still subscribe.
    if (ConfigConstants::check_budget_on_obj_request != 1 || std::exchange(_subscribedToAskForBudget, true)) return;
    ObjectsPool::instance().AskForBudgetEvent = {this, &NotBuilderObjectsCleanHelper::OnAskForBudgetEventHandler};
}

bool NotBuilderObjectsCleanHelper::OnAskForBudgetEventHandler(const std::string&, const std::string& poolName,
                                                              ObjectPrefabType type, bool prefabExists,
                                                              const IInstantiateCooldownContext* context) {
    // A refused frame budget ends the check here, so the cooldown records no spawn for an object
    // that will not be made.
    return CheckForFrameBudgetManager(poolName, type, prefabExists) &&
           CheckByInstantiationCooldownManager(poolName, context);
}

bool NotBuilderObjectsCleanHelper::CheckForFrameBudgetManager(const std::string& poolName, ObjectPrefabType type,
                                                              bool prefabExists) {
    using enum ObjectPrefabType;
    if (type != DestroyEffect && type != SelfDestroyEffect && type != DamageEffect) return true;
    return FrameBudgetManager::AskForBudget(prefabExists ? BudgetType::FXUse : BudgetType::FXNew, poolName, 3);
}

bool NotBuilderObjectsCleanHelper::CheckByInstantiationCooldownManager(const std::string& poolName,
                                                                       const IInstantiateCooldownContext* context) {
    const int32_t cooldown =
        _lowQuality ? ConfigConstants::instantiate_obj_cooldown_low_quality : ConfigConstants::instantiate_obj_cooldown;
    // Without a context there is nobody to hold a cooldown against, so the object is allowed.
    if (cooldown <= 0 || !context || context->ShouldIgnoreInstantiateCooldown()) return true;
    const std::optional<int32_t> hash = context->GetContextHash();
    // Milliseconds become seconds: 500 gives 0.5, where integer division would give 0.
    return !hash || _instantiationCooldownManager.CanSpawnUpdateLastSpawnTime(*hash, poolName, float(cooldown) / 1000);
}

} // namespace orvanta
