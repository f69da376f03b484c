#pragma once

#include "engine/base/tasks/Task.h"
#include "engine/scene/Component.h"
#include "features/campaign/InvasionCampaignHelper.h"

namespace orvanta {

class Animator;
class Image;
class PrizeCounterPopupController;
class Sprite;
class ZO_Btn;
class ZoText;

class UIInvasionMissionWidget : public Component { // It marks one mission, and carries the button of its prize.
public:
    ~UIInvasionMissionWidget() override;
    Handle<Transform> popupPosition; // The prize's block opens there.
    Handle<ZO_Btn> PrizeButton;
    Handle<Transform> buttonTransform;
    Handle<Animator> animator;
    Handle<Image> Icon;
    Handle<ZoText> Amount;      // of what the icon shows
    Handle<SceneObject> Earned; // shines behind a prize that waits
    std::string DeduvaIcon, CardIcon, ResourcesIcon;
    float animation_duration = 0.5f;

    void Refresh(bool HasPrize, bool isEarned, const InvasionCampaignHelper::InvasionReward& reward);
    void Animate(); // shows that the mission is won
    void ShowButton();
    void Pulse(Callback<void()> complete); // The mission has just been won.
    void PulseComplete();                  // from the clip

private:
    Callback<void()> _complete;
    BOOST_DESCRIBE_CLASS(UIInvasionMissionWidget, (Component),
                         (popupPosition, PrizeButton, buttonTransform, animator, Icon, Amount, Earned, DeduvaIcon,
                          CardIcon, ResourcesIcon, animation_duration, PulseComplete),
                         (), ())
};

class UIInvasionLoseWidget : public Component { // It stands for one battle that may be lost.
public:
    ~UIInvasionLoseWidget() override;
    Handle<SceneObject> LostMark;
    Handle<Animator> animator;
    void Show(Callback<void()> complete); // The battle has just been lost.
    void AnimationComplete();             // from the clip

private:
    Callback<void()> _complete;
    BOOST_DESCRIBE_CLASS(UIInvasionLoseWidget, (Component), (LostMark, animator, AnimationComplete), (), ())
};

class UIInvasionRewardWidget : public Component { // It shows the parts of a prize, with a plus between each two.
public:
    ~UIInvasionRewardWidget() override;
    Handle<ZoText> DeduvaText, MineralsText, UraniumText, GoldOreText;
    Handle<ZoText> DeduvaPopupText, MineralsPopupText, UraniumPopupText, GoldOrePopupText; // They rise as it is paid.
    std::vector<Handle<PrizeCounterPopupController>> RewardAnimationControllers;
    Handle<Image> Container;
    std::vector<Handle<SceneObject>> Pluses;
    void Refresh(const InvasionCampaignHelper::InvasionReward& reward);
    void AnimateReward(Callback<void()> cb);

private:
    void AnimationComplete();

    Callback<void()> _complete;
    BOOST_DESCRIBE_CLASS(UIInvasionRewardWidget, (Component),
                         (DeduvaText, MineralsText, UraniumText, GoldOreText, DeduvaPopupText, MineralsPopupText,
                          UraniumPopupText, GoldOrePopupText, RewardAnimationControllers, Container, Pluses),
                         (), ())
};

class UIInvasionMissionHelpWidget : public Component { // It is one line of the overview of prizes.
public:
    ~UIInvasionMissionHelpWidget() override;
    Handle<ZoText> MissionName;
    Handle<UIInvasionRewardWidget> Reward;
    Handle<SceneObject> Checked;
    void Refresh(int32_t number, const InvasionCampaignHelper::InvasionMissionData& mission);
    BOOST_DESCRIBE_CLASS(UIInvasionMissionHelpWidget, (Component), (MissionName, Reward, Checked), (), ())
};

} // namespace orvanta
