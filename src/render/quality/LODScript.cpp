/*
 * Chooses one of up to three models by the performance status and changes it when the status does.
 * A status change starts a delayed job, which reads the status again and calls SwitchLOD. That
 * either raises LODChanged for whoever shows the model or, with ChangeModelForTests, swaps the
 * models itself.
 */
#include "render/quality/LODScript.h"

#include "core/services/StaticDependenciesHolder.h"
#include "core/tasks/Job.h"
#include "engine/base/Random.h"
#include "engine/draw/Renderer.h"
#include "engine/motion/Animation.h"
#include "engine/scene/Fields.h"
#include "engine/scene/Transform.h"
#include "render/quality/PerformanceMonitor.h"

namespace orvanta {

static const Registered<LODScript> registered;

LODScript::LODScript() = default;
LODScript::~LODScript() = default;

// Hides all models and only notes which one is due. Showing it is left to others, who ask
// ActiveLOD.
void LODScript::OnCreate() {
    for (const Handle<SceneObject>& model : {LOD0, LOD1, LOD2})
        if (model) model->SetActive(false);
    if (PerformanceMonitor* monitor = StaticDependenciesHolder::PerformanceMonitor.Get()) {
        _lastStatus = monitor->CurrentStatus();
        monitor->StatusChanged.Add(this, &LODScript::OnStatusChanged);
    }
    _active = _previous = GetActiveLOD(_lastStatus);
}

void LODScript::OnRemoved() {
    JobHelper::kill_job(_updateLODJob);
    if (PerformanceMonitor* monitor = StaticDependenciesHolder::PerformanceMonitor.Get())
        monitor->StatusChanged.Remove(this, &LODScript::OnStatusChanged);
}

// A missing level falls back to LOD0, not to its neighbour: at Low without LOD2 the result is LOD0
// even if LOD1 exists.
SceneObject* LODScript::GetActiveLOD(int32_t status) const {
    if (status == PerformanceStatus::Low && LOD2) return LOD2.Get();
    if (status == PerformanceStatus::Medium && LOD1) return LOD1.Get();
    return LOD0.Get();
}

void LODScript::OnStatusChanged() { // not all models of a map in one frame
    // A newer change replaces the waiting job, so several quick changes end in one switch at most.
    JobHelper::kill_job(_updateLODJob);
    _updateLODJob = Job::make(UpdateLOD(Random::Range(0, 1000)));
}

Routine LODScript::UpdateLOD(int32_t delay) {
    // The component may be removed during the wait, so the handle is checked before any member is
    // used. A status that has returned to its old value by then, such as Low to Medium to Low,
    // changes nothing.
    const Handle<LODScript> self(this);
    co_yield Step::Seconds(float(delay) / 1000, TimeKind::Real);
    const PerformanceMonitor* monitor = StaticDependenciesHolder::PerformanceMonitor.Get();
    if (!self || !monitor || monitor->CurrentStatus() == _lastStatus) co_return;
    _lastStatus = monitor->CurrentStatus();
    SwitchLOD(GetActiveLOD(_lastStatus));
}

void LODScript::SwitchLOD(SceneObject* target) {
    if (!target || _active == target) return;
    _previous = std::exchange(_active, target);
    if (!ChangeModelForTests) return LODChanged();
    // The former model is hidden last, because SyncAnimation still reads its running animation.
    target->SetActive(true);
    SyncAnimation();
    if (_previous) _previous->SetActive(false);
}

void LODScript::SwitchToBestLookLOD() {
    SwitchLOD(LOD0.Get());
    // SwitchLOD returns early when LOD0 is already active, and it may leave the showing to a
    // listener, so LOD0 is turned on here in any case.
    if (LOD0) LOD0->SetActive(true);
}

void LODScript::SyncAnimation() {
    const auto animationOf = [](const SceneObject* object) {
        return object ? object->GetComponent<Animation>() : nullptr;
    };
    Animation *former = animationOf(_previous.Get()), *active = animationOf(_active.Get());
    if (!former || !active || !former->Current()) return;
    const Transform* basic = GetTransform().FindChild("_ObjectPrefab/basic");
    // Taken before anything is played or stopped. Normalized values fit clips of different
    // lengths: halfway through one is halfway through the other.
    const float time = former->Current()->NormalizedTime(), speed = former->Current()->NormalizedSpeed();
    for (Animation* animation : {active, animationOf(basic ? &basic->GetSceneObject() : nullptr)}) {
        AnimationState* state = animation ? animation->Current() : nullptr;
        if (!state) continue;
        animation->Play(state->Name());
        state->SetNormalizedTime(time);
        state->SetNormalizedSpeed(speed);
    }
    former->Stop();
}

std::vector<Handle<Renderer>> LODScript::AllLevelsOf(const Handle<Renderer>& body) {
    if (!body) return {};
    std::vector<Handle<Renderer>> found;
    if (const LODScript* levels = body->GetSceneObject().GetComponentAbove<LODScript>())
        for (const Handle<SceneObject>& model : {levels->LOD0, levels->LOD1, levels->LOD2})
            if (Renderer* renderer = model ? model->GetComponent<Renderer>() : nullptr) found.push_back(renderer);
    // A body that isn't the renderer of one of the levels, or has no LODScript above it, comes
    // back alone. Only an empty handle gives an empty list.
    return std::ranges::count(found, body) > 0 ? found : std::vector{body};
}

void LODScript::SetCastShadowsForAllLods(bool cast) {
    // Only a change does any work. The flag starts as false, so a first call with false leaves the
    // renderers as they are.
    if (std::exchange(m_isCastShadows, cast) == cast) return;
    const auto setCasting = [](const Handle<SceneObject>& object, ShadowCasting mode) {
        if (Renderer* renderer = object ? object->GetComponent<Renderer>() : nullptr) renderer->SetCastsShadows(mode);
    };
    if (CustomShadowCasterObject) CustomShadowCasterObject->SetActive(cast);
    setCasting(CustomShadowCasterObject, ShadowCasting::ShadowsOnly);
    // With a custom caster the models themselves stay off, or the shadow would be cast twice.
    for (const Handle<SceneObject>& model : {LOD0, LOD1, LOD2})
        setCasting(model, cast && !CustomShadowCasterObject ? ShadowCasting::On : ShadowCasting::Off);
}

} // namespace orvanta
