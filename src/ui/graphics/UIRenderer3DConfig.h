#pragma once

#include "engine/base/Maths.h"
#include "engine/scene/Component.h"
#include "engine/scene/DataAsset.h"
#include "ui/graphics/UIRenderer3DConfigCustomLightPropHolder.h"

namespace orvanta {

// It tells where the effect of opening forms looks from.
class OverrideRenderer3DConfigStyle : public DataAsset {
public:
    Vector3 CameraPosition, CameraRotation;
};
BOOST_DESCRIBE_STRUCT(OverrideRenderer3DConfigStyle, (DataAsset), (CameraPosition, CameraRotation))

// On a model's template: how the interface shows it.
class UIRenderer3DConfig : public Component {
public:
    ~UIRenderer3DConfig() override;
    // The model turns slowly by itself.
    bool rotate = true;
    Vector3 positionOffset, cameraPosition, cameraRotation;
    bool disableRotationByDrag = false, hasUnitShadow = false;
    float shadowScale = 1.5f;
    bool destroyTrailRenderers = false, OrtographicCamera = false;
    float OrtographicCameraSize = 1;
    bool OverrideCameraFOV = false;
    float CameraFOV = 40;
    // The default animation plays when both are set.
    bool OverrideSetupDefaultAnimation = false, NeedPlayDefaultAnimation = false;
    Handle<UIRenderer3DConfigCustomLightPropHolder> LightPropHolder;
    Handle<OverrideRenderer3DConfigStyle> FormOpenEffectSettings;

    // The camera looks from the front, a little from above.
    void SetDefault();
    // It copies all but the lights.
    void CopyFrom(const UIRenderer3DConfig& other);
    BOOST_DESCRIBE_CLASS(UIRenderer3DConfig, (Component),
                         (rotate, positionOffset, cameraPosition, cameraRotation, disableRotationByDrag, hasUnitShadow,
                          shadowScale, destroyTrailRenderers, OrtographicCamera, OrtographicCameraSize,
                          OverrideCameraFOV, CameraFOV, OverrideSetupDefaultAnimation, NeedPlayDefaultAnimation,
                          LightPropHolder, FormOpenEffectSettings),
                         (), ())
};

// Serves a model that stands on a building site.
class UIBuildSiteRenderer3DConfig : public UIRenderer3DConfig {
    BOOST_DESCRIBE_CLASS(UIBuildSiteRenderer3DConfig, (UIRenderer3DConfig), (), (), ())
};

class RotateObjectForUI : public Component {
public:
    // Counts degrees a second.
    float speed = 20;
    void OnFrame() override;
    void RotateY(float degrees);
    BOOST_DESCRIBE_CLASS(RotateObjectForUI, (Component), (speed), (), ())
};

} // namespace orvanta
