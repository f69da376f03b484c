/*
 * Fills the bubble's bindable properties from its model, reports clicks and runs the timed pop-up.
 * The view model and the animator share no state: the first handles data, the second only scales
 * its own transform.
 */
#include "visuals/pass/OrvantaPassBubble.h"

#include "engine/motion/Tweens.h"
#include "engine/scene/Fields.h"
#include "engine/scene/Transform.h"
#include "ui/forms/UIEventArgs.h"
#include "ui/mvvm/ViewModelService.h"

namespace orvanta {

static const Registered<OrvantaPassBubbleViewModel> registeredOrvantaPassBubbleViewModel;
static const Registered<OrvantaPassBubble> registeredOrvantaPassBubble;
static const Registered<OrvantaPassBubbleScaleAnimator> registeredOrvantaPassBubbleScaleAnimator;

OrvantaPassBubbleScaleAnimator::~OrvantaPassBubbleScaleAnimator() = default;

static const BindableViewModel<OrvantaPassBubbleViewModel> members;

void OrvantaPassBubbleViewModel::UpdateStaticData() {
    Title.SetValue(Model.Title);
    ProgressValue.SetValue(Model.ProgressValue);
    ProgressCounterText.SetValue(Model.ProgressCounterText.Text());
    RewardIdText.SetValue(Model.RewardIdText);
    IsGoldenPass.SetValue(Model.IsGoldenPass);
}

void OrvantaPassBubbleViewModel::OnClick() {
    // The event is shared by all bubble view models, so the arguments carry this one to tell
    // handlers which was clicked.
    OnOrvantaPassBubbleClickedEvent.ActionReference()(*New<UIEventArgs>(this));
}

void OrvantaPassBubbleScaleAnimator::OnStart() {
    GetTransform().SetLocalScale({});
    ShowBubbleSequence();
}

void OrvantaPassBubbleScaleAnimator::ShowBubbleSequence() {
    // The old sequence is stopped first, or two of them would scale the same transform.
    if (_sequence) _sequence->Kill();
    _sequence = TweenSequence::Create();
    _sequence->SetUnscaled()->SetOwner(GetSceneObject());
    // With the default times the bubble starts growing at 0.5 s, is full at 0.75 s, starts
    // shrinking at 10.75 s and is gone at 11 s.
    _sequence->Wait(0.5f)
        .Append(Tweens::Scale(GetTransform(), 1, BubbleShowTime)->SetEase(Ease::OutBack))
        .Wait(BubbleShowIdleTime)
        .Append(Tweens::Scale(GetTransform(), 0, BubbleShowTime)->SetEase(Ease::InBack));
}

} // namespace orvanta
