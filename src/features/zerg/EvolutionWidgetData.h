#pragma once

#include "model/world/CostValueType.h"
#include "ui/widgets/LevelIndicator.h"

namespace orvanta {

struct EvolutionWidgetData { // one kind of zerg, as the screens of the zerg base show it
    enum class States : int32_t { None = 0, IsMaxed, IsLocked, ShowCost, TextInsteadOfCost, UnitIsUpgrading };
    BOOST_DESCRIBE_NESTED_ENUM(States, None, IsMaxed, IsLocked, ShowCost, TextInsteadOfCost, UnitIsUpgrading)

    States State = States::ShowCost;
    int32_t ClassId = 0, SortId = 0;
    int32_t Level = 0, NextLevel = 0; // 0: he has none yet
    std::string LockedReasonText, TextInsteadOfCost, ProgressText;
    Ref<CostValueType> Cost;
    float Progress = 0; // of a running evolution
    LevelIndicatorData::Modes LevelIndicatorMode = LevelIndicatorData::Modes::DontShowLockedLevels;
    bool LockedReasonTextIsVisible = false, LevelIsVisible = true, Selected = false, CheckedIsVisible = false,
         IsGrayScaled = false;
    bool InteractableIgnoreState = false; // Maxed and locked ones can be tapped.

    int32_t Code() const { return ClassId + std::max(Level, 1); }
};

} // namespace orvanta
