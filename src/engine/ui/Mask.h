#pragma once

#include "engine/ui/UiBehaviour.h"

namespace orvanta {

class Mask : public UiBehaviour { // clips what lies below to the shape of the graphic beside it
public:
    bool ShowGraphic() const { return _showGraphic; }
    void SetShowGraphic(bool value);

private:
    bool _showGraphic = true;
};
BOOST_DESCRIBE_STRUCT(Mask, (UiBehaviour), (ShowGraphic, SetShowGraphic))

} // namespace orvanta
