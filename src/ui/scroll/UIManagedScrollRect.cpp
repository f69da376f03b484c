/*
 * Adds a lock, a drag state and wheel routing to the plain scroll rect. A drag moves the content
 * only between OnBeginDrag and OnEndDrag, and a pointer that leaves ends it as well. A wheel notch
 * goes to the enclosing scroll, to the handlers of ScrollEvent or to the base class, in that order
 * of choice.
 */
#include "ui/scroll/UIManagedScrollRect.h"

#include "engine/base/tasks/Time.h"
#include "engine/scene/Fields.h"
#include "engine/ui/input/PointerData.h"
#include "ui/scroll/UIScrollList.h"

namespace orvanta {

static const Registered<UIScrollRect> registeredRect;
static const Registered<UIManagedScrollRect> registered;

UIScrollRect::~UIScrollRect() = default;
UIManagedScrollRect::~UIManagedScrollRect() = default;

void UIManagedScrollRect::OnCreate() {
    scroll = GetComponent<UIScrollList>();
}

void UIManagedScrollRect::OnPotentialDrag(PointerData* data) {
    ScrollRect::OnPotentialDrag(data);
    PositionChanged(Vector2{});
}

void UIManagedScrollRect::OnBeginDrag(PointerData* data) {
    if (_locked) return;
    _dragging = true;
    ScrollRect::OnBeginDrag(data);
}

void UIManagedScrollRect::OnDrag(PointerData* data) {
    if (!_locked && _dragging) ScrollRect::OnDrag(data);
}

void UIManagedScrollRect::OnEndDrag(PointerData* data) {
    // Not held back by the lock, so a drag that began before Lock can still be ended.
    _dragging = false;
    ScrollRect::OnEndDrag(data);
}

void UIManagedScrollRect::OnPointerExit(PointerData* data) {
    OnEndDrag(data);
}

ScrollRect* UIManagedScrollRect::Enclosing() const {
    // The search starts at the parent, so that it cannot find this rect itself.
    const Transform* parent = GetTransform().Parent();
    return parent ? parent->GetSceneObject().GetComponentAbove<ScrollRect>() : nullptr;
}

bool UIManagedScrollRect::ShowsAll() const {
    const Rect content = Content() ? Content()->LocalRect() : Rect(), view = Rectangle().LocalRect();
    return (!ScrollsVertically() || content.height <= view.height) &&
           (!ScrollsHorizontally() || content.width <= view.width);
}

bool UIManagedScrollRect::IsAtEnd(bool backwards) const {
    const Vector2 place = NormalizedPosition();
    // Measures from the start of the content on either axis: a vertical position of 0.25 gives
    // 0.75.
    const float way = ScrollsVertically() ? 1 - place.y : place.x;
    return backwards ? way < 0.001f : way > 0.999f;
}

void UIManagedScrollRect::OnWheel(PointerData* data) {
    if (_locked || !data) return;
    // Neither a short row holds up the list that it lies in, nor one at its end, unless the same spin has led there.
    const bool isDone =
        ShowsAll() || (IsAtEnd(/*backwards=*/data->WheelDelta.y > 0) && Time::RealExact() - _turnedAt > LongestSpin);
    if (ScrollRect* enclosing = isDone ? Enclosing() : nullptr) return enclosing->OnWheel(data);
    // Renewed by each notch that is used here. At the end of the list, notches 0.2 seconds apart
    // therefore stay here, and one after a pause of more than 0.3 goes to the enclosing scroll, if
    // there is one.
    _turnedAt = Time::RealExact();
    if (ScrollEvent.HasHandlers())
        ScrollEvent(data->WheelDelta);
    else
        ScrollRect::OnWheel(data); // A page or a row of a few things moves as any other.
}

void UIManagedScrollRect::OnScroll(Vector2 delta) {
    if (!_locked) ScrollEvent(delta);
}

} // namespace orvanta
