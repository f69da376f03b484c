/*
 * Implements four small layout components. Three of them answer the engine's layout calls: they
 * keep an element square, shift short grid lines and lay out a parent again. The fourth measures a
 * panel against the screen once, on creation, and moves it sideways.
 */
#include "ui/widgets/LayoutHelpers.h"

#include "engine/draw/Camera.h"
#include "engine/scene/Fields.h"
#include "engine/scene/Screen.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/layout/Layout.h"

namespace orvanta {

static const Registered<LayoutElementPreffedSizeControlable> squareElement;
static const Registered<CustomGridLayout> customGrid;
static const Registered<ForceRebuildParentLayout> forceRebuild;
static const Registered<ScreenBorder> screenBorder;

void LayoutElementPreffedSizeControlable::OnRectChanged() {
    const Rect area = Rectangle().LocalRect();
    // The named side is the one that is written: a 200 by 80 rectangle gets a preferred width of
    // 80 here, or else a preferred height of 200.
    if (controlType == LayoutElementControlType::PreferredWidth)
        SetPreferredWidth(area.height);
    else
        SetPreferredHeight(area.width);
}

void CustomGridLayout::PlaceVertical() {
    // The shifts below are added to the positions that the base class sets, so it has to go first.
    GridLayoutGroup::PlaceVertical();
    const auto count = int32_t(Children().size());
    if (count == 1) return SetCellSize(singleElementSize);
    if (Constraint() == GridConstraint::Flexible) return;

    // The division rounds up: 5 children in 2 columns need 3 rows.
    int32_t columns = ConstraintCount(), rows = (count + columns - 1) / columns;
    if (Constraint() == GridConstraint::FixedRowCount) std::swap(columns, rows);
    const bool fillsRows = StartAxis() == Axis::Horizontal;
    const int32_t lines = fillsRows ? columns : rows, fullLength = fillsRows ? rows : columns;
    for (int32_t i = 0; i < count; ++i) {
        // Counts the children in the same line as child i. With 5 children filling rows of 2,
        // column 0 holds 3 and column 1 holds 2, so those in column 1 move down by half a step,
        // cell plus spacing.
        const int32_t length = (count - i % lines + lines - 1) / lines;
        if (length >= fullLength) continue;
        RectTransform& child = *Children()[i];
        const Vector2 half = (child.SizeDelta() + Spacing()) / 2;
        child.SetAnchoredPosition(child.AnchoredPosition() + (fillsRows ? Vector2{0, -half.y} : Vector2{half.x, 0}));
    }
}

void ForceRebuildParentLayout::OnRectChanged() {
    if (RectTransform* parent = RectTransform::Of(GetTransform().Parent())) Layout::RebuildNow(*parent);
}

RectTransform& ScreenBorder::AddMarker(Vector2 corner) const {
    SceneObject& marker = SceneObject::Create("Board", target.Get());
    // Otherwise a layout group on the panel would place the marker like its other children.
    marker.AddComponent<LayoutElement>().SetIgnoreLayout(true);
    RectTransform& rectangle = RectTransform::AddTo(marker);
    // Both anchors on one point with no offset keep the marker on that corner, whatever the
    // panel's size.
    rectangle.SetAnchorMin(corner);
    rectangle.SetAnchorMax(corner);
    rectangle.SetAnchoredPosition({});
    return rectangle;
}

void ScreenBorder::OnCreate() {
    const Camera* camera = selfCamera ? selfCamera.Get() : RectTransform::CameraAbove(target.Get());
    if (!target || !camera) return;
    // The overlap is measured in pixels, so the panel is moved in screen space and then turned
    // back to world space.
    const auto shift = [&](float pixels) {
        target->SetPosition(
            camera->ScreenToWorld(camera->WorldToScreen(target->Position()) + Vector3{pixels + positionDiff, 0, 0}));
    };
    const RectTransform &left = AddMarker({0, 0}), &right = AddMarker({1, 1});
    // A left edge at -30 with a positionDiff of 10 moves the panel 40 pixels to the right. The
    // right edge is read after that move, so it has the last word on a panel wider than the
    // screen.
    if (const float x = camera->WorldToScreen(left.Position()).x; x < 0) shift(-x);
    if (const float over = camera->WorldToScreen(right.Position()).x - Screen::Width(); over > 0) shift(-over);
}

} // namespace orvanta
