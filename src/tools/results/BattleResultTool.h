#pragma once

#include "tools/results/BattleResultToolBase.h"

namespace orvanta {

class MapView;
class UIFormBattleResult;

// The older result screen. It counts down, and then sends a battle against a player by itself.
class BattleResultTool : public BattleResultToolBase {
public:
    explicit BattleResultTool(MapView* view);
    Task<> SetupTool(CancellationToken token) override;
    static std::string GetTimeFormatString(int32_t seconds); // counts the second that has begun

private:
    void AddAllForms() override;
    void SetupBattleResult(UIFormBattleResult& form);
    void RefreshFormBattleResult(UIFormBattleResult& form);
    void OnRestPointsUsageChangedEventHandler(int32_t code);
    void ExitBattleHandler();
    Task<> AutoSendBattleRoutine(CancellationToken token);
    void SetContinueButtonText(std::string text) override;
    void SetTimerText(std::string text) override;
    void SetRestPointsButtonInteractable(bool value) override;
};

} // namespace orvanta
