#pragma once

#include "engine/ui/UiBehaviour.h"
#include "engine/ui/layout/Layout.h"

namespace orvanta {

// Covers its parent, and shows what it holds larger where that is wider than 16:9, as the screens of phones are. There
// it can also lie lower, which leaves a strip free at the top.
class Magnifier : public UiBehaviour, public ILayoutPlacer {
public:
    ~Magnifier() override;
    float Most() const { return _most; }
    void SetMost(float scale);
    float Lower() const { return _lower; }
    void SetLower(float way);
    void PlaceHorizontal() override { Place(); }
    void PlaceVertical() override { Place(); }

private:
    void Place();
    float _most = 1.1f, _lower = 0;
};
BOOST_DESCRIBE_STRUCT(Magnifier, (UiBehaviour), (Most, SetMost, Lower, SetLower))

} // namespace orvanta
