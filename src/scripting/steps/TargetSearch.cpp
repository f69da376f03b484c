/*
 * Turns the text of a tutorial's target into a search and finds what it names on the map, in the
 * scene or in the interface. Parse picks the kind of search from the first name. The caller then
 * asks that search once, or lets the timed FindTarget repeat the question every frame until
 * something appears. For elements of the interface and bubbles the search also tells where an
 * arrow or a frame around the target belongs.
 */
#include "scripting/steps/TargetSearch.h"

#include "app/root/AppViews.h"
#include "battle/objects/MapObject.h"
#include "core/services/StaticDependenciesHolder.h"
#include "engine/base/Error.h"
#include "engine/base/tasks/Frame.h"
#include "engine/base/tasks/Time.h"
#include "engine/base/text/Strings.h"
#include "engine/draw/Camera.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/RectTransform.h"
#include "tools/story/ArrowData.h"
#include "ui/forms/BubbleCanvases.h"
#include "ui/forms/UICanvas.h"
#include "ui/forms/UIFormManager.h"
#include "views/map/MapView.h"
#include "visuals/camera/CameraMode.h"
#include "visuals/camera/GameCamera.h"

namespace orvanta {

// Looks before it waits, so a target that is already there is returned without losing a frame.
// With a timeout of 2 and frames of 0.5 it looks four times, at 0, 0.5, 1 and 1.5; with a timeout
// of 0 it does not look at all. While game time stands still, only a find or the token ends the
// loop.
template <class T> Task<Handle<T>> ISearch<T>::FindTarget(float timeout, CancellationToken cancellationToken) {
    for (float elapsed = 0; elapsed < timeout && !cancellationToken.IsCancelled(); elapsed += Time::Delta()) {
        if (T* found = FindTarget()) co_return found;
        // Takes no token: a cancellation is noticed by the loop's condition a frame later and
        // gives null.
        co_await Frame::Next();
    }
    co_return nullptr;
}
// The template's body is in this file, so each type that others search for needs its line here, or
// linking fails.
template class ISearch<MapObject>;
template class ISearch<Transform>;
template class ISearch<RectTransform>;

// ---- What can be found

MapObject* MapObjectSearch::FindTarget() {
    MapView* view = Holder::AppViews->GetCurrentMapView();
    if (!view) return nullptr;
    // The mode decides where the number is looked up: among the general objects in the normal
    // mode, among the asteroids in the two asteroid modes, and nowhere in others.
    const CameraMode mode = Holder::GameCamera->GameCameraMode();
    if (mode == CameraMode::Normal) {
        const auto* found = view->MapObjectsGeneral.Find(_mapId);
        return found ? found->get() : nullptr;
    }
    if (mode != CameraMode::Asteroids && mode != CameraMode::RuzozAsteroids) return nullptr;
    for (const auto& asteroid : view->Asteroids)
        if (asteroid->ObjectId() == _mapId) return asteroid.get();
    return nullptr;
}

// Only the first name is looked up in the whole scene and must exist. A later name that is missing
// is passed over: if Root has no child B, "Root.B.C" looks for C right under Root, and gives Root
// itself if that is missing too.
Transform* TransformSearch::FindTarget() {
    Transform* current = nullptr;
    for (const std::string& name : _path) {
        if (current) {
            if (Transform* child = current->FindChild(name)) current = child;
            continue;
        }
        SceneObject* found = SceneObject::Find(name);
        if (!found) return nullptr;
        current = &found->GetTransform();
    }
    return current;
}

// Where the last name is missing, the path leads to what would hold the element, and to the first button in there.
RectTransform* UIElementSearch::FindTarget() {
    RectTransform* found = Holder::UIFormManager->GetTransformInActiveCanvas(_pathExact, _path);
    // The name need only contain the last part of the path, so "Buy" also accepts "BuyButton".
    return found && found->Name().find(_path.back()) != std::string::npos ? found : nullptr;
}

void UIElementSearch::GetCorners(const RectTransform& rect, std::span<Vector3, 4> fourCornersArray) const {
    rect.GetWorldCorners(fourCornersArray);
}

// Corners 0 and 2 lie opposite each other, so their mean is the centre. With (0, 0) and (10, 4)
// the centre is (5, 2), and the arrow stands at (5, 0) for North, (5, 4) for South, (0, 2) for
// East and (10, 2) for West.
Vector3 UIElementSearch::GetPosition(const RectTransform& rect, CursorMarkerDirection direction) const {
    Vector3 corners[4]; // An arrow stands at the middle of an edge, and points at it.
    rect.GetWorldCorners(corners);
    const Vector3 middle = (corners[0] + corners[2]) * 0.5f;
    switch (direction) {
    case CursorMarkerDirection::North:
        return {middle.x, corners[0].y, middle.z};
    case CursorMarkerDirection::South:
        return {middle.x, corners[2].y, middle.z};
    case CursorMarkerDirection::East:
        return {corners[0].x, middle.y, middle.z};
    case CursorMarkerDirection::West:
        return {corners[2].x, middle.y, middle.z};
    default:
        return middle;
    }
}

RectTransform* BubbleSearch::FindTarget() {
    return Holder::BubbleCanvases->FindTransfromInActiveCanvas(_path);
}

Vector3 BubbleSearch::GetPosition(const RectTransform& rect, CursorMarkerDirection) const {
    return rect.Position();
}

// Turns the bubble's corners from the world into units of the top canvas, measured from its
// centre, while GetPosition stays in the world. On an area of 800 by 600, a corner seen at (0.75,
// 0.5) becomes (200, 0). Without a canvas or camera the world corners are left as they are.
void BubbleSearch::GetCorners(const RectTransform& rect, std::span<Vector3, 4> fourCornersArray) const {
    rect.GetWorldCorners(fourCornersArray);
    const UICanvas* canvas = Holder::UIFormManager->GetTopCanvas();
    const Camera* camera = Holder::GameCamera->MainCamera();
    if (!canvas || !camera) return;
    const Rect area = canvas->GetSceneObject().GetComponent<RectTransform>()->LocalRect();
    for (Vector3& corner : fourCornersArray) {
        const Vector3 seen = camera->WorldToViewport(corner);
        corner = {(seen.x - 0.5f) * area.width, (seen.y - 0.5f) * area.height, 0};
    }
}

// ---- How it is written

static int32_t NumberAt(const std::vector<std::string>& parts, size_t place) {
    // A place past the end is treated like text that is no number, and the error names the whole
    // target.
    const auto number = place < parts.size() ? Strings::ParseInt(parts[place]) : std::nullopt;
    if (!number) throw Error("a tutorial's target lacks a number: " + Strings::Join(".", parts));
    return *number;
}

// Only whole numbers can be written, since a dot always separates: "position.1.5.0.2" is read as
// 1, 5, 0 and the last part is ignored.
TargetSearch::Target TargetSearch::Parse(const std::string& target, bool pathExact) {
    std::vector<std::string> parts = Strings::Split(target, '.');
    const std::string kind = parts.front();
    if (kind == "obj") return New<MapObjectSearch>(NumberAt(parts, 1));
    if (kind == "position")
        return PositionTarget{{float(NumberAt(parts, 1)), float(NumberAt(parts, 2)), float(NumberAt(parts, 3))}};
    if (kind == "collider" || kind == "bubble") {
        // Takes the kind off the front: "collider.Root.Child" leaves Root and Child.
        const std::vector<std::string> path = Strings::Split(Strings::Replace(target, kind + ".", ""), '.');
        if (kind == "collider") return New<TransformSearch>(path);
        return Ref<RectTransformSearch>(New<BubbleSearch>(path));
    }
    // Here the first name is no kind but part of the path, so all names are kept. This is the only
    // kind that pathExact matters to.
    return Ref<RectTransformSearch>(New<UIElementSearch>(pathExact, std::move(parts)));
}

} // namespace orvanta
