/*
 * Declares a placer that sets the size of its own rectangle, each axis by its own mode and in its
 * own step of the pass.
 */
#pragma once

#include "engine/ui/UiBehaviour.h"
#include "engine/ui/layout/Layout.h"

namespace orvanta {

enum class FitMode : int32_t { Unconstrained = 0, MinSize = 1, PreferredSize = 2 };
BOOST_DESCRIBE_ENUM(FitMode, Unconstrained, MinSize, PreferredSize)

class ContentFitter : public UiBehaviour, public ILayoutPlacer { // sizes its own rectangle
public:
    ~ContentFitter() override;
    FitMode Fit(Axis axis) const { return _fit[int32_t(axis)]; }
    void SetFit(Axis axis, FitMode value);
    void PlaceHorizontal() override { Place(Axis::Horizontal); }
    // Runs after the heights have been measured, which in turn happens at the final width.
    void PlaceVertical() override { Place(Axis::Vertical); }

    FitMode HorizontalFit() const { return _fit[0]; }
    void SetHorizontalFit(FitMode value) { SetFit(Axis::Horizontal, value); }
    FitMode VerticalFit() const { return _fit[1]; }
    void SetVerticalFit(FitMode value) { SetFit(Axis::Vertical, value); }

private:
    void Place(Axis axis);
    // Indexed by Axis, 0 horizontal and 1 vertical; an axis that stays Unconstrained is not
    // touched.
    FitMode _fit[2] = {FitMode::Unconstrained, FitMode::Unconstrained};
};
BOOST_DESCRIBE_STRUCT(ContentFitter, (UiBehaviour), (HorizontalFit, SetHorizontalFit, VerticalFit, SetVerticalFit))

} // namespace orvanta
