/*
 * Decides once, at the start of a drag, whether the drag belongs to this scroll or to the scroll
 * rect around it. OnBeginDrag stores that choice in _isHandedOver, and the later drag, end and
 * exit events follow it, so one gesture is never split between the two.
 */
#include "ui/scroll/UIFakeScrollRect.h"

#include "engine/scene/Fields.h"
#include "engine/ui/ScrollRect.h"
#include "engine/ui/input/PointerData.h"

namespace orvanta {

static const Registered<UIFakeScrollRect> registered;

UIFakeScrollRect::~UIFakeScrollRect() = default;

void UIFakeScrollRect::OnBeginDrag(PointerData* data) {
    const Vector2 way = data->Position - data->PressPosition; // A frame alone may be a pixel to any side.
    const float across = std::abs(way.x), along = std::abs(way.y);
    // In a scroll that moves only vertically, a way of (12, 5) is handed over, while (5, 12) or an
    // exact diagonal stays here.
    _isHandedOver = (across > along && ScrollsVertically()) || (along > across && ScrollsHorizontally());
    if (!_isHandedOver) return UIManagedScrollRect::OnBeginDrag(data);
    if (!_enclosing) _enclosing = Enclosing();
    if (_enclosing) _enclosing->OnBeginDrag(data);
}

void UIFakeScrollRect::OnDrag(PointerData* data) {
    if (!_isHandedOver) return UIManagedScrollRect::OnDrag(data);
    if (_enclosing) _enclosing->OnDrag(data);
}

void UIFakeScrollRect::OnEndDrag(PointerData* data) {
    if (!_isHandedOver) return UIManagedScrollRect::OnEndDrag(data);
    if (_enclosing) _enclosing->OnEndDrag(data);
}

void UIFakeScrollRect::OnPointerExit(PointerData* data) {
    if (!_isHandedOver) UIManagedScrollRect::OnPointerExit(data); // The list around it goes on.
}

} // namespace orvanta
