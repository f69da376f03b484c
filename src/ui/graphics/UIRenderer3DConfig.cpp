/*
 * Holds the settings for how a model is shown and the component that turns it. The turning is a
 * plain rotation about the vertical axis, used by both the frame update and a drag.
 */
#include "ui/graphics/UIRenderer3DConfig.h"

#include "engine/base/tasks/Time.h"
#include "engine/scene/Fields.h"
#include "engine/scene/Transform.h"

namespace orvanta {

static const Registered<OverrideRenderer3DConfigStyle> registeredStyle;
static const Registered<UIRenderer3DConfig> registered;
static const Registered<UIBuildSiteRenderer3DConfig> registeredForSites;
static const Registered<RotateObjectForUI> registeredTurner;

UIRenderer3DConfig::~UIRenderer3DConfig() = default;

void UIRenderer3DConfig::SetDefault() {
    // From height 5 and distance 10, looking down 20 degrees, the line of sight crosses the
    // model's axis at about 1.4.
    cameraPosition = {0, 5, -10};
    cameraRotation = {20, 0, 0};
}

void UIRenderer3DConfig::CopyFrom(const UIRenderer3DConfig& other) {
    // Field by field, so a new setting has to be added here too.
    rotate = other.rotate;
    positionOffset = other.positionOffset;
    cameraPosition = other.cameraPosition;
    cameraRotation = other.cameraRotation;
    disableRotationByDrag = other.disableRotationByDrag;
    hasUnitShadow = other.hasUnitShadow;
    shadowScale = other.shadowScale;
    destroyTrailRenderers = other.destroyTrailRenderers;
    OrtographicCamera = other.OrtographicCamera;
    OrtographicCameraSize = other.OrtographicCameraSize;
    OverrideCameraFOV = other.OverrideCameraFOV;
    CameraFOV = other.CameraFOV;
    OverrideSetupDefaultAnimation = other.OverrideSetupDefaultAnimation;
    NeedPlayDefaultAnimation = other.NeedPlayDefaultAnimation;
    FormOpenEffectSettings = other.FormOpenEffectSettings;
}

void RotateObjectForUI::OnFrame() {
    // Unscaled time keeps the model turning while game time is slowed or stopped.
    RotateY(speed * Time::UnscaledDelta());
}

void RotateObjectForUI::RotateY(float degrees) {
    GetTransform().Rotate({0, 1, 0}, degrees);
}

} // namespace orvanta
