/*
 * Hangs a camera on a pivot found by a fixed path below the unit, and switches it on and off.
 */
#include "render/pools/LookCamera.h"

#include "engine/draw/Camera.h"
#include "engine/scene/Fields.h"
#include "engine/scene/Transform.h"

namespace orvanta {

static const Registered<LookCamera> registered;

LookCamera::~LookCamera() = default;

void LookCamera::Enable(SceneObject* unit) {
    Transform* pivot = unit ? unit->GetTransform().FindChild("_ObjectPrefab/hero_Rhino_new/Bip001/LookPivot") : nullptr;
    // Without a pivot the camera keeps its parent and its active state.
    if (!pivot || !_lookCamera) return;
    _lookCamera->GetTransform().SetParent(pivot, false);
    _lookCamera->GetSceneObject().SetActive(true);
}

void LookCamera::Disable() {
    if (_lookCamera) _lookCamera->GetSceneObject().SetActive(false);
}

} // namespace orvanta
