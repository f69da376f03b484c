/*
 * Resolves the shader slot of a colour once at start, then writes the colour to the renderer just
 * before the base class updates it.
 */
#include "visuals/animation/SequenceAndColor.h"

#include "visuals/controllers/ViewTools.h"

namespace orvanta {

namespace {
const Registered<SequenceAndColor> registered;
} // namespace

SequenceAndColor::~SequenceAndColor() = default;

void SequenceAndColor::OnInit() {
    _propColorID = Shader::PropertyId(ColorSlotName);
    Sequence::OnInit();
}

void SequenceAndColor::OnUpdateRenderer() {
    SetOnRenderer(_objRenderer, _propColorID, ColorSlot);
    Sequence::OnUpdateRenderer();
}

} // namespace orvanta
