#pragma once

#include "ui/forms/UIForm.h"

namespace orvanta {

class UIFeedbackStar;
class ZO_Btn;
class ZoText;

class UIFormZOFeedback : public UIForm { // The player rates the game with stars; what he can do next depends on them.
public:
    ~UIFormZOFeedback() override;
    void OnEnable() override;
    void OnDisable() override;

    UIAction<> NeverAgainEvent, MayBeLaterEvent, RateTheAppEvent, FeedbackEvent;

    Handle<ZoText> RateTheAppText;
    Handle<ZO_Btn> NeverButton, MayBeLaterButton, RateMeButton, FeedbackButton;
    Handle<SceneObject> ButtonsLayout; // Never and Later
    std::vector<Handle<UIFeedbackStar>> Stars;

private:
    static constexpr int32_t GoodStars = 4; // From here on he is asked to tell others, below it to tell us.

    void StarValueChangedHandler(UIFeedbackStar& star);
    void CheckButtons(int32_t starsCount);
    void OnNeverAgainButtonClick() { InvokeUIAction(NeverAgainEvent); }
    void OnLaterButtonClick() { InvokeUIAction(MayBeLaterEvent); }
    void OnRateMeButtonClick() { InvokeUIAction(RateTheAppEvent); }
    void OnFeedbackButtonClick() { InvokeUIAction(FeedbackEvent); }

    BOOST_DESCRIBE_CLASS(UIFormZOFeedback, (UIForm),
                         (RateTheAppText, NeverButton, MayBeLaterButton, RateMeButton, FeedbackButton, ButtonsLayout,
                          Stars),
                         (), (OnNeverAgainButtonClick, OnLaterButtonClick, OnRateMeButtonClick, OnFeedbackButtonClick))
};

} // namespace orvanta
