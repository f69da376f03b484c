/*
 * Switches one form between three looks: the offer with its buttons, the wait with the upper text
 * instead, and the counting reward. ShowButtons and HideButtons are exact opposites over the same
 * five parts. StartAnimation touches just the close button and the upper text among them, so Yes,
 * No and the bottom text keep the state they had.
 */
#include "ui/offers/UIFormShowVideo.h"

#include "config/texts/FormShowVideoConstants.h"
#include "engine/scene/Fields.h"
#include "ui/controls/ZO_Btn.h"
#include "ui/motion/CounterSpriteAnimation.h"
#include "ui/motion/UISmoothTextCounter.h"
#include "ui/text/ZoText.h"

namespace orvanta {

static const Registered<UIFormShowVideo> registered;

UIFormShowVideo::~UIFormShowVideo() = default;

void UIFormShowVideo::OnEnable() {
    using Texts = GlobalConstants::FormShowVideoConstants;
    UIForm::OnEnable();
    TitleSprite->SetText(Texts::Title);
    UpText->SetText(Texts::UpLabelText);
    YesButton->SetText(Texts::YesShowVideoText);
}

void UIFormShowVideo::OnDisable() {
    StopAnimation();
    UIForm::OnDisable();
}

void UIFormShowVideo::ShowButtons() {
    SetShown(CloseButton, true);
    SetShown(YesButton, true);
    SetShown(NoButton, true);
    SetShown(BottomText, true);
    SetShown(UpText, false);
}

void UIFormShowVideo::HideButtons() {
    SetShown(CloseButton, false);
    SetShown(YesButton, false);
    SetShown(NoButton, false);
    SetShown(BottomText, false);
    SetShown(UpText, true);
}

void UIFormShowVideo::StartAnimation(int32_t value) {
    // Ends a run still in progress, so a second call starts afresh.
    StopAnimation();
    SetShown(UpText, false); // The reward stands in its place.
    SetShown(CloseButton, true);
    SetShown(RewardAnimation, true);
    XCounter->ResetCounter();
    // The count starts from 1: with a value of 50 it runs from 1 to 50.
    XCounter->SetCounterValue(1);
    XCounter->SetCounterValue(value); // It counts up to it.
    RewardAnimation->StartAnimation();
}

void UIFormShowVideo::StopAnimation() {
    // OnDisable comes here too, when the handle may already be empty.
    if (!RewardAnimation) return;
    RewardAnimation->StopAnimation();
    SetShown(RewardAnimation, false);
}

} // namespace orvanta
