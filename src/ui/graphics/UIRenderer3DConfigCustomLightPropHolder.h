#pragma once

#include "engine/scene/DataAsset.h"

namespace orvanta {

class UIRenderer3DConfigCustomLightPropHolder : public DataAsset { // how bright the lights of the render camera are
public:
    ~UIRenderer3DConfigCustomLightPropHolder() override;
    float Intensity_RTT_Light_1 = 0.6f, Intensity_RTT_Light_2 = 0.5f;
};
BOOST_DESCRIBE_STRUCT(UIRenderer3DConfigCustomLightPropHolder, (DataAsset),
                      (Intensity_RTT_Light_1, Intensity_RTT_Light_2))

} // namespace orvanta
