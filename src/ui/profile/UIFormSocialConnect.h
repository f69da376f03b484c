#pragma once

#include "ui/forms/UIForm.h"

namespace orvanta {

class ZO_Btn;
class ZoText;
enum class SocialConnectFormType : int32_t;

class UIFormSocialConnect : public UIForm { // It offers to connect an account, or tells of a failure.
public:
    ~UIFormSocialConnect() override;
    UIAction<> LeftButtonClickEvent, RightButtonClickEvent;
    void Setup(SocialConnectFormType type);

    Handle<ZoText> Title, Message;
    Handle<ZO_Btn> NoButton, YesButton; // The first one is hidden where there is nothing to refuse.

private:
    void OnLeftButtonClick();
    void OnRightButtonClick();
    BOOST_DESCRIBE_CLASS(UIFormSocialConnect, (UIForm), (Title, Message, NoButton, YesButton), (),
                         (OnLeftButtonClick, OnRightButtonClick))
};

} // namespace orvanta
