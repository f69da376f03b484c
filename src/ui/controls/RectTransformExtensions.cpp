/*
 * Converts between insets, which count inwards from the parent's edges, and the offsets a
 * RectTransform stores, and builds on that to stretch, reparent and compare elements. The offset
 * setters change only the sides they name and read the others back. The containment check and the
 * canvas conversion go through a camera to bring world points into a rectangle's own space.
 */
#include "ui/controls/RectTransformExtensions.h"

#include "engine/draw/Camera.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/RectTransform.h"

namespace orvanta {

// Offsets point right and up from the anchors, so the right and top insets change sign: left 10,
// top 20, right 30, bottom 40 give a minimum of (10, 40) and a maximum of (-30, -20).
void RectTransformExtensions::SetOffsets(RectTransform& rt, float left, float top, float right, float bottom) {
    rt.SetOffsetMin({left, bottom});
    rt.SetOffsetMax({-right, -top});
}

void RectTransformExtensions::SetTopBottomOffsets(RectTransform& rt, float top, float bottom) {
    rt.SetOffsetMin({rt.OffsetMin().x, bottom});
    rt.SetOffsetMax({rt.OffsetMax().x, -top});
}

void RectTransformExtensions::SetLeftRightOffsets(RectTransform& rt, float left, float right) {
    SetLeftOffset(rt, left);
    SetRightOffset(rt, right);
}

void RectTransformExtensions::SetLeftOffset(RectTransform& rt, float left) {
    rt.SetOffsetMin({left, rt.OffsetMin().y});
}

void RectTransformExtensions::SetRightOffset(RectTransform& rt, float right) {
    rt.SetOffsetMax({-right, rt.OffsetMax().y});
}

// The offsets come last, so they are zero against the new anchors.
void RectTransformExtensions::Expand(RectTransform& rt) {
    rt.SetAnchorMin({0, 0});
    rt.SetAnchorMax({1, 1});
    SetOffsets(rt, 0, 0, 0, 0);
}

// Compares exactly: an element that covers its parent through other anchors and offsets does not
// count.
bool RectTransformExtensions::IsExpanded(const RectTransform& rt) {
    return rt.AnchorMin() == Vector2{0, 0} && rt.AnchorMax() == Vector2{1, 1} && rt.OffsetMin() == Vector2{0, 0} &&
           rt.OffsetMax() == Vector2{0, 0};
}

// Size and position are read before the pivot changes, then the position makes up for the shift.
// With width 100, scale 1 and a pivot x going from 0 to 1, the change is -1 and the position moves
// by +100.
void RectTransformExtensions::SetPivot(RectTransform* rt, const Vector2& pivot) {
    if (!rt) return;
    const Rect rect = rt->LocalRect();
    const Vector3 scale = rt->LocalScale(), position = rt->LocalPosition();
    const Vector2 change = rt->Pivot() - pivot;
    rt->SetPivot(pivot);
    rt->SetLocalPosition(position - Vector3{scale.x * rect.width * change.x, scale.y * rect.height * change.y, 0});
}

void RectTransformExtensions::SetParentDefault(RectTransform& child, Transform* parent) {
    child.SetParent(parent, false);
    child.ResetLocal();
    child.SetAnchoredPosition({0, 0});
}

// Signed height difference in the local units of `screenRT`; the caller below drops the sign.
float RectTransformExtensions::GetDelta(const RectTransform& screenRT, const Vector3& containerCorner,
                                        const Vector2& cornerScreenPoint, const Camera* uiCamera) {
    Vector2 corner;
    screenRT.ScreenToLocal(cornerScreenPoint, uiCamera, corner);
    return screenRT.ToLocalPoint(containerCorner).y - corner.y;
}

bool RectTransformExtensions::RectTransformEntirelyWithinRectTransform(const RectTransform& outer,
                                                                       const RectTransform& inner,
                                                                       const Camera* uiCamera, float& delta,
                                                                       Vector2& direction) {
    std::array<Vector3, 4> outerCorners, innerCorners;
    outer.GetWorldCorners(outerCorners);
    inner.GetWorldCorners(innerCorners);
    // Corners run bottom left, top left, top right, bottom right. The first one outside decides
    // the result, so an inner element that sticks out at both ends reports its bottom.
    for (size_t i = 0; i < innerCorners.size(); ++i) {
        // Without a camera, world coordinates are taken as pixels.
        const Vector3 pixel = uiCamera ? uiCamera->WorldToScreen(innerCorners[i]) : innerCorners[i];
        if (outer.Contains({pixel.x, pixel.y}, uiCamera)) continue;
        const bool isBottom = i == 0 || i == 3;
        delta = std::abs(GetDelta(outer, outerCorners[isBottom ? 0 : 1], {pixel.x, pixel.y}, uiCamera));
        direction = {0, isBottom ? 1.0f : -1.0f};
        return false;
    }
    delta = 0;
    direction = {};
    return true;
}

// The result counts from the middle of the canvas: a viewport x of 0.75 on a width of 960 gives
// 240. With neither a given nor a main camera it is zero.
Vector2 CanvasExtensions::WorldToCanvas(const Canvas& canvas, const Vector3& worldPosition, const Camera* camera) {
    if (!camera) camera = Camera::Main();
    if (!camera) return {};
    const Vector3 view = camera->WorldToViewport(worldPosition);
    const Rect rect = canvas.Rectangle().LocalRect();
    return {(view.x - 0.5f) * rect.width, (view.y - 0.5f) * rect.height};
}

} // namespace orvanta
