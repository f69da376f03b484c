#pragma once

#include "engine/ui/UiBehaviour.h"
#include "engine/ui/layout/Layout.h"

namespace orvanta {

// Covers its parent, and shows what it holds larger where that is wider than 16:9, as the screens of phones are.
class Magnifier : public UiBehaviour, public ILayoutPlacer {
public:
    ~Magnifier() override;
    float Most() const { return _most; }
    void SetMost(float scale);
    void PlaceHorizontal() override { Place(); }
    void PlaceVertical() override { Place(); }

private:
    void Place();
    float _most = 1.1f;
};
BOOST_DESCRIBE_STRUCT(Magnifier, (UiBehaviour), (Most, SetMost))

} // namespace orvanta
