#pragma once

#include "engine/ui/UiBehaviour.h"

namespace orvanta {

// Clips what lies below to the shape of the graphic beside it.
class Mask : public UiBehaviour {
public:
    bool ShowGraphic() const { return _showGraphic; }
    void SetShowGraphic(bool value);

private:
    bool _showGraphic = true;
};
BOOST_DESCRIBE_STRUCT(Mask, (UiBehaviour), (ShowGraphic, SetShowGraphic))

} // namespace orvanta
