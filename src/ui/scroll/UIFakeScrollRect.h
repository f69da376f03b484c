#pragma once

#include "ui/scroll/UIManagedScrollRect.h"

namespace orvanta {

class UIFakeScrollRect : public UIManagedScrollRect { // It hands drags across its own axis to the list around it.
public:
    ~UIFakeScrollRect() override;
    void OnBeginDrag(PointerData* data) override;
    void OnDrag(PointerData* data) override;
    void OnEndDrag(PointerData* data) override;
    void OnPointerExit(PointerData* data) override;

private:
    Handle<ScrollRect> _enclosing;
    bool _isHandedOver = false;
    BOOST_DESCRIBE_CLASS(UIFakeScrollRect, (UIManagedScrollRect), (), (), ())
};

} // namespace orvanta
