#include "ui/motion/UIRaysController.h"

#include "engine/motion/Tweens.h"
#include "engine/scene/Fields.h"
#include "engine/ui/CanvasGroup.h"

namespace orvanta {

static const Registered<UIRaysController> registered;

UIRaysController::~UIRaysController() = default;

void UIRaysController::ShowHideRays(bool show) {
    CanvasGroup& group = GetSceneObject().GetOrAddComponent<CanvasGroup>();
    if (_appearance) std::exchange(_appearance, nullptr)->Kill();
    group.SetAlpha(0);
    if (!show) return;
    if (raysGlow) raysGlow->SetActive(true);
    _appearance = Tweens::Fade(group, 1, appearanceTime)->SetUnscaled()->SetOwner(GetSceneObject());
}

} // namespace orvanta
