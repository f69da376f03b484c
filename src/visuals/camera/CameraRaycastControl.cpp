/*
 * Relays what the drag control on the same object reports to this component's own listeners, and
 * finds what a ray passes through. Enabling hooks the handlers to the drag control's events and
 * disabling unhooks the same set. On the way a tap is also turned into a point, and a drag passes
 * only under a single finger.
 */
#include "visuals/camera/CameraRaycastControl.h"

#include "engine/scene/Fields.h"
#include "engine/scene/Screen.h"
#include "engine/world/Collider.h"
#include "engine/world/Physics.h"
#include "visuals/camera/CameraDragControl.h"
#include "visuals/camera/TouchControl.h"

namespace orvanta {

static const Registered<CameraRaycastControl> registered;

CameraRaycastControl::~CameraRaycastControl() = default;

void CameraRaycastControl::OnEnable() {
    Listen(true);
}

void CameraRaycastControl::OnDisable() {
    Listen(false);
}

// One table serves both directions, so whatever is added is also removed. An object without a drag
// control is left unhooked.
void CameraRaycastControl::Listen(bool listen) {
    CameraDragControl* drag = GetComponent<CameraDragControl>();
    if (!drag) return;
    // The argument types come from the event alone; that is how the right one of the two OnTouch
    // overloads is picked.
    const auto relay = [&]<class... Args>(Event<Args...>& event,
                                          std::type_identity_t<void (CameraRaycastControl::*)(Args...)> handler) {
        if (listen)
            event.Add(this, handler);
        else
            event.Remove(this, handler);
    };
    relay(drag->OnTouchCallback, &CameraRaycastControl::OnTouch);
    relay(drag->OnDragCallback, &CameraRaycastControl::OnDrag);
    relay(drag->OnStationaryCallback, &CameraRaycastControl::OnStationary);
    relay(drag->OnTouchDownCallback, &CameraRaycastControl::OnTouchDown);
    relay(drag->OnAutoTouchCallback, &CameraRaycastControl::OnAutoTouch);
    relay(drag->OnTouchEndedCallback, &CameraRaycastControl::OnTouchEnded);
    relay(drag->OnAnyTouchEndedCallback, &CameraRaycastControl::OnAnyTouchEnded);
    relay(drag->OnPreStationaryCallback, &CameraRaycastControl::OnPreIdle);
    relay(drag->OnTouchWithRayParamCallback, &CameraRaycastControl::OnRaycastHitWithRayParam);
    relay(drag->OnTouchDownWithRayParamCallback, &CameraRaycastControl::OnTouchDownHitWithRayParam);
}

// Listeners for the point hear of a tap before those for the ray. From a height of 10 straight
// down, a distance of 10 gives a point at height 0.
void CameraRaycastControl::OnTouch(const Ray& ray, float distance) {
    OnRaycastHitCallback(ray.origin + ray.direction * distance);
    OnRaycastHit(ray, distance);
}

// Keys drag the map, too, but nothing that stands on it.
void CameraRaycastControl::OnDrag(const Vector3& hit) {
    const TouchControl* touches = TouchControl::Unlocked();
    if (touches && touches->TouchCount() == 1) OnDragCallback(hit);
}

// Needs a drag control on the object, as the result is not checked.
Vector3 CameraRaycastControl::GetRaycastFromCenter() const {
    return GetComponent<CameraDragControl>()->GroundPointUnder({Screen::Width() * 0.5f, Screen::Height() * 0.5f});
}

std::vector<SceneObject*> CameraRaycastControl::ObjectsAlong(const Ray& ray) {
    std::vector<RaycastHit> hits = Physics::RaycastAll(ray);
    // Raycast passes this order on to its callers. Hits at equal distance keep their places: 7, 3,
    // 3 becomes 3, 3, 7.
    std::stable_sort(hits.begin(), hits.end(), [](const auto& a, const auto& b) { return a.Distance < b.Distance; });
    std::vector<SceneObject*> objects;
    for (const auto& hit : hits) objects.push_back(&hit.HitCollider->GetSceneObject());
    return objects;
}

} // namespace orvanta
