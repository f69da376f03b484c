#pragma once

#include "ui/forms/UIForm.h"

namespace orvanta {

class CounterSpriteAnimation;
class UISmoothTextCounter;
class ZO_Btn;
class ZoText;

class UIFormShowVideo : public UIForm { // It offers a video for a reward, then counts what the player has got.
public:
    ~UIFormShowVideo() override;
    void OnEnable() override;
    void OnDisable() override;

    UIAction<> YesEvent, NoEvent, CloseEvent;

    void ShowButtons();
    void HideButtons(); // while the video plays: who left now would get nothing for it
    void StartAnimation(int32_t value);
    void StopAnimation();

    Handle<ZoText> TitleSprite, UpText, BottomText;
    Handle<ZO_Btn> YesButton, NoButton;
    Handle<SceneObject> CloseButton;
    Handle<UISmoothTextCounter> XCounter;
    Handle<CounterSpriteAnimation> RewardAnimation;

private:
    void YesClicked() { InvokeUIAction(YesEvent); }
    void NoClicked() { InvokeUIAction(NoEvent); }
    void Close() { InvokeUIAction(CloseEvent); }

    BOOST_DESCRIBE_CLASS(UIFormShowVideo, (UIForm),
                         (TitleSprite, UpText, BottomText, YesButton, NoButton, CloseButton, XCounter, RewardAnimation),
                         (), (YesClicked, NoClicked, Close))
};

} // namespace orvanta
