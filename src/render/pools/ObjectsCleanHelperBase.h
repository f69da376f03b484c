#pragma once

#include "engine/base/OrderedMap.h"
#include "engine/base/tasks/Task.h"
#include "render/pools/AudioCleanHelper.h"
#include "render/pools/InstantiationCooldownManager.h"
#include "render/pools/ObjectPrefabType.h"

namespace orvanta {

class AdditiveSceneObjectsCleanHelperBase;
class IInstantiateCooldownContext;
class SceneObject;

// A map view has one: what the view caused to be made and loaded goes with the view.
class ObjectsCleanHelperBase : public RefCounted {
public:
    ObjectsCleanHelperBase();
    ~ObjectsCleanHelperBase() override;
    virtual Task<> InitializeAdditiveScene(CancellationToken cancellation) = 0; // right after it is made
    virtual void SubscribeToAskForBudget() {}                                   // when the battle begins
    virtual void Dispose();

    Ref<AdditiveSceneObjectsCleanHelperBase> SceneObjectsCleanHelper; // none before the first of these calls

protected:
    Task<> LoadScene(Ref<AdditiveSceneObjectsCleanHelperBase> helper, CancellationToken cancellation);

private:
    Ref<AudioCleanHelper> _audioHelper = New<AudioCleanHelper>();
};

class BuilderObjectsCleanHelper : public ObjectsCleanHelperBase { // of the home base
public:
    ~BuilderObjectsCleanHelper() override;
    Task<> InitializeAdditiveScene(CancellationToken cancellation) override;
};

// Of battles and visited bases. Ends all objects that the pool made or handed out meanwhile, and lets go of their
// templates, but for those that were known before. During a battle it also tells the pool what may be made now.
class NotBuilderObjectsCleanHelper : public ObjectsCleanHelperBase {
public:
    NotBuilderObjectsCleanHelper();
    ~NotBuilderObjectsCleanHelper() override;
    Task<> InitializeAdditiveScene(CancellationToken cancellation) override;
    void SubscribeToAskForBudget() override;
    void Dispose() override;
    void ResetNewObjects();

    bool OnAskForBudgetEventHandler(const std::string& code, const std::string& poolName, ObjectPrefabType type,
                                    bool prefabExists, const IInstantiateCooldownContext* context);
    static bool CheckForFrameBudgetManager(const std::string& poolName, ObjectPrefabType type, bool prefabExists);
    bool CheckByInstantiationCooldownManager(const std::string& poolName, const IInstantiateCooldownContext* context);

private:
    struct ObjectData {
        std::string Code;
        Handle<SceneObject> Instance;
    };
    void OnNewPrefab(const std::string& poolName, const Handle<SceneObject>& loaded);
    void OnNewObjectInstance(const std::string& poolName, const Handle<SceneObject>& object);

    OrderedMap<int32_t, std::set<std::string>> _newPrefabsIdsToCodes;
    OrderedMap<int32_t, ObjectData> _objects;
    std::set<int32_t> _dontReleasePrefabsIds;
    InstantiationCooldownManager _instantiationCooldownManager;
    bool _lowQuality = false, _subscribedToAskForBudget = false;
};

} // namespace orvanta
