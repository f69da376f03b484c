#include "ui/scroll/UIFakeScrollRect.h"

#include "engine/scene/Fields.h"
#include "engine/ui/ScrollRect.h"
#include "engine/ui/input/PointerData.h"

namespace orvanta {

static const Registered<UIFakeScrollRect> registered;

UIFakeScrollRect::~UIFakeScrollRect() = default;

void UIFakeScrollRect::OnBeginDrag(PointerData* data) {
    const float across = std::abs(data->Delta.x), along = std::abs(data->Delta.y);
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

} // namespace orvanta
