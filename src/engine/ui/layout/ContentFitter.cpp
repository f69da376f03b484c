/*
 * Sizes an element per axis to what its own sources ask for, as measured earlier in the same
 * layout pass.
 */
#include "engine/ui/layout/ContentFitter.h"

#include "engine/scene/Fields.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/layout/LayoutMarks.h"

namespace orvanta {

static const Registered<ContentFitter> registered;

ContentFitter::~ContentFitter() = default;

void ContentFitter::SetFit(Axis axis, FitMode value) {
    if (_fit[int32_t(axis)] == value) return;
    _fit[int32_t(axis)] = value;
    if (IsSwitchedOn()) LayoutMarks::Mark(Rectangle(), false);
}

void ContentFitter::Place(Axis axis) {
    const FitMode fit = _fit[int32_t(axis)];
    if (fit == FitMode::Unconstrained) return;
    RectTransform& own = Rectangle();
    // The preferred size is never below the minimum, and 0 results when nothing on the rectangle
    // asks for a size.
    own.SetSize(axis, fit == FitMode::MinSize ? Layout::MinSize(own, axis) : Layout::PreferredSize(own, axis));
}

} // namespace orvanta
