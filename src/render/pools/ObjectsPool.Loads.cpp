// Requests that load what is missing, and clearing.

#include "render/pools/ObjectsPool.h"
#include "assets/resources/ResourcesManager.h"
#include "config/ConfigConstants.h"
#include "core/log/zoLog.h"
#include "core/services/StaticDependenciesHolder.h"
#include "engine/base/Error.h"
#include "engine/base/Log.h"
#include "engine/base/text/Format.h"
#include "engine/draw/particles/Particles.h"
#include "visuals/bubbles/BubbleRotator.h"
#include "visuals/camera/UICamera.h"

namespace orvanta {

// Null comes back when the budget is refused or the token is cancelled, and cb is not called then,
// so a caller must not rely on cb alone to learn of the end.
Task<ObjectsPool::Instance> ObjectsPool::request_obj_instance_async(
    std::string code, std::string assetVersion, Vector3 position, Quaternion rotation, ObjectPrefabType type,
    CancellationToken cancellation, ObjectCallback cb, bool ignoreObjectsTakenStats, std::string overridenPath,
    const IInstantiateCooldownContext* context) { // the context is asked before the first wait only
    const std::string poolName = overridenPath.empty() ? UpdateCodeForType(code, assetVersion, type) : overridenPath;
    // The template may be kept under the bare code or under the pool name; either spares the load.
    const bool prefabExists = HasPrefab(code) || HasPrefab(poolName);
    if (!CheckForBudget(code, type, poolName, prefabExists, context)) co_return nullptr;
    if (!prefabExists) {
        ResourcesManager& resources = *StaticDependenciesHolder::ResourcesManager;
        const std::string path = get_prefab_path_by_code(type, poolName, assetVersion);
        // The result of the load is not used here; RequestNow is left to find the template by its
        // name.
        co_await resources.LoadAssetRoutine(path, resources.MapPath(path)).With(cancellation).Quietly();
    }
    // Also asked when nothing was loaded, so a token that is already cancelled takes no object out
    // of the pool.
    if (cancellation.IsCancelled()) co_return nullptr;
    const Instance object =
        RequestNow(code, assetVersion, position, rotation, type, overridenPath, true, ignoreObjectsTakenStats);
    cb(object);
    co_return object;
}

Task<ObjectsPool::Instance> ObjectsPool::request_obj_instance_by_path_async(std::string path,
                                                                            CancellationToken cancellation) {
    if (!HasPrefab(path)) co_await request_obj_addressables_async(path, cancellation);
    if (cancellation.IsCancelled()) co_return nullptr;
    co_return request_obj_instance(path, "", {}, {}, ObjectPrefabType::Unknown, false);
}

// Gives the template itself, not an instance. Templates the pool keeps come first, then
// get_prefab_by_code for both names, and a load that has to be waited for comes last. A template
// found in the later steps is filed under poolName, whichever name matched.
Task<ObjectsPool::Template> ObjectsPool::request_obj_async(std::string code, std::string assetVersion,
                                                           ObjectPrefabType type, CancellationToken cancellation,
                                                           std::string overridenPath) {
    if (code.empty()) co_return nullptr;
    const std::string poolName = overridenPath.empty() ? UpdateCodeForType(code, assetVersion, type) : overridenPath;
    for (const std::string& name : {code, poolName})
        if (HasPrefab(name)) co_return *prefabs_by_code.Find(name);
    Template found = get_prefab_by_code(type, code, assetVersion, true);
    if (!found) found = get_prefab_by_code(type, poolName, assetVersion, true);
    if (!found) {
        found = co_await request_obj_addressables_async(get_prefab_path_by_code(type, poolName, assetVersion),
                                                        cancellation);
    }
    add_to_prefabs_by_code(type, poolName, found);
    co_return found;
}

// A cancelled load and a missing asset both give null, so a caller that must tell them apart asks
// the token, as add_to_pool does.
Task<ObjectsPool::Template> ObjectsPool::request_obj_addressables_async(std::string path,
                                                                        CancellationToken cancellation) {
    try {
        co_return co_await StaticDependenciesHolder::ResourcesManager->LoadAssetRoutine(path, "", cancellation)
            .With(cancellation);
    } catch (const std::exception&) { // cancelled, or there is none
        co_return nullptr;
    }
}

// ---- Clearing

void ObjectsPool::ReleaseItemsWithAddressables(const OrderedMap<std::string, Objects>& taken) {
    if (ConfigConstants::release_addressables_on_pool_reset != 1) return;
    // Templates with an entry in taken are kept, since objects made from them may still be in use.
    for (const auto& [poolName, source] : GetPrefabsCurrentState())
        if (!taken.Contains(poolName)) ReleasePrefab(poolName, true);
}

// The jobs go first: running effects are handed back, and no job is left to return an object that
// has been destroyed. With clearTaken false only free instances end, while objects in use keep
// their entries, limits and templates.
void ObjectsPool::reset(bool clearTaken) {
    stop_all_jobs();
    const auto end = [this](OrderedMap<std::string, Objects>& lists) {
        // The list is emptied before its objects are destroyed, so the pool holds none that are
        // already gone.
        for (const auto& [poolName, objects] : std::exchange(lists, {}))
            for (const Instance& object : objects) DestoyObject(object.Get());
    };
    end(_objects_pool);
    if (!clearTaken) return ReleaseItemsWithAddressables(_objects_taken);

    const UICamera* camera = StaticDependenciesHolder::UICamera.Get();
    if (camera && camera->BubbleRotator) camera->BubbleRotator->Clear();
    limits_by_code.clear();
    copies_by_id.clear();
    end(_objects_taken);
    _instanceIdToCode.clear();
    if (ConfigConstants::release_addressables_on_pool_reset != 0)
        ReleaseItemsWithAddressables({});
    else
        prefabs_by_code.Clear();
}

void ObjectsPool::SetReplacePrefabsFromPreviewFolder(bool value) {
    if (value == _replacePrefabsFromPreviewFolder) return;
    Log::Write(LogKind::Warning, nullptr, "ReplacePrefabsFromPreviewFolder {0}", value ? "True" : "False");
    _replacePrefabsFromPreviewFolder = value;
    // Free instances may come from templates of the old setting and are ended; those in use stay
    // as they are.
    reset(false);
}

void ObjectsPool::ReduceQualityWSA(SceneObject& object, ObjectPrefabType type) {
    if (type == ObjectPrefabType::Bullet) return;
    for (Renderer* renderer : object.GetComponentsBelow<Renderer>(Search::ActiveOnly)) {
        renderer->SetReceivesShadows(false);
        renderer->SetCastsShadows(ShadowCasting::Off);
        renderer->SetUsesReflection(false);
        renderer->SetUsesLightProbes(false);
    }
    const int32_t fraction = ConfigConstants::wsa_particles_reduce_fraction_value;
    // This also guards the division below. With a fraction of 4 a limit of 100 particles becomes
    // 25, and one of 3 becomes 1 instead of 0. The present limit is what gets divided, so a second
    // call on the same object would cut it again.
    if (fraction <= 0) return;
    for (ParticleSystem* particles : object.GetComponentsBelow<ParticleSystem>(Search::ActiveOnly))
        particles->Main().MaxParticles = std::max(1, particles->Main().MaxParticles / fraction);
}

} // namespace orvanta
