/*
 * Declares the aurora's view and the asset with its module names, offset and treadmill timings.
 * The view owns the pooled objects it has requested, from instantiation until release or the next
 * assembly. Without the asset no modules are built and the offset is zero.
 */
#pragma once

#include "engine/base/tasks/Cancellation.h"
#include "engine/scene/DataAsset.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "render/pools/ObjectPrefabType.h"
#include "render/pools/ObjectsPool.h"
#include "visuals/camera/ISelectableSceneObject.h"
#include "visuals/controllers/EffectsControllerBase.h"

namespace orvanta {

class RefCounted;

class AuroraCommonProp : public DataAsset {
public:
    Vector3 AuroraOffsetPosition;
    std::string BaseModuleName, DirtyBombModuleName, DestabilizerModuleName, AcceleratorModuleName, Module4Name;
    // The two bounds of a random pause, drawn anew for each change of pace.
    Vector2 AcceleratorIncidentTime; // seconds between walking and running
    // How long a change of speed takes to blend, for unit and belt together.
    float AcceleratorSmoothChangeSpeedTimelenght = 1;

    BOOST_DESCRIBE_CLASS(AuroraCommonProp, (DataAsset),
                         (AuroraOffsetPosition, BaseModuleName, DirtyBombModuleName, DestabilizerModuleName,
                          AcceleratorModuleName, Module4Name, AcceleratorIncidentTime,
                          AcceleratorSmoothChangeSpeedTimelenght),
                         (), ())
};

// The aurora is put together from modules, one more for each level. On one of them a marine walks a treadmill.
class AuroraViewController : public EffectsControllerBase, public ISelectableGameObject {
public:
    static constexpr int32_t AURORA_LEVEL_CC = 8;

    void AfterInstantiateImpl(RefCounted* parentLogicObject) override;
    void OnReleaseImpl() override;
    // Accepts the tap without doing anything more.
    bool OnHit() override { return true; }

    Handle<AuroraCommonProp> PropHolder;
    // Counts from 0, which is the base alone; from 4 on, all the modules are built.
    int32_t PrefabLevel = 0;
    Handle<Transform> ModulesTransform, AcceleratorUnitTransform;

    static bool GetAuroraAvailable();
    Vector3 AuroraOffsetPosition() const { return PropHolder ? PropHolder->AuroraOffsetPosition : Vector3(); }

private:
    Task<> AuroraAssembleModules(CancellationToken token);
    Task<Handle<SceneObject>> Make(std::string name, ObjectPrefabType type, Handle<Transform> parent,
                                   CancellationToken token);
    Task<Handle<SceneObject>> MakeModule(std::string name, CancellationToken token);
    void SetUpBase(SceneObject& module) const;
    void Dismantle();
    Task<> WalkAndRun(Handle<SceneObject> accelerator, CancellationToken token);

    std::vector<ObjectsPool::CreatedObjectHolder> m_createdObjects;
    // Empty means that no module has added renderers, which differs from a count of 0, where the
    // set was empty before they came.
    std::optional<size_t> _ownHighlights; // so many renderers were in its set before those of the modules
    // The assembly's token also reaches the treadmill loop and its blends, so cancelling the
    // assembly stops them too. The blend has its own slot because it is replaced on each change of
    // pace.
    RunSlot _assembly, _blend;

    BOOST_DESCRIBE_CLASS(AuroraViewController, (EffectsControllerBase),
                         (PropHolder, PrefabLevel, ModulesTransform, AcceleratorUnitTransform), (), ())
};

} // namespace orvanta
