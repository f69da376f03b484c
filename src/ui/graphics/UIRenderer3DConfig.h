#pragma once

#include "engine/base/Maths.h"
#include "engine/scene/Component.h"
#include "engine/scene/DataAsset.h"
#include "ui/graphics/UIRenderer3DConfigCustomLightPropHolder.h"

namespace orvanta {

class OverrideRenderer3DConfigStyle : public DataAsset { // where the effect of opening forms looks from
public:
    Vector3 CameraPosition, CameraRotation;
};
BOOST_DESCRIBE_STRUCT(OverrideRenderer3DConfigStyle, (DataAsset), (CameraPosition, CameraRotation))

// On a model's template: how the interface shows it.
class UIRenderer3DConfig : public Component {
public:
    ~UIRenderer3DConfig() override;
    bool rotate = true; // slowly, by itself
    Vector3 positionOffset, cameraPosition, cameraRotation;
    bool disableRotationByDrag = false, hasUnitShadow = false;
    float shadowScale = 1.5f;
    bool destroyTrailRenderers = false, OrtographicCamera = false;
    float OrtographicCameraSize = 1;
    bool OverrideCameraFOV = false;
    float CameraFOV = 40;
    bool OverrideSetupDefaultAnimation = false, NeedPlayDefaultAnimation = false; // it plays when both are set
    Handle<UIRenderer3DConfigCustomLightPropHolder> LightPropHolder;
    Handle<OverrideRenderer3DConfigStyle> FormOpenEffectSettings;

    void SetDefault();                              // from the front, a little above
    void CopyFrom(const UIRenderer3DConfig& other); // all but the lights
    BOOST_DESCRIBE_CLASS(UIRenderer3DConfig, (Component),
                         (rotate, positionOffset, cameraPosition, cameraRotation, disableRotationByDrag, hasUnitShadow,
                          shadowScale, destroyTrailRenderers, OrtographicCamera, OrtographicCameraSize,
                          OverrideCameraFOV, CameraFOV, OverrideSetupDefaultAnimation, NeedPlayDefaultAnimation,
                          LightPropHolder, FormOpenEffectSettings),
                         (), ())
};

class UIBuildSiteRenderer3DConfig : public UIRenderer3DConfig { // of a model that stands on a building site
    BOOST_DESCRIBE_CLASS(UIBuildSiteRenderer3DConfig, (UIRenderer3DConfig), (), (), ())
};

class RotateObjectForUI : public Component {
public:
    float speed = 20; // degrees a second
    void OnFrame() override;
    void RotateY(float degrees);
    BOOST_DESCRIBE_CLASS(RotateObjectForUI, (Component), (speed), (), ())
};

} // namespace orvanta
