#include "ui/squadwar/SquadWarsVictoryDefeatScreenEffect.h"

#include "config/texts/FormSquadWarMainConstants.h"
#include "engine/base/Random.h"
#include "engine/base/tasks/Frame.h"
#include "engine/motion/Tweens.h"
#include "engine/scene/Fields.h"
#include "engine/scene/Transform.h"
#include "sync/records/SquadInfo.h"
#include "ui/squad/BadgeWidgetHelper.h"
#include "ui/squad/UIBadgeWidget.h"
#include "ui/text/ZoText.h"

namespace orvanta {

using Effect = SquadWarsVictoryDefeatScreenEffect;
using Texts = GlobalConstants::FormSquadWarMainConstants;

static const Registered<Effect> effect;

Effect::~SquadWarsVictoryDefeatScreenEffect() = default;

bool Effect::Accept(const Ref<RefCounted>& parameters) {
    _effectParams = As<GuiVfxEffectController::ParametersSquadWarsResultEffectData>(parameters);
    return _effectParams && _effectParams->PlayerSquad && _effectParams->EnemySquad;
}

void Effect::Play() {
    Show(Ours, *_effectParams->PlayerSquad, _effectParams->PlayerVictory);
    Show(Enemy, *_effectParams->EnemySquad, !_effectParams->PlayerVictory);
    PlayState(SwitchShowInt);
    Run().Forget();
}

void Effect::Show(const Side& side, const SquadInfo& squad, bool hasWon) const {
    side.Name->SetText(squad.name);
    side.Outcome->SetText((hasWon ? Texts::SquadsWarResultVictory : Texts::SquadsWarResultDefeat).Text());
    side.Outcome->SetZoFontStyle(hasWon ? VictoryStyle : DefeatStyle);
    constexpr int32_t wholeSize = 100;
    BadgeWidgetHelper::SetupBadge(squad.badge, wholeSize, *side.Badge);
    const float size = hasWon ? 1.15f : 0.85f;
    side.Place->SetLocalScale({size, size, size});
}

Task<> Effect::Stir(Handle<UIBadgeWidget> badge, CancellationToken token) const {
    const Vector2 delays = IdleAnimationsDelayMinMax;
    while (!co_await Frame::Delay(Random::Range(delays.x, delays.y), TimeKind::Unscaled, token).Quietly()) {
        if (!badge) co_return;
        const Ref<TweenSequence> swell = TweenSequence::Create();
        swell->Append(Tweens::Scale(badge->GetTransform(), 1.12f, 0.15f))
            .Append(Tweens::Scale(badge->GetTransform(), 1, 0.25f));
        swell->SetOwner(badge->GetSceneObject());
    }
}

Task<> Effect::Run() {
    constexpr float vanishing = 0.25f;
    const Ref self(this);
    const CancellationToken token = RestartRun();
    Stir(_effectParams->PlayerVictory ? Ours.Badge : Enemy.Badge, token).Forget();
    if (co_await Frame::Delay(DelayAfterShow, TimeKind::Unscaled, token).Quietly()) co_return;
    std::exchange(_effectParams->BeforeDoorsOpenedCallback, {})();
    if (co_await Frame::Delay(DelayBeforeHide, TimeKind::Unscaled, token).Quietly()) co_return;
    PlayState(SwitchHideInt);
    StopAfter(vanishing).Forget();
}

// Whatever ends it, the results are shown.
void Effect::ResetEffect() {
    if (const auto ended = std::exchange(_effectParams, nullptr)) std::exchange(ended->BeforeDoorsOpenedCallback, {})();
}

} // namespace orvanta
