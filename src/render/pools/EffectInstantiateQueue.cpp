/*
 * Spreads the making of effects over several frames. Push numbers a task and queues it; Execute
 * then serves tasks through the object pool until the limit, the frame budget or the queue runs
 * out. Tasks that wait for a template, and leftovers that CarryOver lets live, go to a second
 * queue, which is swapped in at the end for the next run.
 */
#include "render/pools/EffectInstantiateQueue.h"

#include "assets/resources/ResourcesManager.h"
#include "core/log/zoLog.h"
#include "core/services/StaticDependenciesHolder.h"
#include "engine/base/text/Format.h"
#include "engine/draw/Camera.h"
#include "engine/draw/Renderer.h"
#include "render/pools/FrameBudgetManager.h"
#include "render/pools/ObjectsPool.h"
#include "render/quality/PerformanceMonitor.h"

namespace orvanta {

std::string EffectInstantiateTask::ToString() const {
    return Format("FX {0} ttl {1} priority {2}", code, ttl, prioity);
}

void EffectInstantiateQueue::Push(EffectType type, EffectInstantiateTask task) {
    task.id = ++EffectInstantiateTask::max_id;
    task.type = type;
    // A basic effect keeps the lifetime that its caller gave it.
    if (type != EffectType::BasicEffect) task.ttl = StaticDependenciesHolder::PerformanceMonitor->FxDefaultTtl();
    queue.Push(std::move(task));
}

// ---- The work of a frame

bool EffectInstantiateQueue::Execute(const Camera* camera) {
    budget = StaticDependenciesHolder::PerformanceMonitor->FxInFrameLimit();
    while (budget > 0 && queue.Count() > 0) {
        // The first task is examined before it is popped, so a refused budget leaves it in the
        // queue for CarryOver.
        const bool ready = ObjectsPool::instance().effect_ready(queue[0].code);
        const BudgetType cost = ready ? BudgetType::FXUse : BudgetType::FXNew;
        if (!FrameBudgetManager::AskForBudget(cost, "", 3)) {
            budget = 0;
            break;
        }
        EffectInstantiateTask task = queue.Pop();
        // Under heavy load a task out of view is dropped without its callback, and it costs no
        // budget.
        if (FrameBudgetManager::heavyUsage() && !isPositionVisible(camera, task)) continue;
        --budget;
        Serve(std::move(task));
        FrameBudgetManager::BudgetUsed(cost, "");
    }
    CarryOver(camera);
    return budget > 0;
}

void EffectInstantiateQueue::Serve(EffectInstantiateTask task) {
    ResourcesManager::AllowAsync = true;
    const Handle<SceneObject> made = Make(task);
    ResourcesManager::AllowAsync = false;
    // Reading the flag also clears it, so one task's pending load is not taken for that of the
    // next.
    const bool isLoading = std::exchange(ResourcesManager::AsyncInProgress, false);
    if (!isLoading || made) return task.cb(made);
    // Its template is on the way.
    if (task.ttl > 0) queueNext.Push(std::move(task));
}

SceneObject* EffectInstantiateQueue::Make(const EffectInstantiateTask& task) {
    ObjectsPool& pool = ObjectsPool::instance();
    if (task.type == EffectType::BasicEffect)
        return pool.request_basic_effect_instance(task.code, task.position, task.rotation);
    if (task.type == EffectType::Bullet)
        return pool.request_bullet_instance(task.code, task.asset_version, task.position, task.rotation);
    return pool.request_effect_instantiation_internal(task);
}

// With a ttl of 10, a task in view is carried over nine times and dropped at the tenth. Out of
// view it goes from 10 to 4 and is dropped the next time. What exceeds MAX_TRANSFER is cleared
// below.
void EffectInstantiateQueue::CarryOver(const Camera* camera) {
    for (int32_t i = 0; i < MAX_TRANSFER && queue.Count() > 0; ++i) {
        EffectInstantiateTask task = queue.Pop();
        const bool isVisible = isPositionVisible(camera, task);
        task.ttl -= isVisible ? 1 : 6;
        if (task.ttl < 1) {
            ++skipped;
            continue;
        }
        if (!isVisible) task.prioity -= 100;
        queueNext.Push(std::move(task));
    }
    queue.Clear();
    std::swap(queue, queueNext);
}

void EffectInstantiateQueue::Reset() {
    queue.Clear();
    queueNext.Clear();
}

bool EffectInstantiateQueue::isPositionVisible(const Camera* camera, const EffectInstantiateTask& task) {
    // Without a camera everything counts as visible, so nothing is dropped or aged faster for its
    // place.
    if (!camera) return true;
    const Vector3 place = camera->WorldToViewport(task.position);
    return place.x >= 0 && place.x <= 1 && place.y >= 0 && place.y <= 1 && place.z >= 0;
}

bool EffectInstantiateQueue::isTransofrmVisible(const Transform* owner) {
    // The renderer is sought on the parent, not on the owner; if either is absent, the answer is
    // false.
    const Transform* parent = owner ? owner->Parent() : nullptr;
    const Renderer* renderer = parent ? parent->GetComponent<Renderer>() : nullptr;
    return renderer && renderer->IsVisible();
}

void EffectInstantiateQueue::Log(std::string_view text) const {
    zoLog::Error(Format("FX {0} -> {1} ${2} >> {3}", queue.Count(), queueNext.Count(), budget, skipped), text);
}

} // namespace orvanta
