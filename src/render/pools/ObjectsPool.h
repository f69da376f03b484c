#pragma once

#include "assets/bundles/AssetBundlesDownloadManager.h"
#include "engine/base/Event.h"
#include "engine/base/Maths.h"
#include "engine/base/tasks/Routine.h"
#include "render/pools/ObjectPrefabType.h"

namespace orvanta {

class IInstantiateCooldownContext;
class Job;
struct EffectInstantiateTask;

enum class ObjectSource : int32_t { Reuse = 0, Loaded = 1, Instantiated = 2 }; // where a pooled object came from

// The scene objects that maps, bubbles, effects and many widgets are made of. Who needs one asks by code, version and
// kind, and gives it back instead of destroying it. Codes become pool names (UpdateCodeForType): templates, free and
// taken instances are kept under these. Lives for the whole run; its objects outlive the scenes.
//   ObjectsPool.cpp          names, requests, returns
//   ObjectsPool.Loads.cpp    requests that load what is missing, clearing
//   ObjectsPool.Fill.cpp     instances made before they are needed
//   ObjectsPool.Effects.cpp  effects that go back by themselves
class ObjectsPool {
public:
    using Instance = Handle<SceneObject>;
    using Template = Handle<SceneObject>;
    using ObjectSource = orvanta::ObjectSource;
    using ObjectCallback = Callback<void(Handle<SceneObject>)>;

    static ObjectsPool& instance();

    static inline int32_t MAX_EFFECTS_SAME_ID = 2; // of one name for one target; 1 where memory is short
    static constexpr std::string_view CLONE_SUFIX = "(Clone)";
    static constexpr size_t CLONE_SUFIX_LENGHT = CLONE_SUFIX.size();
    static inline bool PRELOADED = false; // the first synchronisation fills the pool as the last run left it
    static constexpr float MAX_TIME_PER_FRAME = 0.1f;

    Event<const std::string&, const Template&> OnNewPrefabEvent;         // a template is known from now on
    Event<const std::string&, const Instance&> OnNewObjectInstanceEvent; // handed out, or made in advance
    Event<const std::string&, const std::string&, ObjectPrefabType, ObjectSource> RequestObjectEvent; // name, version
    Event<const std::string&> PlaySoundEvent;                                                         // of an effect
    // May a new object be made now? Asked with code, pool name, kind and whether the template is known; none: always.
    using BudgetQuestion = Callback<bool(const std::string&, const std::string&, ObjectPrefabType, bool,
                                         const IInstantiateCooldownContext*)>;
    BudgetQuestion AskForBudgetEvent;
    bool AddedDuringLastRequest = false; // the last request made a new instance

    // Names and templates
    static std::string UpdateCodeForType(std::string_view code, std::string_view assetVersion, ObjectPrefabType type);
    static std::string get_prefab_path_by_code(ObjectPrefabType type, std::string_view poolName,
                                               std::string_view assetVersion);
    static Template get_prefab_by_code(ObjectPrefabType type, const std::string& poolName,
                                       std::string_view assetVersion, bool useMap);
    bool add_to_prefabs_by_code(ObjectPrefabType type, const std::string& poolName, const Template& loaded);
    bool add_to_prefabs_by_code(ObjectPrefabType type, const std::string& code, std::string_view assetVersion,
                                bool useMap);
    bool check_prefab_exist(std::string_view code, std::string_view asset_version, ObjectPrefabType type,
                            bool use_code_without_path);
    static bool check_obj_instance(std::string_view code, std::string_view assetVersion, ObjectPrefabType type);
    void ReleasePrefab(const std::string& poolName, bool removeHandle);
    OrderedMap<std::string, Template> GetPrefabsCurrentState() const { return prefabs_by_code; }

    // Requests. None: no template, too many in use, or not now.
    SceneObject* request_object(const std::string& poolName, const std::string& assetVersion, const Vector3& position,
                                const Quaternion& rotation, ObjectPrefabType type, float& timeToLive, bool& setParent,
                                bool useMap, bool ignoreObjectsTakenStats);
    SceneObject* request_obj_instance(const std::string& code, const std::string& assetVersion, const Vector3& position,
                                      const Quaternion& rotation, ObjectPrefabType type, bool useMap = true,
                                      bool ignoreObjectsTakenStats = false,
                                      const IInstantiateCooldownContext* context = nullptr);
    SceneObject* request_bullet_instance(const std::string& code, const std::string& assetVersion,
                                         const Vector3& position, const Quaternion& rotation);
    SceneObject* request_bullet_instance(int32_t code, const std::string& assetVersion, const Vector3& position,
                                         const Quaternion& rotation);
    SceneObject* request_basic_effect_instance(const std::string& code, const Vector3& position,
                                               const Quaternion& rotation);
    bool CheckForBudget(const std::string& code, ObjectPrefabType type, const std::string& poolName, bool prefabExists,
                        const IInstantiateCooldownContext* context) const;

    // Requests that load the template first. `cb` hears the result, also none, but nothing of a refused or cancelled
    // request.
    Task<Instance> request_obj_instance_async(std::string code, std::string assetVersion, Vector3 position,
                                              Quaternion rotation, ObjectPrefabType type,
                                              CancellationToken cancellation = {}, ObjectCallback cb = {},
                                              bool ignoreObjectsTakenStats = false, std::string overridenPath = {},
                                              const IInstantiateCooldownContext* context = nullptr);
    Task<Instance> request_obj_instance_by_path_async(std::string path, CancellationToken cancellation = {});
    Task<Template> request_obj_async(std::string code, std::string assetVersion, ObjectPrefabType type,
                                     CancellationToken cancellation = {}, std::string overridenPath = {});
    static Task<Template> request_obj_addressables_async(std::string path, CancellationToken cancellation = {});

    // Returns
    void return_object_to_pool(SceneObject* object, const std::string& poolName, bool forceDelete,
                               bool dontChangeParent);
    void disable_obj(SceneObject* object, std::string_view code, std::string_view assetVersion, ObjectPrefabType type,
                     bool forceDelete = false, bool dontChangeParent = false);
    void disable_obj(SceneObject* object, const std::string& poolName, bool forceDelete);
    void disable_obj(SceneObject* object, ObjectPrefabType type, bool forceDelete);      // by the object's name
    void disable_bullet(SceneObject* bullet, const std::string& code, bool forceDelete); // trails are not used again
    void disable_bullet(SceneObject* bullet, int32_t code, bool forceDelete);
    void disable_basic_effect(SceneObject* effect, const std::string& code); // never used again
    void AddToPool(SceneObject& object);
    bool RemoveFromObjectsTaken(const std::string& poolName, SceneObject& object);
    SceneObject* TryRemoveFromPool(const std::string& poolName); // the oldest free one
    bool TryRemoveFromPoolObjectInstance(const std::string& poolName, SceneObject* object);
    void DestoyObject(SceneObject* object);

    // What there is
    int32_t GetPoolSize(std::string_view poolName) const;                                           // free ones
    bool effect_ready(std::string_view poolName) const { return _objects_pool.Contains(poolName); } // or was once
    bool IsUsed(const SceneObject* object, std::string_view code, std::string_view assetVersion,
                ObjectPrefabType type) const;
    std::vector<std::string> GetObjectsTakenCodes() const;

    // Filling in advance
    Task<> check_and_fill(std::string code, std::string asset_version, ObjectPrefabType type, int32_t required,
                          bool use_code_without_path);
    Task<> add_to_pool(std::string path, std::string code, int32_t count, CancellationToken cancellation = {});
    static std::string SAVED_OBJECTS_KEY(); // of the preference with what was in use, one for each player
    void save_loaded_objects_info() const;
    void delete_saved_objects() const;
    Task<> preload_objects();
    Task<> pre_instantiation_async(OrderedMap<std::string, int32_t> counts);
    Routine pre_instantiation_routine(OrderedMap<std::string, int32_t> counts); // the same, spread over frames

    // Effects: they belong to a target, may follow a transform, and go back when their time is up.
    void request_effect_instantiation(EffectInstantiateTask effect); // in one of the next frames, by its callback
    SceneObject* request_effect_instantiation_internal(const EffectInstantiateTask& effect); // now
    void make_disable_effect_job(const std::string& code, int32_t target_id, float time_to_live, SceneObject* effect,
                                 bool force_delete);
    Routine disable_effect_routine(Instance effect, std::string code, int32_t target_id, float time_to_live,
                                   int32_t job_id, bool force_delete);
    void kill_effect_job_and_return_to_pool(int32_t job_id);
    void disable_effect_immediate(SceneObject* effect);
    void return_effect(SceneObject* effect, const std::string& code, int32_t target_id, bool force_delete);
    void stop_all_jobs();

    // Clearing; `clearTaken` ends those in use, too
    void reset(bool clearTaken);
    bool ReplacePrefabsFromPreviewFolder() const { return _replacePrefabsFromPreviewFolder; } // on test servers
    void SetReplacePrefabsFromPreviewFolder(bool value);
    static void ReduceQualityWSA(SceneObject& object, ObjectPrefabType type);

    // For logs and names
    std::string GetStats() const;  // "name (free ones)", a line each
    void LogPoolObjects() const {} // of names without a list, which there cannot be
    void DebugLogsReset() const {}
    static std::string RemoveCloneSuffix(const SceneObject* object);
    static std::string GetEffectsPath(const SceneObject* object);

    // An asset by name, from the bundle that has it: none while that is on its way, and for an unknown name.
    template <class T> static Handle<T> request_asset(std::string_view assetName) {
        const auto descriptor = Find(assetName);
        return descriptor ? AssetBundlesDownloadManager::instance()->RequestAsset<T>(descriptor) : nullptr;
    }
    template <class T> static void request_asset(std::string_view assetName, Callback<void(Handle<T>)> cb) {
        if (const auto descriptor = Find(assetName)) {
            AssetBundlesDownloadManager::instance()->RequestAsset<T>(descriptor, std::move(cb));
        } else {
            cb({});
        }
    }

    class CreatedObjectHolder { // what a widget took, with all it needs to give it back
    public:
        CreatedObjectHolder(std::string in_name, SceneObject* in_obj, ObjectPrefabType in_type, bool in_forceDelete)
            : name(std::move(in_name))
            , type(in_type)
            , _forceDelete(in_forceDelete)
            , _obj(in_obj) {}
        std::string name;
        ObjectPrefabType type;
        SceneObject* Obj() const { return _obj.Get(); }
        void Clear();

    private:
        bool _forceDelete;
        Handle<SceneObject> _obj;
    };

private:
    using Objects = std::vector<Instance>; // the oldest first
    struct DisableEffectData {
        Instance effect;
        std::string code;
        int32_t target_id = 0;
        bool force_delete = false;
        float time_to_live = 0;
    };
    struct Made { // an id may come again once its object has ended
        Instance object;
        std::string poolName;
    };

    ObjectsPool();
    static Ref<AssetDescriptor> Find(std::string_view assetName) {
        const AssetBundlesMap* map = AssetBundlesMap::Instance();
        return map != nullptr ? map->GetAssetDescriptor(assetName) : nullptr;
    }
    bool HasPrefab(std::string_view poolName) const; // a living one
    void KeepPrefab(const std::string& poolName, const Template& loaded);
    bool IsFull(const std::string& poolName);
    SceneObject* RequestNow(const std::string& code, const std::string& assetVersion, const Vector3& position,
                            const Quaternion& rotation, ObjectPrefabType type, const std::string& overridenPath,
                            bool useMap, bool ignoreObjectsTakenStats);
    SceneObject* MakeInstance(const std::string& poolName, const std::string& assetVersion, const Vector3& position,
                              const Quaternion& rotation, ObjectPrefabType type, bool useMap, ObjectSource& source);
    void Remember(SceneObject& object, const std::string& poolName);
    const std::string* NameOf(const SceneObject& object) const; // of the pool that made it
    static bool MustBeDestroyed(const SceneObject& object);
    void Fill(const std::string& poolName, int32_t count);
    SceneObject* Prolong(const EffectInstantiateTask& effect);
    void ReleaseItemsWithAddressables(const OrderedMap<std::string, Objects>& taken);

    OrderedMap<std::string, Objects> _objects_pool, _objects_taken;
    OrderedMap<std::string, Template> prefabs_by_code;
    std::unordered_map<std::string, std::vector<int32_t>> limits_by_code; // of those in use, by performance status
    std::unordered_map<int32_t, std::unordered_map<std::string, int32_t>> copies_by_id; // target, name: living effects
    int32_t job_id = 0;
    OrderedMap<int32_t, Ref<Job>> disable_effect_jobs;
    OrderedMap<int32_t, DisableEffectData> disable_effects_data;
    std::unordered_map<int32_t, Made> _instanceIdToCode;
    size_t _sweepAt = 256; // entries: then those of ended objects go
    bool _replacePrefabsFromPreviewFolder = false;
};

} // namespace orvanta
