/*
 * Hangs a model under an effect's link transform, and moves the lift transform by a share of the
 * model's height whenever the lift value changes. Link measures the height that OnFrame multiplies
 * by; UnLink, which also runs on disable and before each new link, lets the model go.
 */
#include "visuals/destruction/SpecialDestroy.h"

#include "engine/draw/Renderer.h"
#include "engine/scene/Fields.h"
#include "engine/scene/Transform.h"

namespace orvanta {

static const Registered<SpecialDestroy> registeredSpecialDestroy;
static const Registered<UniversalDestroyController> registeredUniversalDestroyController;

SpecialDestroy::~SpecialDestroy() = default;
UniversalDestroyController::~UniversalDestroyController() = default;

void UniversalDestroyController::Link(SceneObject* model) {
    UnLink();
    if (!model) return;
    model->GetTransform().SetParent(LinkTransform.Get(), /*keepWorld=*/true);
    model->GetTransform().SetLocalPosition({});
    m_linkedObj = model;
    // A model 10 high is stored as 11, so a LiftValue of -1 puts the lift transform at a height of
    // -11.
    m_linkedObjHeight = GetHeight(model->GetTransform()) * 1.1f;
}

void UniversalDestroyController::UnLink() {
    SceneObject* model = std::exchange(m_linkedObj, {}).Get();
    // One that went back to the pool meanwhile may stand for another object by now.
    if (!model || model->GetTransform().Parent() != LinkTransform.Get()) return;
    model->GetTransform().SetParent(nullptr, /*keepWorld=*/false);
    model->GetTransform().SetPosition({});
}

float UniversalDestroyController::GetHeight(const Transform& root) {
    // Starting at the root keeps the result from going below 0, which is also what a model without
    // renderers gets.
    float top = root.Position().y;
    for (Renderer* renderer : root.GetSceneObject().GetComponentsBelow<Renderer>(Search::ActiveOnly)) {
        if (!As<MeshRenderer>(renderer) && !As<SkinnedMeshRenderer>(renderer)) continue;
        const Bounds box = renderer->WorldBounds();
        top = std::max(top, box.center.y + box.extents.y);
    }
    return top - root.Position().y;
}

void UniversalDestroyController::OnFrame() {
    if (std::exchange(m_lastUpdatedLiftValue, LiftValue) != LiftValue)
        LiftTransform->SetLocalPosition({0, LiftValue * m_linkedObjHeight, 0});
}

} // namespace orvanta
