/*
 * Hands out scene objects under pool names and takes them back for another use. A request turns a
 * code into a pool name, checks how many are in use, then takes the oldest free object or
 * instantiates the template, looking that up first if it is not known. A return switches the
 * object off, takes it off the list of those in use, and stores or destroys it. _instanceIdToCode
 * ties an object to the pool that made it, so it must be read before DestoyObject erases the
 * entry. Ended objects may linger in the lists until a later call drops them.
 */
#include "render/pools/ObjectsPool.h"

#include "app/root/App.h"
#include "app/root/AppGlobalState.h"
#include "assets/bundles/MaterialsHolder.h"
#include "assets/resources/ResourcesManager.h"
#include "config/Feature.h"
#include "config/GlobalConstants.h"
#include "core/log/zoLog.h"
#include "core/services/StaticDependenciesHolder.h"
#include "core/settings/PlatformHelper.h"
#include "core/tasks/Job.h"
#include "debug/benchmarks/PrewarmProfiler.h"
#include "debug/console/DebugTool.h"
#include "engine/base/Enums.h"
#include "engine/base/Lacks.h"
#include "engine/base/text/Format.h"
#include "engine/base/text/Strings.h"
#include "engine/draw/Lines.h"
#include "engine/draw/particles/Particles.h"
#include "engine/scene/Transform.h"
#include "render/quality/DeviceFeatures.h"
#include "render/quality/PerformanceMonitor.h"
#include "visuals/controllers/ObjectPropertiesCommon.h"

namespace orvanta {

static bool Lives(const Handle<SceneObject>& object) { // DestroyObject was not called either
    return object && !object->IsEnding();
}
static bool IsGone(const Handle<SceneObject>& object) {
    return !Lives(object);
}

// MAX_EFFECTS_SAME_ID is static and keeps its 2 until instance() first builds the pool, even on a
// low memory device.
ObjectsPool::ObjectsPool() {
    if (DeviceFeatures::IsLowMemoryDevice) MAX_EFFECTS_SAME_ID = 1;
}

ObjectsPool& ObjectsPool::instance() {
    // The pool lives until the process ends, as objects are given back to the very last.
    static auto* pool = new ObjectsPool;
    return *pool;
}

// ---- Names and templates

std::string ObjectsPool::UpdateCodeForType(std::string_view code, std::string_view assetVersion,
                                           ObjectPrefabType type) {
    // The dot belongs to the version, so an empty one leaves no trace: as a Unit, "tank" with "2"
    // gives "Units/tank.2" and with "" gives "Units/tank".
    const std::string version = assetVersion.empty() ? "" : "." + std::string(assetVersion);
    const std::string name(code);
    using enum ObjectPrefabType;
    // The result is the key for templates and object lists. For types with a folder here it is
    // also the path by which get_prefab_by_code looks for the template, so a changed pattern
    // changes both.
    switch (type) {
    case DestroyEffect:
        return "Effects/" + name + version + GlobalConstants::DESTROY_EFFECT_POSTFIX;
    case SelfDestroyEffect:
        return "Effects/" + name + version + GlobalConstants::SELF_DESTROY_EFFECT_POSTFIX;
    case DamageEffect:
        return "Effects/" + name + version + GlobalConstants::DAMAGE_EFFECT_POSTFIX;
    case Destroyed:
        return "Effects/" + name + GlobalConstants::DESTROYED_EFFECT_POSTFIX +
               version; // the only one with the version behind
    case Backlayer:
        return "Other/" + name + version + GlobalConstants::BACKLAYER_POSTFIX;
    case MapObject:
        return "MapObjects/" + name + version;
    // The version is left out, so all versions of an asteroid code share one pool and one
    // template.
    case Asteroid:
        return "Asteroids/" + name;
    case Obstacle:
        return "Obstacles/" + name + version;
    case Decor:
        return "Decor/" + name + version;
    case Unit:
        return "Units/" + name + version;
    case Tutorial:
        return "Tutorial/" + name + version;
    case LandSkin:
        return "Lands/" + name + version;
    // Effect, Bullet, Bubble and BasicEffect end here: the bare code is their pool name, and
    // get_prefab_by_code has a separate lookup for each of them.
    default:
        return name;
    }
}

// Follows the same cases as get_prefab_by_code but yields only the path, which MakeInstance uses
// to report a missing template. A type added to one switch needs its case in the other.
std::string ObjectsPool::get_prefab_path_by_code(ObjectPrefabType type, std::string_view poolName,
                                                 std::string_view assetVersion) {
    using enum ObjectPrefabType;
    switch (type) {
    case Effect:
        return ResourcesManager::GetTemplatePath("Effects/", poolName, assetVersion);
    case Bullet:
        return ResourcesManager::GetTemplatePath("Bullets/", poolName, assetVersion);
    case Bubble:
        return ResourcesManager::GetTemplatePath("Other/", poolName, assetVersion);
    case BasicEffect:
        return ResourcesManager::GetTemplatePath("BasicEffects/", poolName);
    default:
        return std::string(poolName);
    }
}

ObjectsPool::Template ObjectsPool::get_prefab_by_code(ObjectPrefabType type, const std::string& poolName,
                                                      std::string_view assetVersion, bool useMap) {
    ResourcesManager& resources = *StaticDependenciesHolder::ResourcesManager;
    using enum ObjectPrefabType;
    switch (type) {
    case Effect:
        return resources.FindTemplateForEffect(poolName, assetVersion, useMap);
    case Bullet:
        return resources.FindTemplateForBullet(poolName, assetVersion, useMap);
    case Bubble:
        return resources.FindTemplateForOtherObj(poolName, assetVersion, useMap);
    case BasicEffect:
        return resources.FindTemplateForBasicEffect(poolName, useMap);
    // Whatever folder, version and postfix these types use is already in the pool name, so it
    // serves as the path and assetVersion is not passed on.
    default:
        return resources.FindTemplateForPath(poolName, useMap);
    }
}

// A template that has ended counts as unknown although its entry is still in the map. MakeInstance
// clears such an entry before it looks the template up again.
bool ObjectsPool::HasPrefab(std::string_view poolName) const {
    const Template* known = prefabs_by_code.Find(poolName);
    return known && Lives(*known);
}

void ObjectsPool::KeepPrefab(const std::string& poolName, const Template& loaded) {
    // Stored before the event, so that a listener who looks the name up finds the template.
    prefabs_by_code.Set(poolName, loaded);
    OnNewPrefabEvent(poolName, loaded);
}

bool ObjectsPool::add_to_prefabs_by_code(ObjectPrefabType type, const std::string& poolName, const Template& loaded) {
    // A lookup without a result leaves the map as it was, so the next request tries again.
    if (!loaded) return false;
    // Changes the template itself, before KeepPrefab announces it to the listeners.
    if (PlatformHelper::IsWsaMobilePlatform()) ReduceQualityWSA(*loaded, type);
    KeepPrefab(poolName, loaded);
    return true;
}

bool ObjectsPool::add_to_prefabs_by_code(ObjectPrefabType type, const std::string& code, std::string_view assetVersion,
                                         bool useMap) {
    return add_to_prefabs_by_code(type, code, get_prefab_by_code(type, code, assetVersion, useMap));
}

bool ObjectsPool::check_prefab_exist(std::string_view code, std::string_view asset_version, ObjectPrefabType type,
                                     bool use_code_without_path) {
    // With use_code_without_path the code is taken as the pool name, and asset_version matters
    // only to the lookup.
    const std::string poolName =
        use_code_without_path ? std::string(code) : UpdateCodeForType(code, asset_version, type);
    // More than a question: an unknown template is looked up and kept, and the answer tells
    // whether that worked.
    return HasPrefab(poolName) || add_to_prefabs_by_code(type, poolName, asset_version, true);
}

bool ObjectsPool::check_obj_instance(std::string_view code, std::string_view assetVersion, ObjectPrefabType type) {
    // Unlike check_prefab_exist, this neither reads nor fills prefabs_by_code.
    return StaticDependenciesHolder::ResourcesManager->CheckExistResource(UpdateCodeForType(code, assetVersion, type));
}

void ObjectsPool::ReleasePrefab(const std::string& poolName, bool removeHandle) {
    const Template* known = prefabs_by_code.Find(poolName);
    if (!known) return;
    // Needs the template, so it comes before Remove, after which known must not be used.
    if (removeHandle) ResourceDownloadHandle::RemoveHandle(poolName, *known);
    prefabs_by_code.Remove(poolName);
}

// ---- Requests

// Widgets destroy what they took instead of giving it back: that is not in use any more.
bool ObjectsPool::IsFull(const std::string& poolName) {
    // request_object stores the limits when it first hands out an object with properties under
    // this name. Before that, and with an empty list of limits, nothing is refused.
    const auto limits = limits_by_code.find(poolName);
    Objects* taken = _objects_taken.Find(poolName);
    if (limits == limits_by_code.end() || limits->second.empty() || !taken) return false;
    std::erase_if(*taken, IsGone);
    const PerformanceMonitor* monitor = StaticDependenciesHolder::PerformanceMonitor.Get();
    const size_t status = monitor ? size_t(monitor->CurrentStatus()) : 0;
    // A status beyond the list uses the last entry: with limits {10, 6, 3}, status 1 allows 6,
    // while status 5 becomes index 2 and allows 3. Without a monitor index 0 counts.
    const int32_t limit = limits->second[std::min(status, limits->second.size() - 1)];
    // An empty list is not full, so even a limit of 0 lets one object through.
    return !taken->empty() && int32_t(taken->size()) >= limit;
}

SceneObject* ObjectsPool::MakeInstance(const std::string& poolName, const std::string& assetVersion,
                                       const Vector3& position, const Quaternion& rotation, ObjectPrefabType type,
                                       bool useMap, ObjectSource& source) {
    source = ObjectSource::Instantiated;
    if (!HasPrefab(poolName)) {
        // Drops the entry of a template that has ended, and does nothing if there is no entry.
        ReleasePrefab(poolName, false);
        if (!add_to_prefabs_by_code(type, poolName, assetVersion, useMap)) {
            // While AsyncInProgress is set, a missing template is not reported and the caller just
            // gets nothing.
            if (!ResourcesManager::AsyncInProgress)
                Lacks::Noticed("template", get_prefab_path_by_code(type, poolName, assetVersion));
            return nullptr;
        }
        source = ObjectSource::Loaded;
    }
    // Find is not checked, so this relies on the entry that HasPrefab saw or
    // add_to_prefabs_by_code stored, and on listeners of OnNewPrefabEvent leaving it in place.
    SceneObject* object = SceneObject::Instantiate(**prefabs_by_code.Find(poolName), position, rotation);
    object->KeepAcrossScenes();
    AddedDuringLastRequest = true;
    if (PlatformHelper::IsWsaMobilePlatform()) ReduceQualityWSA(*object, type);
    if (DeviceFeatures::FakeMaterialUvFix && DeviceFeatures::MatHolder) MaterialsHolder::SetUniqueMaterial(object);
    return object;
}

SceneObject* ObjectsPool::request_object(const std::string& poolName, const std::string& assetVersion,
                                         const Vector3& position, const Quaternion& rotation, ObjectPrefabType type,
                                         float& timeToLive, bool& setParent, bool useMap,
                                         bool ignoreObjectsTakenStats) {
    // Set before the first early return, so a refused request reports no new instance, no parent
    // and a time of 0.
    AddedDuringLastRequest = setParent = false;
    timeToLive = 0;
    if (PlatformHelper::IsReplayChecker || App::TestCheckMode) return nullptr;
    // Comes before TryRemoveFromPool, as a refusal after it would take an object off the free list
    // and lose it.
    if (!ignoreObjectsTakenStats && IsFull(poolName)) return nullptr;

    ObjectSource source = ObjectSource::Reuse;
    SceneObject* object = TryRemoveFromPool(poolName);
    if (object) {
        // Moved while still inactive, so that nothing that starts with activation sees the old
        // place.
        object->GetTransform().SetPositionAndRotation(position, rotation);
        object->SetActive(true);
    } else {
        object = MakeInstance(poolName, assetVersion, position, rotation, type, useMap, source);
        if (!object) return nullptr;
        // An object that came back through AddToPool has its entry already. One made with
        // ignoreObjectsTakenStats gets none here, and without an entry AddToPool warns and
        // destroys the object instead of storing it.
        if (!ignoreObjectsTakenStats) Remember(*object, poolName);
    }
    if (!ignoreObjectsTakenStats) {
        Objects& taken = _objects_taken[poolName];
        // IsFull returns early for names without limits, so without this their lists would keep
        // growing with ended objects.
        std::erase_if(taken, IsGone);
        taken.emplace_back(object);
    }
    if (const auto* properties = object->GetComponent<ObjectPropertiesCommon>()) {
        // try_emplace keeps the limits that are already there, so later objects of the same name
        // do not change them.
        limits_by_code.try_emplace(poolName, properties->LODPoolLimit());
        timeToLive = properties->DamageEffectTimeToLive();
        setParent = properties->SetDamagePointAsParent();
    }
    // Those who hear of the object may end it.
    const Instance made(object);
    RequestObjectEvent(poolName, assetVersion, type, source);
    if (PrewarmProfiler* profiler = StaticDependenciesHolder::PrewarmProfiler.Get())
        profiler->RecordPrefabRequest(poolName, true);
    OnNewObjectInstanceEvent(poolName, made);
    return made.Get();
}

SceneObject* ObjectsPool::RequestNow(const std::string& code, const std::string& assetVersion, const Vector3& position,
                                     const Quaternion& rotation, ObjectPrefabType type,
                                     const std::string& overridenPath, bool useMap, bool ignoreObjectsTakenStats) {
    float timeToLive = 0;
    bool setParent = false;
    // Leaves only the pool name open, because the preview branch may have to ask twice. The time
    // to live and the parent flag are not passed on to the caller.
    const auto request = [&](const std::string& poolName) {
        return request_object(poolName, assetVersion, position, rotation, type, timeToLive, setParent, useMap,
                              ignoreObjectsTakenStats);
    };
    const std::string poolName = UpdateCodeForType(code, assetVersion, type);
    if (_replacePrefabsFromPreviewFolder && Feature::TestServer()) {
        // Keeps what follows the last slash: "Units/tank.2" becomes "Preview/tank.2". A name
        // without a slash stays whole, since npos + 1 wraps to 0. Objects made here are remembered
        // under the preview name, and a return under the usual name still reaches their lists
        // through NameOf.
        SceneObject* preview = request("Preview/" + poolName.substr(poolName.rfind('/') + 1));
        // Without a preview object, whether missing or refused by the limit, a second full request
        // runs under the usual name. overridenPath is not used in this mode.
        return preview ? preview : request(poolName);
    }
    return request(overridenPath.empty() ? poolName : overridenPath);
}

bool ObjectsPool::CheckForBudget(const std::string& code, ObjectPrefabType type, const std::string& poolName,
                                 bool prefabExists, const IInstantiateCooldownContext* context) const {
    return !AskForBudgetEvent || AskForBudgetEvent(code, poolName, type, prefabExists, context);
}

SceneObject* ObjectsPool::request_obj_instance(const std::string& code, const std::string& assetVersion,
                                               const Vector3& position, const Quaternion& rotation,
                                               ObjectPrefabType type, bool useMap, bool ignoreObjectsTakenStats,
                                               const IInstantiateCooldownContext* context) {
    // In preview mode the budget is not asked, and RequestNow decides alone.
    if (!_replacePrefabsFromPreviewFolder || !Feature::TestServer()) {
        const std::string poolName = UpdateCodeForType(code, assetVersion, type);
        // check_prefab_exist can keep a template under the bare code as well as under the full
        // pool name, so either one counts as known.
        if (!CheckForBudget(code, type, poolName, HasPrefab(code) || HasPrefab(poolName), context)) return nullptr;
    }
    return RequestNow(code, assetVersion, position, rotation, type, "", useMap, ignoreObjectsTakenStats);
}

SceneObject* ObjectsPool::request_bullet_instance(const std::string& code, const std::string& assetVersion,
                                                  const Vector3& position, const Quaternion& rotation) {
    float timeToLive = 0;
    bool setParent = false;
    // The code itself is the pool name, as UpdateCodeForType would give for a bullet. The budget
    // is not asked here, but the limit on objects in use still holds.
    return request_object(code, assetVersion, position, rotation, ObjectPrefabType::Bullet, timeToLive, setParent, true,
                          false);
}

SceneObject* ObjectsPool::request_bullet_instance(int32_t code, const std::string& assetVersion,
                                                  const Vector3& position, const Quaternion& rotation) {
    // The decimal text is the name, so 7 becomes "7", and the number overload of disable_bullet
    // builds it in the same way.
    return request_bullet_instance(std::to_string(code), assetVersion, position, rotation);
}

SceneObject* ObjectsPool::request_basic_effect_instance(const std::string& code, const Vector3& position,
                                                        const Quaternion& rotation) {
    float timeToLive = 0;
    bool setParent = false;
    return request_object(code, "", position, rotation, ObjectPrefabType::BasicEffect, timeToLive, setParent, true,
                          false);
}

// ---- Returns

bool ObjectsPool::MustBeDestroyed(const SceneObject& object) {
    using enum DebugTool::PoolDisable;
    // With either condition the answer is yes for all objects, so return_object_to_pool stores
    // none of them.
    if (DebugTool::DISABLE_POOL == all || DeviceFeatures::IsLowMemoryDevice) return true;
    return DebugTool::DISABLE_POOL == particles && object.GetComponentBelow<ParticleSystem>(Search::WithInactive);
}

void ObjectsPool::return_object_to_pool(SceneObject* object, const std::string& poolName, bool forceDelete,
                                        bool dontChangeParent) {
    const AppGlobalState* app = StaticDependenciesHolder::AppGlobalState.Get();
    // While the application quits, the object and the lists are left as they are.
    if (!object || (app && app->Quitting)) return;
    object->SetActive(false);
    // Detached so that a stored object does not end together with its former parent. With
    // dontChangeParent it stays there and shares that parent's fate.
    if (!dontChangeParent) object->GetTransform().SetParent(nullptr, true);
    // Comes before the choice below, because DestoyObject erases the entry by which the right list
    // is found.
    RemoveFromObjectsTaken(poolName, *object);
    const Template* source = prefabs_by_code.Find(poolName);
    // The properties are read from the template under the given name, not from the object. Without
    // a template or properties, StoreInPool has no say and the object may be stored.
    const auto* properties = source && *source ? (*source)->GetComponent<ObjectPropertiesCommon>() : nullptr;
    if (forceDelete || MustBeDestroyed(*object) || (properties && !properties->StoreInPool()))
        DestoyObject(object);
    else
        AddToPool(*object);
}

void ObjectsPool::disable_obj(SceneObject* object, std::string_view code, std::string_view assetVersion,
                              ObjectPrefabType type, bool forceDelete, bool dontChangeParent) {
    return_object_to_pool(object, UpdateCodeForType(code, assetVersion, type), forceDelete, dontChangeParent);
}

void ObjectsPool::disable_obj(SceneObject* object, const std::string& poolName, bool forceDelete) {
    return_object_to_pool(object, poolName, forceDelete, false);
}

void ObjectsPool::disable_obj(SceneObject* object, ObjectPrefabType type, bool forceDelete) {
    // No version is given, so "tank(Clone)" as a Unit leads to "Units/tank". An object with an
    // entry still goes back to the pool that made it.
    disable_obj(object, RemoveCloneSuffix(object), "", type, forceDelete, false);
}

void ObjectsPool::disable_bullet(SceneObject* bullet, const std::string& code, bool forceDelete) {
    // The search covers active parts only, so it runs before return_object_to_pool would switch
    // the bullet off. A null bullet also goes that way and is ignored there.
    if (!bullet || !bullet->GetComponentBelow<TrailRenderer>(Search::ActiveOnly))
        return return_object_to_pool(bullet, code, forceDelete, false);
    RemoveFromObjectsTaken(code, *bullet);
    DestoyObject(bullet);
}

void ObjectsPool::disable_bullet(SceneObject* bullet, int32_t code, bool forceDelete) {
    disable_bullet(bullet, std::to_string(code), forceDelete);
}

void ObjectsPool::disable_basic_effect(SceneObject* effect, const std::string& code) {
    if (!effect) return;
    // Basic effects are counted as in use when requested, so they must leave that list here, while
    // their entry still names it.
    RemoveFromObjectsTaken(code, *effect);
    DestoyObject(effect);
}

void ObjectsPool::Remember(SceneObject& object, const std::string& poolName) {
    if (_instanceIdToCode.size() >= _sweepAt) {
        std::erase_if(_instanceIdToCode, [](const auto& one) { return IsGone(one.second.object); });
        // A sweep walks the whole map, so the next one waits until the map has grown: if 200 of
        // 256 entries remain it comes at 400, and if 50 remain the floor of 256 applies.
        _sweepAt = std::max<size_t>(256, _instanceIdToCode.size() * 2);
    }
    // Assigned rather than inserted, since an ended object may have left an entry under the same
    // id that has to be replaced.
    _instanceIdToCode[object.InstanceId()] = {&object, poolName};
}

const std::string* ObjectsPool::NameOf(const SceneObject& object) const {
    const auto made = _instanceIdToCode.find(object.InstanceId());
    // The id alone is not enough, as the entry may belong to an ended object with the same id. The
    // returned pointer leads into the map and must not be used once the entry is erased.
    return made != _instanceIdToCode.end() && made->second.object == &object ? &made->second.poolName : nullptr;
}

void ObjectsPool::AddToPool(SceneObject& object) {
    const std::string* poolName = NameOf(object);
    if (!poolName) {
        zoLog::Warn("ObjectsPool", "Object " + object.Name() + " is not created by pool");
        return DestoyObject(&object);
    }
    Objects& free = _objects_pool[*poolName];
    // An object given back twice is stored once. With two entries, TryRemoveFromPool could hand it
    // to two users.
    if (std::find(free.begin(), free.end(), &object) == free.end()) free.emplace_back(&object);
}

bool ObjectsPool::RemoveFromObjectsTaken(const std::string& poolName, SceneObject& object) {
    const std::string* made = NameOf(object);
    // The name noted at creation wins over the given one, which serves only objects without an
    // entry.
    const std::string& name = made ? *made : poolName;
    Objects* taken = _objects_taken.Find(name);
    if (!taken) return false;
    std::erase_if(*taken, [&](const Instance& one) { return IsGone(one) || one == &object; });
    if (taken->empty()) _objects_taken.Remove(name);
    // True means that there was a list for the name, not that the object was in it.
    return true;
}

// Takes from the front while AddToPool appends, so the object that has waited longest goes first.
// From [ended, A, B] it returns A and leaves [B]. If all have ended, the list is emptied but stays
// in the map, and the result is null.
SceneObject* ObjectsPool::TryRemoveFromPool(const std::string& poolName) {
    Objects* free = _objects_pool.Find(poolName);
    if (!free) return nullptr;
    const auto oldest = std::find_if(free->begin(), free->end(), Lives);
    // Read before the erase below, which invalidates the iterator.
    SceneObject* object = oldest == free->end() ? nullptr : oldest->Get();
    // Objects that others have ended go with it.
    free->erase(free->begin(), oldest == free->end() ? oldest : oldest + 1);
    return object;
}

bool ObjectsPool::TryRemoveFromPoolObjectInstance(const std::string& poolName, SceneObject* object) {
    Objects* free = _objects_pool.Find(poolName);
    // Takes this one object off the free list without activating it or counting it as in use. True
    // only if it was there.
    return free && object && std::erase(*free, object) != 0;
}

void ObjectsPool::DestoyObject(SceneObject* object) {
    if (!object) return;
    // The id is read while the object still exists. The lists are not touched, so handles left in
    // them are sorted out later by Lives and IsGone.
    _instanceIdToCode.erase(object->InstanceId());
    DestroyObject(object);
}

// ---- What there is

int32_t ObjectsPool::GetPoolSize(std::string_view poolName) const {
    const Objects* free = _objects_pool.Find(poolName);
    // Handles of ended objects may still be in the list and are not counted.
    return free ? int32_t(std::count_if(free->begin(), free->end(), Lives)) : 0;
}

bool ObjectsPool::IsUsed(const SceneObject* object, std::string_view code, std::string_view assetVersion,
                         ObjectPrefabType type) const {
    // Searches only the list of the name these arguments give, so they have to be those of the
    // request.
    const Objects* taken = object ? _objects_taken.Find(UpdateCodeForType(code, assetVersion, type)) : nullptr;
    return taken && std::find(taken->begin(), taken->end(), object) != taken->end();
}

std::vector<std::string> ObjectsPool::GetObjectsTakenCodes() const {
    std::vector<std::string> names;
    // IsFull can leave an empty list behind when it drops ended objects, hence the test.
    for (const auto& [name, taken] : _objects_taken)
        if (!taken.empty()) names.push_back(name);
    return names;
}

std::string ObjectsPool::RemoveCloneSuffix(const SceneObject* object) {
    std::string name = object ? object->Name() : "";
    // Cuts out the first occurrence only: "tank(Clone)" becomes "tank", but "tank(Clone)(Clone)"
    // becomes "tank(Clone)".
    if (const size_t suffix = name.find(CLONE_SUFIX); suffix != std::string::npos)
        name.erase(suffix, CLONE_SUFIX_LENGHT);
    return name;
}

std::string ObjectsPool::GetEffectsPath(const SceneObject* object) {
    return object ? "Effects/" + RemoveCloneSuffix(object) : "";
}

std::string ObjectsPool::GetStats() const {
    std::vector<std::string> lines;
    // The number is the length of the list, ended objects included, so it can be higher than
    // GetPoolSize.
    for (const auto& [name, free] : _objects_pool)
        if (!free.empty()) lines.push_back(Format("{0} ({1})", name, free.size()));
    std::sort(lines.begin(), lines.end());
    return Strings::Join("\n", lines);
}

void ObjectsPool::CreatedObjectHolder::Clear() {
    // The version is fixed at "1", so the name built from it may differ from the pool that made
    // the object. If the object has an entry, its lists are found by that, and the built name
    // decides only which template is asked about StoreInPool.
    if (_obj)
        instance().disable_obj(_obj.Get(), name, "1", type, _forceDelete, false);
    else
        zoLog::Error("CreatedObjectHolder",
                     Format("Clear -> Obj == null !!!, name: {0}, type: {1}", name, orvanta::NameOf(type)));
}

} // namespace orvanta
