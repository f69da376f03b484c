#pragma once

#include "engine/base/tasks/Task.h"
#include "engine/scene/Fwd.h"

namespace orvanta {

// A scene object of its own that follows a model. Effects hang on it, so that they neither take the model's scale nor
// go back to the pool with it. It tells its owner when nothing hangs on it any more.
class LinkTransformHelper : public RefCounted {
public:
    LinkTransformHelper(const SceneObject& view, Callback<void()> onChildCountIsZero);
    ~LinkTransformHelper() override;

    Transform* GetLinkTransform() const;
    Task<> StartSyncPositionTask(CancellationToken in_mapObjLifetimeToken, Handle<Transform> in_parentTr);
    void StopSyncPositionTaskCts() { _syncPositionTask.Cancel(); }
    void Dispose();

private:
    Handle<Transform> _tr;
    RunSlot _syncPositionTask;
    Callback<void()> _onChildCountIsZero;
};

} // namespace orvanta
