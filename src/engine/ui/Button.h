/*
 * A selectable element that raises one event when it is clicked, and describes that event as its
 * field.
 */
#pragma once

#include "engine/scene/WiredEvent.h"
#include "engine/ui/Selectable.h"

namespace orvanta {

class Button : public Selectable, public IPointerClick {
public:
    WiredEvent<> OnClick;
    void OnPointerClick(PointerData* data) override;
    void MakeDefaultParts() override;
};
BOOST_DESCRIBE_STRUCT(Button, (Selectable), (OnClick))

} // namespace orvanta
