#pragma once

#include "tools/results/BattleResultToolBase.h"
#include "ui/results/BattleResultViewModel.h"

namespace orvanta {

class MapView;
class UIEventArgs;
class UIForm;

// Shows the result, takes the choice of a rest point, and opens the boxes that were won before the player goes home.
class BattleResultInfoTool : public BattleResultToolBase {
public:
    static constexpr int32_t PivotCenterRange = 100; // pixels from the middle of the screen

    explicit BattleResultInfoTool(MapView* view);

private:
    void Initialize() override;
    void UnsubscribeToEvents() override;
    void AddAllForms() override;
    void SetupBattleResultModern(UIForm& form);
    void OnCloseEventHandler() { ExitBattle().Forget(); }
    void OnRestPointsUsageChangedEventHandler(int32_t code);
    void OnRewardItemClickedHandler(const UIEventArgs& args);
    Task<> ExitBattle();
    Task<> PressOkByEnter(CancellationToken token);
    void SetContinueButtonText(std::string text) override;
    void SetTimerText(std::string text) override { _battleResultViewModel->SetTimerText(std::move(text)); }
    void SetRestPointsButtonInteractable(bool value) override;

    const Ref<BattleResultViewModel> _battleResultViewModel;
    bool _isLeaving = false;
};

} // namespace orvanta
