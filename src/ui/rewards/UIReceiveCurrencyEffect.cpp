#include "ui/rewards/UIReceiveCurrencyEffect.h"

#include "core/log/zoLog.h"
#include "engine/base/tasks/Frame.h"
#include "engine/base/tasks/Time.h"
#include "engine/scene/Fields.h"
#include "ui/rewards/DisplayNumberDigits.h"
#include "ui/rewards/GuiVfxEffectController.h"
#include "ui/rewards/UIRewardItemsFlyToPosition.h"

namespace orvanta {

static const Registered<UIRewardItemsParticlesPositions> flight;
static const Registered<UIReceiveCurrencyEffect> registered;

UIRewardItemsParticlesPositions::~UIRewardItemsParticlesPositions() = default;

bool UIRewardItemsParticlesPositions::Accept(const Ref<RefCounted>& parameters) {
    Data = As<GuiVfxEffectController::ParametersReceiveCurrencyEffect>(parameters);
    if (Data) _onStarsTargetReachedCallback = Data->OnTargetReachedCallback;
    return Data && Data->Count != 0;
}

Task<> UIRewardItemsParticlesPositions::Fly() {
    const CancellationToken token = RestartRun();
    co_await Flight
        ->Fly(Data->Count, Data->TargetPosition, Flight->GetTransform().Position(),
              {this, &UIRewardItemsParticlesPositions::TellArrival})
        .With(token);
    Stop();
}

void UIRewardItemsParticlesPositions::ResetEffect() {
    if (Flight) Flight->Stop();
    Data = nullptr;
}

UIReceiveCurrencyEffect::~UIReceiveCurrencyEffect() = default;

void UIReceiveCurrencyEffect::Play() {
    IsTriggerTapped = false;
    trigger->SetActive(true);
    if (PlayState(SwitchShowInt)) return RefreshNumber(RestartRun()).Forget();
    zoLog::Error(this, "Play -> !AnimatorIsOk()");
    Stop();
}

// The token ends with the run, so that the automatic tap never reaches a later one.
Task<> UIReceiveCurrencyEffect::RefreshNumber(CancellationToken token) {
    const int32_t count = Data->Count, start = Data->StartCount.value_or(0);
    const double speed = (double(count) - start) / std::max(CounterAnimationDuration, 0.001f);
    for (double shown = start; shown < count; shown += std::ceil(Time::UnscaledDelta() * speed)) {
        Number->SetNumber(int32_t(shown));
        co_await Frame::Next(token);
    }
    Number->SetNumber(count);
    co_await Frame::Delay(float(autoTapDelay), TimeKind::Real, token);
    OnTriggerTapped();
}

void UIReceiveCurrencyEffect::OnTriggerTapped() {
    if (!IsRunning() || std::exchange(IsTriggerTapped, true)) return;
    trigger->SetActive(false);
    PlayFlyToTargetAnimations();
}

void UIReceiveCurrencyEffect::PlayFlyToTargetAnimations() {
    PlayState(SwitchHideInt);
    UIRewardItemsParticlesPositions::Play(); // It ends the count where that stands.
}

} // namespace orvanta
