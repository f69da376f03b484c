/*
 * Shows the tutorial's arrow at a target and tells whether the step was fulfilled. Run picks one
 * of two waits by Persistent; these usually race the virtual ShowPointer against touches, then
 * cancel its token, on which it leaves its loop and cleans up. Each ShowPointer finds its target,
 * moves the arrow frame by frame and finally sets the touch lock that the setup asks for. All
 * share the one CursorMarkerTool, so whatever a control switches on or subscribes there affects
 * the next one too. The controls keep their clicked or selected flags, so an object is meant for
 * one run.
 */
#include "scripting/steps/PointerControls.h"

#include "app/root/AppViews.h"
#include "battle/objects/MapObject.h"
#include "core/log/zoLog.h"
#include "core/services/StaticDependenciesHolder.h"
#include "engine/base/tasks/Frame.h"
#include "engine/base/tasks/Time.h"
#include "engine/draw/Camera.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/RectTransform.h"
#include "scripting/tutorial/LuaTutorials.h"
#include "tools/campaign/AsteroidsCampaignTool.h"
#include "tools/hud/MainBuilderTool.h"
#include "tools/story/CursorMarkerTool.h"
#include "ui/forms/UICanvas.h"
#include "ui/forms/UIFormManager.h"
#include "ui/scroll/UIScrollList.h"
#include "views/base/ObjectCollider.h"
#include "views/map/MapView.h"
#include "visuals/camera/GameCamera.h"
#include "visuals/camera/TouchControl.h"
#include "visuals/controllers/ObjectPropertiesCommon.h"

namespace orvanta {

static CursorMarkerTool& Marker() {
    return CursorMarkerTool::Instance();
}

static AsyncTargetWatcher::PositionSource PositionOf(Transform& node) {
    // The handle yields nothing once the node is destroyed, so the camera's watcher never reads a
    // dead transform.
    return [node = Handle<Transform>(&node)] { return node ? std::optional(node->Position()) : std::nullopt; };
}

void CameraFocusBase::LockToTarget(AsyncTargetWatcher::PositionSource position, CancellationToken token) const {
    Holder::AsyncTargetWatcher->Move(std::move(position), Speed, Height, std::move(token)).Forget();
}

// ---- What all have in common

Task<bool> PointerControl::Run(CancellationToken cancellationToken) {
    const auto ignoreRightMouse = [](bool ignore) {
        if (TouchControl* touches = TouchControl::get()) touches->IgnoreRightMouseForTutorial = ignore;
    };
    ignoreRightMouse(true);
    std::exception_ptr failure;
    bool result = false;
    try {
        result = _setup.Persistent ? co_await WaitPersistentResult(cancellationToken)
                                   : co_await WaitResult(cancellationToken);
    } catch (...) {
        // The failure is kept until the right mouse button works again, and only then goes on to
        // the caller.
        failure = std::current_exception();
    }
    ignoreRightMouse(false);
    if (failure) std::rethrow_exception(failure);
    co_return result;
}

Task<bool> PointerControl::WaitPersistentResult(CancellationToken cancellationToken) {
    const CancellationSource show = CancellationSource::Create({cancellationToken});
    const auto listener = New<PlayerInputListener>();
    // Index 0 is the touch and 1 the pointer. Only the order counts here: a pointer that ends
    // first makes the result true, whatever it returned itself.
    const int32_t first = co_await WhenAny({listener->WaitAnyTouch(show.Token()), ShowPointer(show.Token())});
    show.Cancel();
    if (first == 0) zoLog::Warn(LuaTutorials::Logger, "Cancelled by UI touch");
    co_return first == 1;
}

Task<bool> PointerControl::WaitResult(CancellationToken cancellationToken) {
    const CancellationSource show = CancellationSource::Create({cancellationToken});
    const Task<bool> pointer = ShowPointer(show.Token());
    const auto touch = New<AnyTouchCondition>();
    const Task<> click = Frame::Until([this] { return _fullScreenButtonClicked; }, show.Token());
    // When any touch will do, the marker's blocker covers the screen and reports clicks through
    // OnClicked. Otherwise it stays off, so that the touch can reach the target itself.
    if (!_setup.PlayerShouldClick) {
        Marker().SetBlockRaycastActive(true);
        Marker().Clicked.Add(this, &PointerControl::OnClicked);
    }
    const int32_t first = co_await WhenAny({pointer, touch->WaitTargetAction(show.Token()), click});
    if (!_setup.PlayerShouldClick) {
        Marker().SetBlockRaycastActive(false);
        Marker().Clicked.Remove(this, &PointerControl::OnClicked);
    }
    // Without PlayerShouldClick each outcome is a success. With it, only a pointer that ended
    // first and returned true is; a touch elsewhere gives index 1 and so false. Result() is read
    // only when the pointer is known to have finished.
    const bool result = !_setup.PlayerShouldClick || (first == 0 && pointer.Result());
    show.Cancel();
    if (!result && first != 0)
        zoLog::Warn(LuaTutorials::Logger, first == 2 ? "Cancelled by click" : "Cancelled by drag");
    co_return result;
}

void PointerControl::CheckLockTouches(std::optional<bool> locked) {
    // No value means that the lock stays as it is, which differs from false, which unlocks.
    if (!locked) return;
    if (*locked)
        TouchControl::LockTouchControlAndGUI(/*lockGui=*/true);
    else
        TouchControl::UnlockTouchControlAndGUI();
}

void PointerControl::PointAt(const Vector3& position) const {
    Marker().PointTo(position, _setup.Direction, /*directUI=*/false, /*isArrowRaycastTarget=*/true);
}

// ---- At a node that can be touched

Task<bool> ColliderPointerControl::ShowPointer(CancellationToken cancellationToken) {
    const Handle<Transform> node = co_await _transformSearch->FindTarget(_setup.SearchTimeout, cancellationToken);
    if (!node || cancellationToken.IsCancelled()) co_return false;
    const Handle<ObjectCollider> collider = node->GetSceneObject().GetComponent<ObjectCollider>();
    if (!collider) {
        zoLog::Warn(LuaTutorials::Logger, "Collider is null");
        co_return false;
    }
    const CancellationSource camera = CancellationSource::Create({cancellationToken});
    if (_setup.CameraFocus) _setup.CameraFocus->LockToTarget(PositionOf(*node), camera.Token());
    // In a persistent step the blocker catches the tap, and EmulateClick hands it on to the
    // collider. Otherwise the collider is touched directly and reports it.
    if (_setup.Persistent) {
        Marker().SetBlockRaycastActive(true);
        Marker().Clicked.Add(this, &ColliderPointerControl::EmulateClick);
    } else {
        collider->OnTouch.Add(this, &ColliderPointerControl::TargetOnTouch);
    }
    // Touches may still be locked from an earlier step; the player could not do what the arrow
    // shows.
    CheckLockTouches(false);
    for (; !cancellationToken.IsCancelled() && !_targetClicked && node; co_await Frame::Next())
        PointAt(node->Position());
    CheckLockTouches(_setup.LockedOnCompleted);
    camera.Cancel();
    Marker().Clicked.Remove(this, &ColliderPointerControl::EmulateClick);
    // The loop also ends when the node is destroyed, and the collider may have gone with it.
    if (collider) collider->OnTouch.Remove(this, &ColliderPointerControl::TargetOnTouch);
    Marker().Hide();
    co_return !_setup.PlayerShouldClick || _targetClicked;
}

void ColliderPointerControl::EmulateClick() {
    // Raised before the search, so the step ends even if the node can no longer be found.
    _targetClicked = true;
    const Transform* node = _transformSearch->FindTarget();
    if (auto* collider = node ? node->GetSceneObject().GetComponent<ObjectCollider>() : nullptr) collider->OnHit();
}

// ---- At a map object

Task<bool> MapObjectPointerControl::WaitResult(CancellationToken cancellationToken) {
    // With all else dimmed there is no race against touches, so a tap beside the object does not
    // end the step.
    return DimsOthers() ? ShowAlone(std::move(cancellationToken))
                        : PointerControl::WaitResult(std::move(cancellationToken));
}

Task<bool> MapObjectPointerControl::WaitPersistentResult(CancellationToken cancellationToken) {
    return DimsOthers() ? ShowAlone(std::move(cancellationToken))
                        : PointerControl::WaitPersistentResult(std::move(cancellationToken));
}

Task<bool> MapObjectPointerControl::ShowAlone(CancellationToken cancellationToken) {
    Marker().SetBlockUIAlpha(_extras.BacklayerAlpha);
    Marker().SetBlockUIActive(true);
    const bool result = co_await ShowPointer(std::move(cancellationToken));
    Marker().SetBlockUIActive(false);
    co_return result;
}

// How far the bubbles of an object reach above its top.
static constexpr float BubbleHeight = 2.5f;

// The object stands in a box that reaches up to its bubbles.
void MapObjectPointerControl::DimAllBut(const MapObject& object) const {
    const UICanvas* canvas = Holder::UIFormManager->GetTopCanvas();
    const Camera* camera = Holder::GameCamera->MainCamera();
    if (!canvas || !camera) return;
    // Without a model the foot is the arrow's own position, and the height below is then just
    // BubbleHeight, 2.5.
    const Vector3 foot = object.GameObject() ? object.GameObject()->GetTransform().Position() : GetPosition(object);
    const float height = GetPosition(object).y - foot.y + BubbleHeight;
    const Vector3 half{object.Width() / 2.0f, 0, object.Height() / 2.0f};
    // Starts inside out, so that the first corner seen sets both ends. If the eight corners of the
    // box lie between 0.4 and 0.6 across the view, low.x becomes 0.4 and high.x 0.6.
    Vector2 low{1, 1}, high{0, 0};
    for (const float x : {-half.x, half.x})
        for (const float z : {-half.z, half.z})
            for (const float y : {0.0f, height}) {
                const Vector3 seen = camera->WorldToViewport(foot + Vector3{x, y, z});
                low = {std::min(low.x, seen.x), std::min(low.y, seen.y)};
                high = {std::max(high.x, seen.x), std::max(high.y, seen.y)};
            }
    const auto* area = canvas->GetSceneObject().GetComponent<RectTransform>();
    const Rect all = area->LocalRect();
    const auto corner = [&](float x, float y) {
        // Scales a share of the view to the canvas: with all.x = -960 and a width of 1920, 0.4
        // gives -192 and 0.6 gives 192.
        return area->ToWorldPoint({all.x + x * all.width, all.y + y * all.height, 0});
    };
    const Vector3 corners[]{corner(low.x, low.y), corner(low.x, high.y), corner(high.x, high.y), corner(high.x, low.y)};
    Marker().UpdateBlockUI(corners);
}

Task<bool> MapObjectPointerControl::ShowPointer(CancellationToken cancellationToken) {
    const Handle<MapObject> found = co_await _search->FindTarget(_setup.SearchTimeout, cancellationToken);
    if (!found) {
        zoLog::Info(LuaTutorials::Logger, "Failed to find target MapObject in MapObjectPointerControl");
        co_return false;
    }
    // Holds the object for the whole coroutine, so it can be used after each frame and
    // unsubscribed from at the end, even if the map drops it meanwhile.
    const Ref<MapObject> object(found.Get());
    const CancellationSource camera = CancellationSource::Create({cancellationToken});
    if (object->GameObject() && _setup.CameraFocus)
        _setup.CameraFocus->LockToTarget(PositionOf(object->GameObject()->GetTransform()), camera.Token());
    if (_setup.Persistent && !DimsOthers()) {
        Marker().SetBlockRaycastActive(true);
        Marker().Clicked.Add(this, &MapObjectPointerControl::SelectTarget);
    } else {
        object->OnSelectedChangedEvent.Add(this, &MapObjectPointerControl::OnTargetSelect);
    }
    CheckLockTouches(false);
    const CancellationSource reach = CancellationSource::Create({cancellationToken});
    // The empty task is never asked for its state, because the loop tests Reached first.
    const Task<bool> reached = _extras.Reached ? _extras.Reached->WaitTargetAction(reach.Token()) : Task<bool>();
    for (; !cancellationToken.IsCancelled() && !_targetSelected; co_await Frame::Next()) {
        // A selection raises the flag while the loop waits for the next frame, and the loop's
        // condition reads it before this line writes it anew. Keep that order, or selections get
        // lost. A Reached that ended with false keeps the arrow up.
        _targetSelected = _extras.Reached && !reached.IsPending() && reached.Result();
        // Where all else is dim, the arrow must not hide the bubble that shall be pressed.
        const bool isAboveBubbles = DimsOthers() && _setup.Direction == CursorMarkerDirection::South;
        Marker().PointTo(GetPosition(*object) + Vector3{0, isAboveBubbles ? BubbleHeight : 0, 0}, _setup.Direction,
                         /*directUI=*/false, /*isArrowRaycastTarget=*/!DimsOthers());
        if (DimsOthers()) DimAllBut(*object);
    }
    // Stops the condition if the loop ended for another reason, such as cancellation.
    reach.Cancel();
    CheckLockTouches(_setup.LockedOnCompleted);
    camera.Cancel();
    Marker().Clicked.Remove(this, &MapObjectPointerControl::SelectTarget);
    object->OnSelectedChangedEvent.Remove(this, &MapObjectPointerControl::OnTargetSelect);
    Marker().Hide();
    if (_setup.PlayerShouldClick && cancellationToken.IsCancelled())
        zoLog::Info(LuaTutorials::Logger, "MapObjectPointerControl cancelled");
    co_return !_setup.PlayerShouldClick || _targetSelected;
}

Vector3 MapObjectPointerControl::GetPosition(const MapObject& mapObject) const {
    // For an arrow that points up the whole offset is turned round: {0, 3, 0} becomes {0, -3, 0},
    // so the arrow stands below the object.
    const float sign = _setup.Direction == CursorMarkerDirection::North ? -1.0f : 1.0f;
    const SceneObject* model = mapObject.GameObject();
    if (!model) return mapObject.GetTutorialPosition() + Vector3{0, sign, 0};
    const auto* properties = model->GetComponent<ObjectPropertiesCommon>();
    const Vector3 offset = properties ? properties->BubbleOffset() : Vector3{0, 3, 0};
    return model->GetTransform().Position() + offset * sign;
}

void MapObjectPointerControl::OnTargetSelect(MapObject& object) {
    // The event also comes when the object is deselected, which must not fulfil the step.
    if (object.Selected()) _targetSelected = true;
}

void MapObjectPointerControl::SelectTarget() {
    // The step ends even when the object or the map view is gone and nothing can be selected.
    _targetSelected = true;
    MapObject* object = _search->FindTarget();
    const MapView* view = Holder::AppViews->GetCurrentMapView();
    if (!object || !view) return;
    const Ref<ToolBase> root = view->ActiveTool();
    if (const auto home = As<MainBuilderTool>(root)) {
        // The child tool that is open now has to go before the new one is added. Under any other
        // root tool nothing gets selected.
        home->RemoveChildTool(/*stopAllJobs=*/true);
        home->AddSelectedTool(object, /*isMoving=*/false);
    } else if (const auto campaign = As<AsteroidsCampaignTool>(root)) {
        campaign->SelectObj(*object);
    }
}

// ---- At a place

Task<bool> PositionPointerControl::ShowPointer(CancellationToken cancellationToken) {
    CheckLockTouches(false);
    // Only cancellation ends this loop, so a touch or the caller has to finish the step. With
    // PlayerShouldClick such a touch counts as a failure.
    for (; !cancellationToken.IsCancelled(); co_await Frame::Next()) PointAt(_position);
    Marker().Hide();
    CheckLockTouches(_setup.LockedOnCompleted);
    co_return true;
}

// ---- At an element of the interface

UIPointerControl::~UIPointerControl() = default;

Task<bool> UIPointerControl::WaitResult(CancellationToken cancellationToken) {
    if (_extras.BacklayerAlpha > 0) Marker().SetBlockUIActive(true);
    const bool result = co_await PointerControl::WaitResult(cancellationToken);
    Marker().SetBlockUIActive(false);
    co_return result;
}

Task<bool> UIPointerControl::WaitPersistentResult(CancellationToken cancellationToken) {
    // Unlike in WaitResult, the blocker is on even at an alpha of 0, and no touch elsewhere ends
    // the step.
    Marker().SetBlockUIActive(true);
    const bool result = co_await ShowPointer(cancellationToken);
    Marker().SetBlockUIActive(false);
    co_return result;
}

Task<bool> UIPointerControl::ShowPointer(CancellationToken cancellationToken) {
    const ShowScope show;
    // Arrow and label run beside the condition, which alone decides the result, and stop with the
    // scope's source.
    ShowArrow(show.Source.Token()).Forget();
    if (_extras.Label) _extras.Label->UpdateLabel(show.Source.Token()).Forget();
    const bool result = co_await _extras.Completition->WaitTargetAction(cancellationToken);
    // Must come before the lock is set: ShowArrow unlocks touches from within its loop and could
    // otherwise undo it.
    show.Source.Cancel();
    CheckLockTouches(_setup.LockedOnCompleted);
    if (_lockedScroll) _lockedScroll->Unlock();
    co_return result;
}

Task<> UIPointerControl::ShowArrow(CancellationToken cancellationToken) {
    Marker().SetBlockUIAlpha(_extras.BacklayerAlpha);
    // After so many seconds the player may help himself.
    constexpr float longestSearch = 5;
    Handle<RectTransform> last;
    bool wasFound = false;
    float missing = 0;
    for (; !cancellationToken.IsCancelled(); co_await Frame::Next()) {
        RectTransform* element = _search->FindTarget();
        if (element) missing = 0;
        // Acts once per search: at 4.99 a frame of 0.02 gives 5.01 and unlocks, and from then on
        // the first test fails. Finding the element starts the count again. Unscaled time lets it
        // run on while the game is paused.
        if (missing < longestSearch && (missing += Time::UnscaledDelta()) >= longestSearch) CheckLockTouches(false);
        // An element is pointed at from the second frame in a row in which it is found; any change
        // of element hides the arrow for one frame.
        const bool isNew = std::exchange(last, element).Get() != element; // It may still be moving.
        if (!element || isNew) {
            Marker().Hide();
            continue;
        }
        Vector3 corners[4];
        _search->GetCorners(*element, corners);
        const Vector3 offset{_extras.Offset.x, _extras.Offset.y, 0};
        Marker().PointTo(_search->GetPosition(*element, _setup.Direction) + offset, _setup.Direction,
                         /*directUI=*/!_search->WorldSpace(), /*isArrowRaycastTarget=*/false);
        Marker().UpdateBlockUI(corners);
        // What follows happens once, for the first element pointed at. If another replaces it, the
        // arrow moves on, but the locked scroll list stays the same until ShowPointer unlocks it.
        if (std::exchange(wasFound, true)) continue;
        CheckLockTouches(false);
        if (_extras.LockDragParentScroll) _lockedScroll = element->GetSceneObject().GetComponentAbove<UIScrollList>();
        if (_lockedScroll) _lockedScroll->Lock();
    }
    Marker().Hide();
}

} // namespace orvanta
