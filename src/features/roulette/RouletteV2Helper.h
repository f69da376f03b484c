#pragma once

#include "engine/base/Callback.h"

namespace orvanta {

class RouletteButtonModel;
class ToolBase;

class RouletteV2Helper { // the roulette
public:
    bool CheckRoulettes();
    std::vector<Ref<RouletteButtonModel>> GetButtonModels();
    void UpdateButtonsNotifications(const std::vector<Ref<RouletteButtonModel>>& buttons);
    void ResetRouletteRewards(ToolBase& tool, int32_t rouletteCode, Callback<void()> callback, bool force);
};

} // namespace orvanta
