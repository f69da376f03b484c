/*
 * Copies the intensities of two lights from a property holder. Without a holder, or with either
 * light missing, it changes neither, so the pair is set together or not at all.
 */
#include "visuals/camera/RenderCamera.h"

#include "engine/scene/Fields.h"
#include "ui/graphics/UIRenderer3DConfigCustomLightPropHolder.h"

namespace orvanta {

static const Registered<RenderCamera> registered;

RenderCamera::~RenderCamera() = default;

void RenderCamera::SetLight(const UIRenderer3DConfigCustomLightPropHolder* lightPropHolder) {
    if (!lightPropHolder || !RTT_Light_1 || !RTT_Light_2) return;
    RTT_Light_1->SetIntensity(lightPropHolder->Intensity_RTT_Light_1);
    RTT_Light_2->SetIntensity(lightPropHolder->Intensity_RTT_Light_2);
}

} // namespace orvanta
