// Instances made before they are needed: for a battle, or as the last run left them.

#include "render/pools/ObjectsPool.h"
#include "assets/resources/ResourcesManager.h"
#include "config/Feature.h"
#include "core/services/StaticDependenciesHolder.h"
#include "core/settings/PlatformHelper.h"
#include "debug/console/DebugTool.h"
#include "engine/base/text/Json.h"
#include "engine/draw/particles/Particles.h"
#include "platform/account/UserInfo.h"
#include "platform/prefs/PlayerPrefsManager.h"
#include "visuals/controllers/ObjectPropertiesCommon.h"

namespace orvanta {

static bool HasParticlesNotToPool(const SceneObject& source) {
    return DebugTool::DISABLE_POOL == DebugTool::PoolDisable::particles &&
           source.GetComponentBelow<ParticleSystem>(Search::WithInactive);
}

static bool IsStored(const SceneObject& source) {
    // A template without this component counts as one to store.
    const auto* properties = source.GetComponent<ObjectPropertiesCommon>();
    return !properties || properties->StoreInPool();
}

// Tops the pool up to count free instances instead of adding that many: with 5 wanted and 2 free
// it makes 3, with 7 free none. The template must be known already, as the result of Find is
// dereferenced.
void ObjectsPool::Fill(const std::string& poolName, int32_t count) {
    for (int32_t missing = count - GetPoolSize(poolName); missing > 0; --missing) {
        const Instance object = SceneObject::Instantiate(**prefabs_by_code.Find(poolName), {}, {});
        Remember(*object, poolName);
        object->KeepAcrossScenes();
        object->SetActive(false);
        AddToPool(*object);
        // The event comes last, when the instance is remembered, inactive and in the pool, so a
        // listener that clears the pool ends this one too.
        OnNewObjectInstanceEvent(poolName, object);
        // Somebody who heard of it has cleared the pool.
        if (!HasPrefab(poolName)) return;
    }
}

Task<> ObjectsPool::check_and_fill(std::string code, std::string asset_version, ObjectPrefabType type, int32_t required,
                                   bool use_code_without_path) {
    if (PlatformHelper::IsReplayChecker || DebugTool::DISABLE_POOL == DebugTool::PoolDisable::all) co_return;
    const std::string poolName = use_code_without_path ? code : UpdateCodeForType(code, asset_version, type);
    // A template at hand is tried before a load that has to be waited for. If
    // add_to_prefabs_by_code turns the result down, nothing is made, since the lookup below needs
    // an entry.
    if (!HasPrefab(poolName)) {
        Template found = get_prefab_by_code(type, poolName, asset_version, true);
        if (!found)
            found = co_await request_obj_addressables_async(get_prefab_path_by_code(type, poolName, asset_version));
        if (!add_to_prefabs_by_code(type, poolName, found)) co_return;
    }
    const SceneObject& source = **prefabs_by_code.Find(poolName);
    if (!HasParticlesNotToPool(source) && IsStored(source)) Fill(poolName, required);
}

// The code serves as the pool name just as it is, while path says what to load. If the resources
// already have a template under the code, there is no load and the token is not asked.
Task<> ObjectsPool::add_to_pool(std::string path, std::string code, int32_t count, CancellationToken cancellation) {
    if (!HasPrefab(code)) {
        ReleasePrefab(code, true);
        ResourcesManager& resources = *StaticDependenciesHolder::ResourcesManager;
        Template found = resources.FindTemplateForPath(code, true);
        if (!found) {
            co_await request_obj_addressables_async(path, cancellation);
            if (cancellation.IsCancelled()) co_return;
            found = resources.FindTemplateForPath(path, true);
        }
        if (!found) co_return;
        KeepPrefab(code, found);
    }
    const SceneObject& source = **prefabs_by_code.Find(code);
    const bool isLimited = DebugTool::DISABLE_POOL == DebugTool::PoolDisable::particles;
    // StoreInPool has a say here only while DISABLE_POOL is set to particles, whereas
    // check_and_fill asks it in each mode that gets that far.
    if (!HasParticlesNotToPool(source) && !(isLimited && !IsStored(source))) Fill(code, count);
}

// ---- What was in use when the application last went to the background

std::string ObjectsPool::SAVED_OBJECTS_KEY() {
    return "saved_objects_" + StaticDependenciesHolder::UserInfo->uniqueIdentifier();
}

// Counts instances in use, not free ones: three taken from Units/marine are written as 3 under
// that name, and preload_objects later tops the pool up to the same number.
void ObjectsPool::save_loaded_objects_info() const {
    const Ref<Dictionary> counts = New<Dictionary>();
    for (const auto& [poolName, taken] : _objects_taken)
        if (!taken.empty()) counts->Set(poolName, int32_t(taken.size()));
    StaticDependenciesHolder::StoredPrefsManager->SetString(SAVED_OBJECTS_KEY(), Json::Write(counts));
}

void ObjectsPool::delete_saved_objects() const {
    StaticDependenciesHolder::StoredPrefsManager->SetString(SAVED_OBJECTS_KEY(), "");
}

Task<> ObjectsPool::preload_objects() {
    PlayerPrefsManager& prefs = *StaticDependenciesHolder::StoredPrefsManager;
    if (!PRELOADED || (Feature::TestServer() && prefs.HasKey("disable_prewarm"))) co_return;
    const std::string saved = prefs.GetString(SAVED_OBJECTS_KEY());
    if (saved.empty()) co_return;
    OrderedMap<std::string, int32_t> counts;
    // This value has to outlive the loop, because list points into it. Saved text that is not a
    // dictionary leaves counts empty, and nothing is made.
    const Value read = Json::Read(saved);
    if (const Dictionary* list = read.AsDictionary())
        for (const auto& [poolName, count] : *list) counts.Set(poolName, count.ToInt());
    co_await pre_instantiation_async(counts);
}

Task<> ObjectsPool::pre_instantiation_async(OrderedMap<std::string, int32_t> counts) {
    std::vector<Task<>> fills;
    // The names are pool names already, so the last argument keeps check_and_fill from deriving
    // another name from them.
    for (const auto& [poolName, count] : counts)
        fills.push_back(check_and_fill(poolName, "", ObjectPrefabType::Unknown, count, true));
    return WhenAll(std::move(fills));
}

Routine ObjectsPool::pre_instantiation_routine(OrderedMap<std::string, int32_t> counts) {
    co_yield Step();
    float start = Time::Real();
    // Unlike pre_instantiation_async, this fills one pool at a time and rests for a step once more
    // than MAX_TIME_PER_FRAME has gone by. The clock is read between pools only, so one large
    // count can overrun the limit.
    for (const auto& [poolName, count] : counts) {
        co_yield Step::After(check_and_fill(poolName, "", ObjectPrefabType::Unknown, count, true));
        if (Time::Real() - start <= MAX_TIME_PER_FRAME) continue;
        co_yield Step();
        start = Time::Real();
    }
}

} // namespace orvanta
