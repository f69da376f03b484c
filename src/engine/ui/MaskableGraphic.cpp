/*
 * Registers the component and tells the canvas tree when a switched-on graphic starts or stops
 * being maskable.
 */
#include "engine/ui/MaskableGraphic.h"

#include "engine/scene/Fields.h"
#include "engine/ui/CanvasTree.h"

namespace orvanta {

static const Registered<MaskableGraphic> registered;

void MaskableGraphic::SetMaskable(bool value) {
    if (_maskable == value) return;
    _maskable = value;
    if (IsSwitchedOn()) CanvasTree::LookChanged(*this);
}

} // namespace orvanta
