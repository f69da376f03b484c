#pragma once

#include "core/ClassSingleton.h"
#include "engine/base/Callback.h"
#include "engine/base/Maths.h"

namespace orvanta {

class SceneObject;
class Transform;

// Effects that are asked for, the most important first: a few are made in each frame, and who waits too long gets none.
class EffectInstantiateQueue : public ClassSingleton<EffectInstantiateQueue> {
public:
    SceneObject* RequestEffect(std::string code, std::string asset_version, int32_t target_id,
                               Transform* ownerTransform, std::string soundName, bool force_delete,
                               bool prolong_existing_effect, const Vector3& position, const Quaternion& rotation,
                               float time_to_live_external, int32_t max_effects_same_id_external, int32_t priority,
                               Callback<void(Handle<SceneObject>)> cb); // none: it comes by the callback
};

} // namespace orvanta
