/*
 * Gives a model the local scale of the nearest canvas above it and moves it to suit. The first
 * TryInitialize that succeeds shifts the model for the safe area and then records its anchored
 * position. CheckScale computes from that record, so repeated runs do not add up. It runs on
 * enabling and again on each screen-size signal that finds no tracked run pending.
 */
#include "visuals/camera/ModelInGuiScaler.h"

#include "app/signals/ScreenDimensionChangeSignal.h"
#include "engine/base/SignalBus.h"
#include "engine/base/tasks/Frame.h"
#include "engine/scene/Fields.h"
#include "engine/scene/Screen.h"
#include "engine/scene/Transform.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/RectTransform.h"
#include "ui/forms/UISafeArea.h"

namespace orvanta {

static const Registered<ModelInGuiScaler> registered;

ModelInGuiScaler::~ModelInGuiScaler() = default;

void ModelInGuiScaler::OnStart() {
    TryInitialize();
    if (_signalBus)
        _signalBus->Subscribe<ScreenDimensionChangeSignal>(this, &ModelInGuiScaler::OnScreenDimensionChange);
}

void ModelInGuiScaler::OnRemoved() {
    if (_signalBus)
        _signalBus->TryUnsubscribe<ScreenDimensionChangeSignal>(this, &ModelInGuiScaler::OnScreenDimensionChange);
}

void ModelInGuiScaler::OnScreenDimensionChange() {
    // A run that still waits for its frame reads the scale afterwards, so a burst of signals can
    // share it.
    if (!_scaleTask || !_scaleTask->IsPending()) _scaleTask = CheckScale();
}

bool ModelInGuiScaler::TryInitialize() {
    // The safe-area shift adds to the current position, so the set canvas handle also marks it as
    // done.
    if (_canvasTransform) return true;
    const Canvas* canvas = GetSceneObject().GetComponentAbove<Canvas>();
    const RectTransform* rectangle = RectTransform::Of(&GetTransform());
    if (!canvas || !rectangle) return false;
    // This must come before the position is recorded, or CheckScale would move the model back to
    // its unshifted place.
    ControlSafeAria();
    _canvasTransform = &canvas->GetTransform();
    _modelRectOriginalValue = rectangle->AnchoredPosition3D();
    return true;
}

Task<> ModelInGuiScaler::CheckScale() {
    if (!TryInitialize() || co_await Frame::Next(DestroyToken()).Quietly()) co_return;
    const Vector3 scale = _canvasTransform->LocalScale();
    GetTransform().SetLocalScale(scale);
    // At a scale of 0.8 the model rises by (1 - 0.8) * 2 = 0.4; at 1 it sits at the recorded
    // position.
    RectTransform::Of(&GetTransform())
        ->SetAnchoredPosition3D(_modelRectOriginalValue + Vector3{0, (1 - scale.y) * 2, 0});
}

void ModelInGuiScaler::ControlSafeAria() {
    const UISafeArea* area = GetSceneObject().GetComponentAbove<UISafeArea>();
    const Canvas* canvas = area ? area->GetSceneObject().GetComponentAbove<Canvas>() : nullptr;
    RectTransform* rectangle = RectTransform::Of(&GetTransform());
    if (!canvas || !rectangle) return;
    Vector2 low, high;
    area->GetAnchors(area->GetSafeArea(), low, high);
    if (low == Vector2{0, 0} && high == Vector2{1, 1}) return;

    std::array<Vector3, 4> corners;
    RectTransform::Of(&canvas->GetTransform())->GetWorldCorners(corners);
    const Vector2 screen{float(Screen::Width()), float(Screen::Height())};
    const float perPixel = std::abs(corners[0].y - corners[2].y) / screen.y / canvas->ReferencePixelsPerUnit();
    // The shift is one margin less the opposite one.
    const Vector2 shift = (low + high - Vector2{1, 1}) * screen * perPixel;
    // Anchors from 0.1 to 1 across give 0.1 + 1 - 1 = 0.1 of the screen's width, so the model
    // moves right. Equal margins cancel out.
    rectangle->SetAnchoredPosition(rectangle->AnchoredPosition() + shift);
    rectangle->SetLocalEuler(rectangle->Euler() + Vector3{0, 0, 2 * shift.x});
}

} // namespace orvanta
