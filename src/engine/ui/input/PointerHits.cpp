/*
 * Finds the frontmost thing under a screen point by asking the enabled cameras that show the point
 * on the screen itself, last drawn first. Within one camera the interface elements are searched
 * before the colliders, so an element covers a collider even where the collider is nearer. The
 * first hit ends the search and fills hit; the return value tells whether there was one. Find
 * applies the rules for pointer targets, FindDrawn takes the caller's rule and looks at elements
 * alone.
 */
#include "engine/ui/input/PointerHits.h"

#include "engine/draw/Camera.h"
#include "engine/scene/Fields.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Graphic.h"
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
    // A collider without a hearer is passed over, so it does not shield one that comes after it in
    // the list. A hearer on a parent counts too, yet the hit keeps the collider's own object.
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

bool TakesTouch(const Graphic& graphic, Vector2 pixels, const Camera& camera) {
    return graphic.RaycastTarget() && CanvasGroup::At(&graphic.GetTransform()).BlocksRaycasts &&
           graphic.IsRaycastLocationValid(pixels, &camera);
}

bool FindElement(const Camera& camera, const Ray& ray, const PointerHits::Rule& isMeant, CanvasHit& hit) {
    const std::vector<Canvas*> canvases = Canvas::Roots(camera);
    CanvasSearch search{ray, isMeant};
    // One pass tries the canvases at one sorting order, later roots first. NextOrder brings the
    // order for the next pass and is reset to the minimum in between, so the loop ends when a pass
    // has left nothing further to try.
    while (search.Order != std::numeric_limits<int32_t>::min()) {
        for (auto canvas = canvases.rbegin(); canvas != canvases.rend(); ++canvas)
            if ((*canvas)->Tree().Hit(search, (*canvas)->SortingOrder(), hit)) return true;
        search.Order = std::exchange(search.NextOrder, std::numeric_limits<int32_t>::min());
    }
    return false;
}

std::vector<Camera*> CamerasAt(Vector2 pixels) { // that show something there on the screen itself, the last drawn first
    std::vector<Camera*> cameras = Camera::AllEnabled();
    std::ranges::reverse(cameras);
    std::erase_if(cameras, [&](Camera* camera) {
        // Both edges count, so a point exactly on the border of two cameras belongs to both.
        const Rect seen = camera->PixelRect();
        return camera->Target() || camera->HasLostTarget() || pixels.x < seen.x || pixels.y < seen.y ||
               pixels.x > seen.x + seen.width || pixels.y > seen.y + seen.height;
    });
    return cameras;
}

} // namespace

bool PointerHits::Find(Vector2 pixels, CanvasHit& hit) {
    for (Camera* camera : CamerasAt(pixels)) {
        const auto takesTouch = [&](const Graphic& graphic, Vector3) { return TakesTouch(graphic, pixels, *camera); };
        const Ray ray = camera->ScreenToRay(pixels);
        if (FindElement(*camera, ray, takesTouch, hit) || FindCollider(*camera, ray, hit)) return true;
    }
    return false;
}

bool PointerHits::FindDrawn(Vector2 pixels, const Rule& isMeant, CanvasHit& hit) {
    return std::ranges::any_of(CamerasAt(pixels), [&](Camera* camera) {
        return FindElement(*camera, camera->ScreenToRay(pixels), isMeant, hit);
    });
}

} // namespace orvanta
