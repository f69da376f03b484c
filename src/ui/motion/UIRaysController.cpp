#include "ui/motion/UIRaysController.h"

#include "engine/draw/particles/Particles.h"
#include "engine/motion/Animation.h"
#include "engine/scene/Fields.h"
#include "engine/ui/CanvasGroup.h"

namespace orvanta {

static const Registered<UIRaysController> registered;

UIRaysController::~UIRaysController() = default;

void UIRaysController::ShowHideRays(bool show) {
    Animation& appearance = *GetComponent<Animation>();
    if (!show) {
        rays->Stop();
        appearance.Stop();
        return GetComponent<CanvasGroup>()->SetAlpha(0);
    }
    // From the first frame on they are as spread as they ever get.
    const ParticleSystem::MainSettings& settings = rays->Main();
    rays->Simulate(settings.Duration + settings.StartLifetime.ConstantMax);
    rays->Play();
    appearance.Play();
    raysGlow->SetActive(true);
}

} // namespace orvanta
