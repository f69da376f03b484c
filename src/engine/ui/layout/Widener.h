#pragma once

#include "engine/ui/UiBehaviour.h"
#include "engine/ui/layout/Layout.h"

namespace orvanta {

// Gives its element the room that its parent has beyond 16:9, as the screens of phones do.
class Widener : public UiBehaviour, public ILayoutPlacer {
public:
    ~Widener() override;
    float Least() const { return _least; }
    void SetLeast(float width);
    float Most() const { return _most; }
    void SetMost(float width);
    void PlaceHorizontal() override;
    void PlaceVertical() override {}

private:
    void Set(float& field, float width);
    float _least = 0, _most = 0;
};
BOOST_DESCRIBE_STRUCT(Widener, (UiBehaviour), (Least, SetLeast, Most, SetMost))

} // namespace orvanta
