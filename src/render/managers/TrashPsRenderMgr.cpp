/*
 * Spreads particles over many decorations with few particle systems. Registering a decoration
 * sorts its emit groups by type, and each type has a helper that loads one effect and keeps a
 * countdown for every pairing of group and system. Update runs the countdowns, and when one ends
 * the system is moved to that group, emits a single particle and goes back. A helper lives as long
 * as it has groups. Groups are keyed by address, so they must not move between registering and
 * unregistering.
 */
#include "render/managers/TrashPsRenderMgr.h"

#include "core/log/zoLog.h"
#include "core/scene/TransformHelper.h"
#include "core/services/StaticDependenciesHolder.h"
#include "core/settings/PlatformHelper.h"
#include "engine/base/text/Format.h"
#include "engine/draw/particles/Particles.h"
#include "engine/scene/Transform.h"
#include "render/managers/EveryFrame.h"
#include "render/managers/TrashViewController.h"
#include "visuals/camera/GameCamera.h"
#include "visuals/effects/VfxInstantiateHelper.h"

namespace orvanta {

class TrashPsRenderMgr::PerTypeRenderHelper : public RefCounted {
public:
    explicit PerTypeRenderHelper(TRASH_TYPE_ENUM type) { LoadVfxObjectTask(type).Forget(); }
    bool IsEmpty() const { return _groups.empty(); }

    void Register(const TrashPsEmitGroup& group) {
        // A group registered twice keeps its running timers. One that arrives during the load gets
        // none yet; LoadVfxObjectTask makes them when the systems are there.
        const auto [entry, isNew] = _groups.try_emplace(&group, Group{group.RootTr});
        if (isNew && _isLoaded) MakeTimersForEmitGroup(entry->second);
    }
    void Unregister(const TrashPsEmitGroup& group) { _groups.erase(&group); }

    void Update(float deltaTime) {
        for (auto& [key, group] : _groups) {
            // TimeLeft[i] belongs to _systems[i], since MakeTimersForEmitGroup adds one timer for
            // each system in the same order.
            for (size_t i = 0; i < group.TimeLeft.size(); ++i) {
                if ((group.TimeLeft[i] -= deltaTime) > 0) continue;
                // The overshoot is dropped, so a long frame emits one particle, not several: with
                // 0.1 left, a step of 0.3 and an interval of 0.5, the timer restarts at 0.5.
                group.TimeLeft[i] = _systems[i].GetNextParticleSpawnInterval();
                if (_systems[i].PS && group.RootTr) EmitAt(*_systems[i].PS, *group.RootTr);
            }
        }
    }

    void ClearVfxObject() {
        // Cancelling comes first, so that a load still under way gives up its effect when it
        // finishes.
        _load.Cancel();
        VfxInstantiateHelper::ClearLinkedVfxWithNullCheck(std::exchange(_vfxHolder, nullptr));
        _groups.clear();
        _systems.clear();
    }

private:
    struct Group {
        Handle<Transform> RootTr;
        std::vector<float> TimeLeft; // seconds until the next particle of each system
    };

    Task<> LoadVfxObjectTask(TRASH_TYPE_ENUM type) {
        const CancellationToken token = _load.Restart();
        const VfxInstantiateProperties holder{.Name = Format("Other/TrashHolder_{0}", type),
                                              .Type = ObjectPrefabType::Unknown,
                                              .UseAutoDisable = false,
                                              .ForceDelete = true};
        _vfxHolder = co_await holder.CreateVFXHolderAsync(token);
        // The effect has just been stored in the member, so clearing once more releases it.
        if (token.IsCancelled()) co_return ClearVfxObject();
        _isLoaded = true;
        TakeSystems();
        if (_systems.empty()) co_return;
        for (auto& [key, group] : _groups) MakeTimersForEmitGroup(group);
    }

    void TakeSystems() {
        const SceneObject* object = _vfxHolder ? _vfxHolder->ObjWptr.Get() : nullptr;
        const auto* listed = object ? object->GetComponent<TrashParamHolder>() : nullptr;
        // Without the effect or its list there are no systems, hence no timers, and Update does
        // nothing for this type.
        if (!listed) return;
        for (const TrashPS& system : listed->TrashPS_Arr) {
            if (!system.PS) continue;
            // In world space a particle stays where it was emitted when the system moves on to the
            // next group. Automatic emission is off because EmitAt asks for each particle itself.
            system.PS->Main().Space = SimulationSpace::World;
            system.PS->Emission().Enabled = false;
            _systems.push_back(system);
        }
    }

    void MakeTimersForEmitGroup(Group& group) const {
        if (_systems.empty()) return zoLog::Error("Try make workers to TrashPsEmitGroup, but PS is null");
        // A timer of 0 runs out in the next update, so such a system emits right away.
        for (const TrashPS& system : _systems)
            group.TimeLeft.push_back(system.EmitOnStart ? 0 : system.GetNextParticleSpawnInterval());
    }

    static void EmitAt(ParticleSystem& system, Transform& place) {
        // The parent is remembered because the system is only lent to the decoration. Left there,
        // it would share that object's fate and be lost to the other groups.
        Transform* home = system.GetTransform().Parent();
        TransformHelper::LinkAndResetTransform(&place, &system.GetTransform());
        system.Emit(1);
        system.GetTransform().SetParent(home, /*keepWorld=*/false);
    }

    RunSlot _load;
    bool _isLoaded = false;
    Ref<VfxHolder> _vfxHolder;
    std::vector<TrashPS> _systems;
    std::map<const TrashPsEmitGroup*, Group> _groups;
};

TrashPsRenderMgr::TrashPsRenderMgr() = default;
TrashPsRenderMgr::~TrashPsRenderMgr() = default;

void TrashPsRenderMgr::OnMgrCreated() {
    // A replay checker gets neither the camera subscription nor the frame loop, so nothing here
    // drives the timers.
    if (PlatformHelper::IsReplayChecker) return;
    if (GameCamera* camera = StaticDependenciesHolder::GameCamera.Get())
        camera->CameraModeChanged.Add(this, &TrashPsRenderMgr::OnGameCameraModeChangedHandler);
    EveryFrame({this, &TrashPsRenderMgr::Update}).Forget();
}

void TrashPsRenderMgr::OnGameCameraModeChangedHandler(CameraMode in_mode) {
    // The timers stand still during the pause and carry on from the same values.
    _pauseUpdateByCameraMode = in_mode != CameraMode::Normal;
}

void TrashPsRenderMgr::RegisterTrash(const TrashViewController* in_trashVC) {
    if (!in_trashVC) return;
    for (const TrashPsEmitGroup& group : in_trashVC->TrashPsEmitGroupList) {
        Ref<PerTypeRenderHelper>& renderer = _perTypeHelpersMap[group.TrashTypeEnum];
        // The map's operator has just inserted an empty reference for a new type; the helper made
        // here starts loading at once.
        if (!renderer) renderer = New<PerTypeRenderHelper>(group.TrashTypeEnum);
        renderer->Register(group);
    }
}

void TrashPsRenderMgr::UnregisterTrash(const TrashViewController* in_trashVC) {
    if (!in_trashVC) return;
    for (const TrashPsEmitGroup& group : in_trashVC->TrashPsEmitGroupList) {
        const auto renderer = _perTypeHelpersMap.find(group.TrashTypeEnum);
        // The type may be gone already, after ClearAll for instance, so a missing helper is
        // skipped.
        if (renderer == _perTypeHelpersMap.end()) continue;
        renderer->second->Unregister(group);
        if (!renderer->second->IsEmpty()) continue;
        // The last group of a type takes the effect with it. A later registration of that type
        // loads it afresh.
        renderer->second->ClearVfxObject();
        _perTypeHelpersMap.erase(renderer);
    }
}

void TrashPsRenderMgr::Update(float deltaTime) {
    if (_pauseUpdateByCameraMode) return;
    for (const auto& [type, renderer] : _perTypeHelpersMap) renderer->Update(deltaTime);
}

void TrashPsRenderMgr::ClearAll() {
    // The map is emptied before the helpers are cleared, so the member holds no helper that is
    // being taken down.
    for (const auto& [type, renderer] : std::exchange(_perTypeHelpersMap, {})) renderer->ClearVfxObject();
}

void TrashPsRenderMgr::Dispose() {
    ClearAll();
    if (GameCamera* camera = StaticDependenciesHolder::GameCamera.Get())
        camera->CameraModeChanged.Remove(this, &TrashPsRenderMgr::OnGameCameraModeChangedHandler);
}

} // namespace orvanta
