#pragma once

#include "engine/base/Maths.h"
#include "engine/scene/DataAsset.h"

namespace orvanta {

class ObjectRendererConfig : public DataAsset { // how the effect of opening a form sees one kind of object
public:
    ~ObjectRendererConfig() override;
    Vector3 CameraPosition, CameraRotation; // the second in degrees
    bool Rotate = true, Enable = true;
    BOOST_DESCRIBE_CLASS(ObjectRendererConfig, (DataAsset), (CameraPosition, CameraRotation, Rotate, Enable), (), ())
};

} // namespace orvanta
