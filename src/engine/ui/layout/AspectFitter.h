/*
 * Declares the part that keeps an element at one ratio of width to height against its parent.
 */
#pragma once

#include "engine/ui/UiBehaviour.h"
#include "engine/ui/layout/Layout.h"

namespace orvanta {

enum class AspectMode : int32_t { None = 0, FitInParent = 1, EnvelopeParent = 2 };
BOOST_DESCRIBE_ENUM(AspectMode, None, FitInParent, EnvelopeParent)

class AspectFitter : public UiBehaviour, public ILayoutPlacer { // fits its parent inside or covers it, centred
public:
    ~AspectFitter() override;
    AspectMode Mode() const { return _mode; }
    void SetMode(AspectMode value);
    float AspectRatio() const { return _ratio; }
    void SetAspectRatio(float widthByHeight);
    // Both steps set both axes: the parent's height may still change after the horizontal step,
    // and the vertical one then corrects the result.
    void PlaceHorizontal() override { Place(); }
    void PlaceVertical() override { Place(); }

private:
    void Place();
    AspectMode _mode = AspectMode::None;
    float _ratio = 1;
};
BOOST_DESCRIBE_STRUCT(AspectFitter, (UiBehaviour), (Mode, SetMode, AspectRatio, SetAspectRatio))

} // namespace orvanta
