#pragma once

#include "engine/base/Describe.h"
#include "engine/draw/Lighting.h"
#include "engine/scene/DataAsset.h"

namespace orvanta {

class LightingDescriptionHolder : public DataAsset { // the light that comes from all around on a map
public:
    ~LightingDescriptionHolder() override;

    orvanta::AmbientMode AmbientMode = orvanta::AmbientMode::Trilight;
    Color SkyColor, EquatorColor, GroundColor;

    BOOST_DESCRIBE_CLASS(LightingDescriptionHolder, (DataAsset), (AmbientMode, SkyColor, EquatorColor, GroundColor), (),
                         ())
};

} // namespace orvanta
