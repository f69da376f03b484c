/*
 * Plays the earned stars' flight, then runs the bar of the pass button up to the new model's
 * value. Show awaits these steps in turn and looks at the token between them, so a cancelled run
 * makes no further change to the button. Comparing the reward numbers of the old and the new model
 * decides whether a level was gained, which is why the model may not be swapped earlier. A gained
 * level fills the bar, swaps the model, starts the bar again from zero and ends with a level
 * effect.
 */
#include "tools/notifications/OrvantaPassProgressNotification.h"

#include "config/GlobalConstants.h"
#include "config/texts/PassConstants.h"
#include "core/services/StaticDependenciesHolder.h"
#include "engine/motion/Tweens.h"
#include "features/pass/OrvantaPassHelper.h"
#include "features/pass/OrvantaPassLuaHelper.h"
#include "scripting/tutorial/LuaTutorials.h"
#include "tools/chain/ToolBase.h"
#include "ui/pass/OrvantaPassButtonViewModel.h"
#include "ui/rewards/GuiVfxEffectController.h"

namespace orvanta {

using Effects = GuiVfxEffectController;

OrvantaPassProgressNotification::OrvantaPassProgressNotification(Ref<OrvantaPassButtonModel> newModel, int32_t stars,
                                                                 Vector3 starsTarget)
    : _newModel(std::move(newModel))
    , _stars(stars)
    , _starsTarget(starsTarget) {}

OrvantaPassProgressNotification::~OrvantaPassProgressNotification() = default;

Task<> OrvantaPassProgressNotification::Show(Ref<ToolBase>, CancellationToken token) {
    co_await StartProgressAnimation(token);
    // Looked up only after the stars have flown, because there may be no button by then.
    const Ref<OrvantaPassButtonViewModel> button = OrvantaPassHelper::PassButtonViewModel();
    if (token.IsCancelled() || !button) co_return;
    // From reward number 4 to 5 the bar runs to 1, drops to 0 and runs on to the new value. A
    // button without a model counts as no new level.
    const bool isNewLevel = button->Model && _newModel->RewardNumber > button->Model->RewardNumber;
    if (isNewLevel) {
        co_await GetOrvantaPassProgressTween(button, 1)->UntilEnd(token);
        if (token.IsCancelled()) co_return;
        button->SetModel(_newModel);
        // The next tween takes its start from the bar, so without this reset it could run
        // backwards from 1.
        button->ProgressValue.SetValue(0);
    }
    co_await GetOrvantaPassProgressTween(button, _newModel->ProgressValue)->UntilEnd(token);
    if (token.IsCancelled()) co_return;
    if (isNewLevel)
        co_await StartNewLevelAnimation(token);
    else
        button->SetModel(_newModel);
}

Ref<Tween> OrvantaPassProgressNotification::GetOrvantaPassProgressTween(const Ref<OrvantaPassButtonViewModel>& button,
                                                                        float value) {
    const auto show = [button](float progress) { button->ProgressValue.SetValue(progress); };
    // The time is fixed, not the speed: a step from 0.2 to 0.9 takes the same second as one from
    // 0.2 to 0.3.
    return Tweens::Run(button->ProgressValue.Value(), value, /*seconds=*/1, show)->SetEase(Ease::Linear);
}

Task<> OrvantaPassProgressNotification::StartProgressAnimation(CancellationToken token) const {
    const auto stars = New<Effects::ParametersReceiveCurrencyEffect>();
    stars->Count = _stars;
    stars->TargetPosition = _starsTarget;
    return Holder::GUIVfxEffectController->Play(
        GuiVfxEffectTypes::OrvantaPassGetStars, [stars](IGuiVfxEffect&) { return stars; }, token);
}

Task<> OrvantaPassProgressNotification::StartNewLevelAnimation(CancellationToken token) const {
    // During a tutorial the effect is left out. The button already has its new model by now, so
    // nothing else is lost.
    if (Holder::LuaTutorials->IsTutorialRunning()) return {};
    const auto level = New<Effects::ParametersOrvantaPassNewLevel>();
    level->NewLevel = _newModel->RewardNumber;
    level->Description.Key = GlobalConstants::PassConstants::FormLevelUnlockedBottomLabel.Key();
    const auto type = Holder::OrvantaPassLuaHelper->DiamondPassPurchased() ? GuiVfxEffectTypes::DiamondPassVfx
                                                                           : GuiVfxEffectTypes::OrvantaPassNewLevel;
    return Holder::GUIVfxEffectController->Play(
        type, [level](IGuiVfxEffect&) { return level; }, token);
}

} // namespace orvanta
