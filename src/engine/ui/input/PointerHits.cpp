#include "engine/ui/input/PointerHits.h"

#include "engine/draw/Camera.h"
#include "engine/scene/Fields.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/input/PointerCaster.h"
#include "engine/ui/input/PointerEvents.h"
#include "engine/world/Collider.h"
#include "engine/world/Physics.h"

namespace orvanta {

static const Registered<PointerCaster> registered;

namespace {

template <class... Interfaces> bool HearsAny(SceneObject& object) {
    return (PointerHits::Hearer<Interfaces>(&object) || ...);
}

// Buildings hear nothing and stay with the map's own ray.
bool FindCollider(const Camera& camera, const Ray& ray, CanvasHit& hit) {
    const auto* caster = camera.GetComponent<PointerCaster>();
    if (!caster || !caster->IsActiveAndEnabled()) return false;
    for (const RaycastHit& found : Physics::RaycastAll(ray, Physics::Unlimited, camera.CullingMask())) {
        if (!found.HitCollider) continue;
        SceneObject& object = found.HitCollider->GetSceneObject();
        if (!HearsAny<IPointerEnter, IPointerExit, IPointerDown, IPointerUp, IPointerClick, IPotentialDrag, IBeginDrag,
                      IDrag, IEndDrag, IWheel>(object))
            continue;
        hit = {&object, found.Point};
        return true;
    }
    return false;
}

bool FindElement(const Camera& camera, const Ray& ray, Vector2 pixels, CanvasHit& hit) {
    const std::vector<Canvas*> canvases = Canvas::Roots(camera);
    CanvasSearch search{ray, pixels, &camera};
    while (search.Order != std::numeric_limits<int32_t>::min()) {
        for (auto canvas = canvases.rbegin(); canvas != canvases.rend(); ++canvas)
            if ((*canvas)->Tree().Hit(search, (*canvas)->SortingOrder(), hit)) return true;
        search.Order = std::exchange(search.NextOrder, std::numeric_limits<int32_t>::min());
    }
    return false;
}

} // namespace

bool PointerHits::Find(Vector2 pixels, CanvasHit& hit) {
    const std::vector<Camera*> cameras = Camera::AllEnabled();
    for (auto camera = cameras.rbegin(); camera != cameras.rend(); ++camera) {
        if ((*camera)->Target() || (*camera)->HasLostTarget()) continue; // it shows nothing on the screen itself
        const Rect seen = (*camera)->PixelRect();
        if (pixels.x < seen.x || pixels.y < seen.y || pixels.x > seen.x + seen.width || pixels.y > seen.y + seen.height)
            continue;
        const Ray ray = (*camera)->ScreenToRay(pixels);
        if (FindElement(**camera, ray, pixels, hit)) return true;
        if (FindCollider(**camera, ray, hit)) return true;
    }
    return false;
}

} // namespace orvanta
