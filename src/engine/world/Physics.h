#pragma once
// Rays into the world of colliders, as it is at the moment of the call.
#include "engine/base/Maths.h"
#include "engine/base/Ref.h"

namespace orvanta {

class Collider;

struct RaycastHit {
    Handle<Collider> HitCollider;
    Vector3 Point;
    float Distance = 0;
};

namespace Physics { // hits come nearest first; triggers count
constexpr int32_t AllLayers = -1;
constexpr float Unlimited = std::numeric_limits<float>::max();

bool Raycast(const Ray& ray, float distance = Unlimited, int32_t layerMask = AllLayers);
std::optional<RaycastHit> RaycastNearest(const Ray& ray, float distance = Unlimited, int32_t layerMask = AllLayers);
std::vector<RaycastHit> RaycastAll(const Ray& ray, float distance = Unlimited, int32_t layerMask = AllLayers);
int32_t RaycastInto(std::span<RaycastHit> hits, const Ray& ray, float distance = Unlimited,
                    int32_t layerMask = AllLayers);

void Step(); // MotionSteps: the steps that are due, when some body falls freely
} // namespace Physics

} // namespace orvanta
