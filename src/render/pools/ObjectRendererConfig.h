#pragma once

#include "engine/base/Maths.h"
#include "engine/scene/DataAsset.h"

namespace orvanta {

// Tells how the effect of opening a form sees one kind of object.
class ObjectRendererConfig : public DataAsset {
public:
    ~ObjectRendererConfig() override;
    // The second is in degrees.
    Vector3 CameraPosition, CameraRotation;
    bool Rotate = true, Enable = true;
    BOOST_DESCRIBE_CLASS(ObjectRendererConfig, (DataAsset), (CameraPosition, CameraRotation, Rotate, Enable), (), ())
};

} // namespace orvanta
