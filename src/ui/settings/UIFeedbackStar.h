#pragma once

#include "ui/forms/UIBase.h"

namespace orvanta {

class UIFeedbackStar : public UIBase { // one star of the rating form
public:
    static inline Event<UIFeedbackStar&> ClickedEvent;
    Handle<SceneObject> StarOn;
    void OnClick() { ClickedEvent(*this); }
    void SetChecked(bool isOn);

private:
    BOOST_DESCRIBE_CLASS(UIFeedbackStar, (UIBase), (StarOn, OnClick), (), ())
};

} // namespace orvanta
