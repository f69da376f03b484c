/*
 * Shows a new pass level, or a star when the pass has just been activated, and closes through a
 * hide state. Play starts the show state and fills the texts; a tap calls Hide, and the effect
 * stops when the hide clip ends, when no such state can be played, or after a time limit.
 */
#include "ui/rewards/OrvantaPassNewLevel.h"

#include "engine/scene/Fields.h"
#include "render/pools/MasterAudioHelper.h"
#include "ui/rewards/DisplayNumberDigits.h"
#include "ui/rewards/GuiVfxEffectController.h"
#include "ui/text/ZoText.h"

namespace orvanta {

static const Registered<OrvantaPassNewLevel> registered;

OrvantaPassNewLevel::~OrvantaPassNewLevel() = default;

void OrvantaPassNewLevel::OnCreate() {
    GuiVfxEffectBase::OnCreate();
    // Saved once, before Play first scales one of the two away.
    _defaultNumberScale = OrvantaPassLevelNumber->GetTransform().LocalScale();
    _defaultStarScale = Star->LocalScale();
}

bool OrvantaPassNewLevel::Accept(const Ref<RefCounted>& parameters) {
    _effectParams = As<GuiVfxEffectController::ParametersOrvantaPassNewLevel>(parameters);
    return bool(_effectParams);
}

void OrvantaPassNewLevel::Play() {
    _isHiding = false;
    MasterAudioHelper::Play2DSound("gui", "gold_pass_bought");
    PlayState(SwitchShowInt);
    const bool showsStar = _effectParams->ShowPassActivated;
    OrvantaPassLevelNumber->GetTransform().SetLocalScale(showsStar ? Vector3() : _defaultNumberScale);
    Star->SetLocalScale(showsStar ? _defaultStarScale : Vector3());
    OrvantaPassLevelNumber->SetNumber(_effectParams->NewLevel);
    title->SetText(_effectParams->Title.Text());
    passName->SetText(_effectParams->PassName.Text());
    description->SetText(_effectParams->Description.Text());
}

// The effect covers the screen and holds up the notifications, so it ends even when its clip never says so.
void OrvantaPassNewLevel::Hide() {
    // IsRunning comes first so that an idle effect isn't marked as hiding; the exchange makes a
    // second tap do nothing.
    if (!IsRunning() || std::exchange(_isHiding, true)) return;
    if (!PlayState(SwitchHideInt)) return Stop();
    StopAfter(MaxAvailableTimeToHide).Forget();
}

} // namespace orvanta
