/*
 * Clamps a drag target in place to the ranges in use, and logs an error on creation when a range
 * has its ends swapped.
 */
#include "visuals/camera/CameraLimitControl.h"

#include "core/log/zoLog.h"
#include "engine/scene/Fields.h"

namespace orvanta {

static const Registered<CameraLimitControl> registered;

CameraLimitControl::~CameraLimitControl() = default;

void CameraLimitControl::OnCreate() {
    if (x.min > x.max) zoLog::Error("Error, CameraLimitControl, (x.min > x.max)");
    if (y.min > y.max) zoLog::Error("Error, CameraLimitControl, (y.min > y.max)");
}

void CameraLimitControl::UpdateLimits(Vector3& dragTarget) const {
    dragTarget.x = Clamp(dragTarget.x, x);
    // The target's own y, its height, passes through unchanged.
    dragTarget.z = Clamp(dragTarget.z, y);
}

} // namespace orvanta
