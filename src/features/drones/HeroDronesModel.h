#pragma once

#include "engine/base/Describe.h"

namespace orvanta {

enum class HeroDroneWidgetState : int32_t { Available = 0, Upgraded = 1, Locked = 2 };
BOOST_DESCRIBE_ENUM(HeroDroneWidgetState, Available, Upgraded, Locked)

struct HeroDroneWidgetModel { // one drone, as the scripts describe it
    int32_t ClassId = 0, Code = 0, Level = 0;
    std::string Icon;
    HeroDroneWidgetState State{};
    bool IsMaxLevel = false, CanUpgrade = false;
};
BOOST_DESCRIBE_STRUCT(HeroDroneWidgetModel, (), (ClassId, Code, Level, Icon, State, IsMaxLevel, CanUpgrade))

struct HeroDronesModel {
    std::vector<HeroDroneWidgetModel> DroneWidgetModels;
};
BOOST_DESCRIBE_STRUCT(HeroDronesModel, (), (DroneWidgetModels))

} // namespace orvanta
