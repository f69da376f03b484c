/*
 * Registers both mask components and holds their setters, of which only one has to tell the canvas
 * tree.
 */
#include "engine/ui/Mask.h"

#include "engine/scene/Fields.h"
#include "engine/ui/CanvasTree.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/RectMask.h"
#include "engine/ui/RectTransform.h"

namespace orvanta {

static const Registered<Mask> registeredMask;
static const Registered<RectMask> registeredRectMask;

void Mask::SetShowGraphic(bool value) {
    if (_showGraphic == value) return;
    _showGraphic = value;
    // While the mask is switched off the value is just stored, and the tree hears nothing.
    if (!IsSwitchedOn()) return;
    if (const Graphic* graphic = Rectangle().GetParts().Drawn) CanvasTree::LookChanged(*graphic);
}

void RectMask::SetSoftness(MaskSoftness value) {
    // The value is read when the canvas is drawn.
    _softness = value;
}

} // namespace orvanta
