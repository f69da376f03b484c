#pragma once

#include "model/world/Label.h"
#include "ui/widgets/UIButtonModel.h"

namespace orvanta {

enum class HeroDroneWidgetState : int32_t { Available = 0, Upgraded = 1, Locked = 2 }; // Upgraded: it is being upgraded
BOOST_DESCRIBE_ENUM(HeroDroneWidgetState, Available, Upgraded, Locked)

struct HeroDroneWidgetModel { // one drone, as the scripts describe it
    int32_t ClassId = 0, Code = 0;
    Label Title;
    std::string Icon, ConnectedHeroIcon;
    int32_t Level = 0;
    Label UpgradePrice, LockedText;
    HeroDroneWidgetState State{};
    bool IsMaxLevel = false, CanUpgrade = false, ShowSelectButton = false;
    int32_t UpgradeLevel = 0;
    Label UpgradeTime;
    Ref<UIButtonModel> InstantUpgradeButton;
};
BOOST_DESCRIBE_STRUCT(HeroDroneWidgetModel, (),
                      (ClassId, Code, Title, Icon, ConnectedHeroIcon, Level, UpgradePrice, LockedText, State,
                       IsMaxLevel, CanUpgrade, ShowSelectButton, UpgradeLevel, UpgradeTime, InstantUpgradeButton))

struct HeroDronesModel {
    Label Title;
    std::vector<HeroDroneWidgetModel> DroneWidgetModels;
};
BOOST_DESCRIBE_STRUCT(HeroDronesModel, (), (Title, DroneWidgetModels))

struct SelectorElementModel { // a hero to whom a drone can be connected
    int32_t HeroId = 0;
    std::string HeroIcon;
    int32_t ConnectedDrone = 0; // the class of the drone that he has; 0: none
    std::string ConnectedDroneIcon;
    bool IsSelected = false;
};
BOOST_DESCRIBE_STRUCT(SelectorElementModel, (), (HeroId, HeroIcon, ConnectedDrone, ConnectedDroneIcon, IsSelected))

struct HeroDroneSelectorModel {
    std::vector<SelectorElementModel> SelectorElementModels;
};
BOOST_DESCRIBE_STRUCT(HeroDroneSelectorModel, (), (SelectorElementModels))

} // namespace orvanta
