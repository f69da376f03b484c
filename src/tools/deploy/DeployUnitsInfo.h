#pragma once

#include <cstdint>

namespace orvanta {

enum class DeployWidgetState : int32_t { Normal = 0, Selected = 1, Locked = 2 };

struct DeployUnitsInfo { // It is one slot of the deploy bar.
    int32_t ClassId = -1, CellId = -1, Count = 0;
    bool Disabled = false;
    DeployWidgetState State = DeployWidgetState::Normal;
};

} // namespace orvanta
