/*
 * Puts a stored pose onto a transform: position and rotation in world space, scale relative to the
 * parent.
 */
#include "battle/objects/TransformParams.h"

#include "engine/scene/Transform.h"

namespace orvanta {

void TransformParams::SetParamsToTransform(Transform* t, const std::optional<Data>& data) {
    if (!t || !data) return;
    t->SetPositionAndRotation(data->Position, data->Rotation);
    t->SetLocalScale(data->LocalScale);
}

} // namespace orvanta
