/*
 * Lets the player rate by stars and shows the buttons that suit the rating. While it is enabled,
 * the form listens to the one click event that all stars share, lights the stars up to the clicked
 * one and passes their number to CheckButtons.
 */
#include "ui/settings/UIFormZOFeedback.h"

#include "config/texts/AskForReviewConstants.h"
#include "engine/scene/Fields.h"
#include "ui/controls/ZO_Btn.h"
#include "ui/settings/UIFeedbackStar.h"
#include "ui/text/ZoText.h"

namespace orvanta {

static const Registered<UIFormZOFeedback> registered;

UIFormZOFeedback::~UIFormZOFeedback() = default;

void UIFormZOFeedback::OnEnable() {
    using Texts = GlobalConstants::AskForReviewConstants;
    UIForm::OnEnable();
    RateTheAppText->SetText(Texts::DialogDescription);
    MayBeLaterButton->SetText(Texts::LaterButtonText);
    RateMeButton->SetText(Texts::OpenButtonText);
    FeedbackButton->SetText(Texts::FeedbackText);
    NeverButton->SetText(Texts::NeverButtonText);
    CheckButtons(0);
    UIFeedbackStar::ClickedEvent.Add(this, &UIFormZOFeedback::StarValueChangedHandler);
}

void UIFormZOFeedback::OnDisable() {
    // The event is static and outlives the form, so a handler left in it could be called on a form
    // that is gone.
    UIFeedbackStar::ClickedEvent.Remove(this, &UIFormZOFeedback::StarValueChangedHandler);
    UIForm::OnDisable();
}

void UIFormZOFeedback::StarValueChangedHandler(UIFeedbackStar& star) {
    const auto found = std::ranges::find(Stars, Handle<UIFeedbackStar>(&star));
    // The third star has index 2, so lit is 3 and places 0 to 2 light up. A star from elsewhere
    // gives 0.
    const int32_t lit = found == Stars.end() ? 0 : int32_t(found - Stars.begin()) + 1;
    for (int32_t place = 0; place < int32_t(Stars.size()); ++place) Stars[place]->SetChecked(place < lit);
    CheckButtons(lit);
}

void UIFormZOFeedback::CheckButtons(int32_t starsCount) {
    SetShown(ButtonsLayout, starsCount == 0);
    // The rating picks one side: if GoodStars were 4, three stars would show FeedbackButton and
    // four RateMeButton.
    SetShown(RateMeButton, starsCount >= GoodStars);
    SetShown(FeedbackButton, starsCount > 0 && starsCount < GoodStars);
}

} // namespace orvanta
