#pragma once

#include "engine/base/tasks/Task.h"
#include "engine/scene/Component.h"
#include "features/campaign/InvasionCampaignHelper.h"

namespace orvanta {

class Image;
class Sprite;
class ZO_Btn;
class ZoText;

class UIInvasionMissionWidget : public Component { // It marks one mission, and carries the button of its prize.
public:
    ~UIInvasionMissionWidget() override;
    Handle<SceneObject> WonMark;
    Handle<ZO_Btn> PrizeButton;
    Handle<Image> Icon;
    std::string DeduvaIcon, CardIcon, ResourcesIcon;
    float animation_duration = 0.5f;

    void Refresh(bool HasPrize, bool grayscale, const InvasionCampaignHelper::InvasionReward& reward);
    void Animate(); // It shows that the mission is won.
    void ShowButton();
    BOOST_DESCRIBE_CLASS(UIInvasionMissionWidget, (Component),
                         (WonMark, PrizeButton, Icon, DeduvaIcon, CardIcon, ResourcesIcon, animation_duration), (), ())
};

class UIInvasionLoseWidget : public Component { // It stands for one battle that may be lost.
public:
    Handle<SceneObject> LostMark;
    void Show();
    BOOST_DESCRIBE_CLASS(UIInvasionLoseWidget, (Component), (LostMark), (), ())
};

class UIInvasionRewardWidget : public Component { // It shows the parts of a prize, with a plus between each two.
public:
    ~UIInvasionRewardWidget() override;
    Handle<ZoText> DeduvaText, MineralsText, UraniumText, GoldOreText;
    Handle<Image> Container;
    std::vector<Handle<SceneObject>> Pluses;
    void Refresh(const InvasionCampaignHelper::InvasionReward& reward);
    BOOST_DESCRIBE_CLASS(UIInvasionRewardWidget, (Component),
                         (DeduvaText, MineralsText, UraniumText, GoldOreText, Container, Pluses), (), ())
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
