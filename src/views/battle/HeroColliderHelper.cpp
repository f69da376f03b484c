/*
 * Keeps one capsule collider on the current scene object of a map object. The constructor only
 * subscribes to GOChanged, so a capsule first comes with Setup or the next change, when Reinit
 * replaces it. Dispose removes the capsule and the subscription.
 */
#include "views/battle/HeroColliderHelper.h"

#include "battle/objects/MapObject.h"
#include "engine/world/Collider.h"

namespace orvanta {

HeroColliderHelper::HeroColliderHelper(MapObject& mapObject) : _mapObject(mapObject) {
    _mapObject.GOChanged.Add(this, &HeroColliderHelper::Reinit);
}

void HeroColliderHelper::Setup() {
    SceneObject* view = _mapObject.GameObject();
    // A capsule that still exists is kept, so repeated calls do not stack colliders.
    if (!view || _capsuleCollider) return;
    _capsuleCollider = &view->AddComponent<CapsuleCollider>();
    _capsuleCollider->SetCenter({0, COLLIDER_CENTER_Y, 0});
    _capsuleCollider->SetRadius(COLLIDER_RADIUS);
    _capsuleCollider->SetHeight(COLLIDER_HEIGHT);
}

void HeroColliderHelper::Clear() {
    if (_capsuleCollider) DestroyObject(_capsuleCollider.Get());
    _capsuleCollider = {};
}

void HeroColliderHelper::Reinit() {
    Clear();
    Setup();
}

void HeroColliderHelper::Dispose() {
    Clear();
    _mapObject.GOChanged.Remove(this, &HeroColliderHelper::Reinit);
}

} // namespace orvanta
