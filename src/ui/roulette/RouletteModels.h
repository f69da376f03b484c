#pragma once

#include "features/rewards/OfferRewardWidgetModel.h"
#include "ui/mvvm/views/ImageViews.h"
#include "ui/widgets/UIButtonModel.h"

namespace orvanta {

// The scripts describe the roulettes with these records. Times are the server's seconds.

class RouletteButtonModel : public RefCounted { // a button of the HUD
public:
    int32_t Code = 0; // the roulette's
    std::string Icon, Background;
    Label Cooldown;
    int32_t ActiveTill = 0;
    std::optional<int32_t> ResetRewardsTime; // Then the prizes come back.
    bool IsActive = false, NotificationIsActive = false;
    BOOST_DESCRIBE_CLASS(RouletteButtonModel, (),
                         (Code, Icon, Background, Cooldown, ActiveTill, ResetRewardsTime, IsActive,
                          NotificationIsActive),
                         (), ())
};

class RouletteButtonsData : public RefCounted {
public:
    std::vector<Ref<RouletteButtonModel>> Buttons;
    BOOST_DESCRIBE_CLASS(RouletteButtonsData, (), (Buttons), (), ())
};

struct RouletteSettings { // It replaces the icon that the prize would have, or places it.
    Ref<IconSettings> Icon;
    BOOST_DESCRIBE_CLASS(RouletteSettings, (), (Icon), (), ())
};

class RouletteRewardModel : public RefCounted { // a slot of the wheel
public:
    std::string Key; // The result of a spin names it.
    Ref<OfferRewardWidgetModel> Widget;
    bool Recieved = false;
    Label Chance;
    std::optional<RouletteSettings> Settings;
    BOOST_DESCRIBE_CLASS(RouletteRewardModel, (), (Key, Widget, Recieved, Chance, Settings), (), ())
};

struct RouletteTopRewardModel {
    Label Header, Description;
    Ref<RouletteRewardModel> Reward;
    BOOST_DESCRIBE_CLASS(RouletteTopRewardModel, (), (Header, Description, Reward), (), ())
};

struct RouletteCounter {
    Label Current, Max;
    BOOST_DESCRIBE_CLASS(RouletteCounter, (), (Current, Max), (), ())
};

struct RouletteBonusModel { // It comes after a number of spins.
    Ref<OfferRewardWidgetModel> Widget;
    bool Recieved = false;
    RouletteCounter Count;
    BOOST_DESCRIBE_CLASS(RouletteBonusModel, (), (Widget, Recieved, Count), (), ())
};

struct RouletteBonusGroupModel {
    Label Header, Description;
    std::vector<RouletteBonusModel> Rewards;
    BOOST_DESCRIBE_CLASS(RouletteBonusGroupModel, (), (Header, Description, Rewards), (), ())
};

class UIRouletteSpinButtonModel : public UIButtonModel {
public:
    bool NotificationEnabled = false;
    int32_t Code = 0; // the roulette's
    BOOST_DESCRIBE_CLASS(UIRouletteSpinButtonModel, (UIButtonModel), (NotificationEnabled, Code), (), ())
};

struct RouletteReset {
    Ref<UIButtonModel> Button;
    Label At; // the countdown to the next free reset
    BOOST_DESCRIBE_CLASS(RouletteReset, (), (Button, At), (), ())
};

class RouletteModel : public RefCounted {
public:
    Label Name, Info, EndsAt;
    Ref<UIRouletteSpinButtonModel> SpinButton;
    Ref<UIButtonModel> AdsSpinButton;              // A video pays for the spin; none: there are no such spins.
    Label AdsSpinCount;                            // how many are left
    std::vector<Ref<RouletteRewardModel>> Rewards; // one for each slot
    std::optional<RouletteBonusGroupModel> Bonus;
    std::optional<RouletteTopRewardModel> TopReward;
    Label Resets;
    RouletteReset Reset;
    Label RouletteIsOver;
    BOOST_DESCRIBE_CLASS(RouletteModel, (),
                         (Name, Info, EndsAt, SpinButton, AdsSpinButton, AdsSpinCount, Rewards, Bonus, TopReward,
                          Resets, Reset, RouletteIsOver),
                         (), ())
};

struct RouletteSpinReward {
    std::string RouletteKey, RewardKey;
    BOOST_DESCRIBE_CLASS(RouletteSpinReward, (), (RouletteKey, RewardKey), (), ())
};

struct RouletteSpinResult { // where the next spin ends
    RouletteSpinReward Result;
    Label Error;
    BOOST_DESCRIBE_CLASS(RouletteSpinResult, (), (Result, Error), (), ())
};

} // namespace orvanta
