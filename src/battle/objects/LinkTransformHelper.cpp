/*
 * Keeps a separate scene object at the position and rotation of a model, frame by frame, and
 * reports when it has no children left. The scale is not copied.
 */
#include "battle/objects/LinkTransformHelper.h"

#include "engine/base/tasks/Frame.h"
#include "engine/scene/Transform.h"

namespace orvanta {

LinkTransformHelper::LinkTransformHelper(const SceneObject& view, Callback<void()> onChildCountIsZero)
    : _tr(&SceneObject::Create(view.Name() + "_linkTrHelper(generated)").GetTransform())
    , _onChildCountIsZero(std::move(onChildCountIsZero)) {}

LinkTransformHelper::~LinkTransformHelper() {
    Dispose();
}

Transform* LinkTransformHelper::GetLinkTransform() const {
    return _tr.Get();
}

Task<> LinkTransformHelper::StartSyncPositionTask(CancellationToken in_mapObjLifetimeToken,
                                                  Handle<Transform> in_parentTr) {
    // An older run stops even when the new one cannot start.
    StopSyncPositionTaskCts();
    if (in_mapObjLifetimeToken.IsCancelled() || !in_parentTr) co_return;
    // The run ends with the map object's lifetime or with the parent's scene object.
    const CancellationToken token =
        _syncPositionTask.Restart({in_mapObjLifetimeToken, in_parentTr->GetSceneObject().DestroyToken()});
    while (_tr && in_parentTr && !token.IsCancelled()) {
        _tr->SetPositionAndRotation(in_parentTr->Position(), in_parentTr->Rotation());
        if (co_await Frame::Next(token, FramePhase::LateUpdate).Quietly()) co_return;
        // The callback is taken out before it is called, so it is used up by the first report.
        if (_tr && _tr->ChildCount() == 0) std::exchange(_onChildCountIsZero, {})();
    }
}

void LinkTransformHelper::Dispose() {
    StopSyncPositionTaskCts();
    if (_tr) DestroyObject(&_tr->GetSceneObject());
    // Emptied so that the destructor's second Dispose destroys nothing again.
    _tr = {};
    _onChildCountIsZero = {};
}

} // namespace orvanta
