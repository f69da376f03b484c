// Small components of models, which tell the interface how to show them.

#include "engine/scene/Fields.h"
#include "engine/scene/Transform.h"
#include "visuals/controllers/PureRendererModelHideTransforms.h"
#include "visuals/projectiles/FireballViewController.h"

namespace orvanta {

static const Registered<FireballViewController> registeredFireball;
static const Registered<PureRendererModelHideTransforms> registeredHidden;

FireballViewController::~FireballViewController() = default;
PureRendererModelHideTransforms::~PureRendererModelHideTransforms() = default;

void PureRendererModelHideTransforms::SetVisibility(bool isVisible) {
    for (const Handle<Transform>& part : HideTransforms)
        if (part) part->GetSceneObject().SetActive(isVisible);
}

} // namespace orvanta
