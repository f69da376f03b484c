/*
 * Ties a UI component to the rectangle of its own object and reports each switch on or off to the
 * layout.
 */
#include "engine/ui/UiBehaviour.h"

#include "engine/scene/Fields.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/layout/LayoutMarks.h"

namespace orvanta {

static const Registered<UiBehaviour> registered;

UiBehaviour::UiBehaviour() = default;
UiBehaviour::~UiBehaviour() = default;

RectTransform& UiBehaviour::Rectangle() const {
    return RectTransform::AddTo(GetSceneObject());
}

void UiBehaviour::EngineAttached() {
    Rectangle();
}

void UiBehaviour::EngineSwitched(bool on) {
    // Set first, so IsSwitchedOn already gives the new answer during the calls below.
    _isOn = on;
    RectTransform& rectangle = Rectangle();
    rectangle.PartsChanged();
    LayoutMarks::PartsChanged(rectangle);
}

} // namespace orvanta
