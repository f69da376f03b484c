#include "ui/motion/UIRaysController.h"

#include "engine/draw/particles/Particles.h"
#include "engine/motion/Animation.h"
#include "engine/scene/Fields.h"
#include "engine/ui/CanvasGroup.h"

namespace orvanta {

static const Registered<UIRaysController> registered;

UIRaysController::~UIRaysController() = default;

void UIRaysController::OnCreate() {
    _raysAppearanceController = GetComponent<Animation>();
    _raysGroup = GetComponent<CanvasGroup>();
}

void UIRaysController::ShowHideRays(bool show) {
    if (!show) {
        if (!_raysGroup) return; // They have never been seen.
        rays->Stop();
        _raysAppearanceController->Stop();
        return _raysGroup->SetAlpha(0);
    }
    // From the first frame on they are as spread as they ever get.
    const ParticleSystem::MainSettings& settings = rays->Main();
    rays->Simulate(settings.Duration + settings.StartLifetime.ConstantMax);
    rays->Play();
    _raysAppearanceController->Play();
    raysGlow->SetActive(true);
}

} // namespace orvanta
