#pragma once

#include "engine/scene/WiredEvent.h"
#include "engine/ui/UiBehaviour.h"

namespace orvanta {

class UITouchControl : public UiBehaviour { // It raises its event in every frame while a press lasts inside it.
public:
    void OnFrame() override;
    WiredEvent<> onTouch;
    bool AnyTouch() const;
    bool IsTouchInsideRect(Vector2 position) const;

private:
    BOOST_DESCRIBE_CLASS(UITouchControl, (UiBehaviour), (onTouch), (), ())
};

} // namespace orvanta
