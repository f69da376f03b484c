/*
 * Counts down a time on a scene object and then hands the object to the ObjectsPool, which keeps
 * or destroys it. LinkAndSetup puts the timer on the object and Setup starts the wait; the end of
 * the wait, DisableAll and DisableByHashCode all finish through ClearSelf. A shared map from
 * instance id to timer lets the static calls find the waiting ones, so ClearSelf and OnRemoved
 * both take the entry out.
 */
#include "visuals/effects/AutoDisableObject.h"

#include "core/log/zoLog.h"
#include "engine/scene/Fields.h"
#include "engine/scene/Transform.h"
#include "render/pools/ObjectsPool.h"

namespace orvanta {

static const Registered<AutoDisableObject> registered;

AutoDisableObject::~AutoDisableObject() = default;

static std::map<int32_t, Handle<AutoDisableObject>>& Waiting() { // by their ids
    // Allocated and not deleted, so timers removed during program exit still find a live map.
    static auto& waiting = *new std::map<int32_t, Handle<AutoDisableObject>>;
    return waiting;
}

int32_t AutoDisableObject::LinkAndSetup(SceneObject& object, std::string prefabName, ObjectPrefabType type,
                                        float timeLength, bool forceDelete, bool useUnscaledTime) {
    // Setup takes forceDelete before timeLength, the reverse of this method; if swapped, bool and
    // float would still convert silently.
    return object.GetOrAddComponent<AutoDisableObject>().Setup(std::move(prefabName), type, forceDelete, timeLength,
                                                               useUnscaledTime);
}

int32_t AutoDisableObject::LinkAndSetup(SceneObject& object, float timeLength, bool useUnscaledTime) {
    return LinkAndSetup(object, "", ObjectPrefabType::Unknown, timeLength, /*forceDelete=*/true, useUnscaledTime);
}

void AutoDisableObject::DisableAll() {
    // ClearSelf erases from the map, so the loop walks entries that were moved out of it.
    for (const auto& [id, timer] : std::exchange(Waiting(), {}))
        if (timer && timer->IsTimerActive()) timer->ClearSelf();
}

void AutoDisableObject::DisableByHashCode(int32_t hashCode) {
    const auto entry = Waiting().extract(hashCode);
    if (entry && entry.mapped()) entry.mapped()->ClearSelf();
}

int32_t AutoDisableObject::Setup(std::string prefabName, ObjectPrefabType type, bool forceDelete, float timeLength,
                                 bool useUnscaledTime) {
    _prefabName = std::move(prefabName);
    _type = type;
    _forceDelete = forceDelete;
    _returningToPool = false;
    Waiting()[InstanceId()] = this;
    WaitAndReturnToPool(timeLength, useUnscaledTime).Forget();
    return InstanceId();
}

Task<> AutoDisableObject::WaitAndReturnToPool(float timeLength, bool useUnscaledTime) {
    const CancellationToken token = _wait.Restart({DestroyToken()});
    // With frames of 0.25 s and a length of 1 s, the fourth wait is the last. The sum is a member,
    // so ResetTimer can lengthen a running wait.
    while (_currentWaitTimelenght < timeLength) {
        _currentWaitTimelenght += useUnscaledTime ? Time::UnscaledDelta() : Time::Delta();
        if (co_await Frame::Next(token).Quietly() || token.IsCancelled()) co_return;
    }
    ClearSelf();
}

void AutoDisableObject::OnRemoved() {
    // ReturnToPool sets the type to Unknown, so an object it has handled doesn't go back twice.
    if (!_returningToPool && _type != ObjectPrefabType::Unknown) ReturnToPool(/*destroy=*/true);
    Waiting().erase(InstanceId());
}

void AutoDisableObject::ClearSelf(bool destroy) {
    Waiting().erase(InstanceId());
    ReturnToPool(destroy);
}

void AutoDisableObject::ReturnToPool(bool destroy) {
    _returningToPool = true;
    _wait.Cancel();
    _currentWaitTimelenght = 0;
    if (_prefabName.empty() && !_forceDelete)
        zoLog::Error(Format("Autodisable: Try return to pool object {0}, but name is already clear", Name()));
    ObjectsPool::instance().disable_obj(&GetSceneObject(), std::exchange(_prefabName, {}), "",
                                        std::exchange(_type, ObjectPrefabType::Unknown), destroy || _forceDelete,
                                        /*dontChangeParent=*/destroy);
}

} // namespace orvanta
