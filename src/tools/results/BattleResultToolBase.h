#pragma once

#include "tools/chain/ToolBase.h"
#include "ui/results/BattleResultViewModel.h"

namespace orvanta {

class BattleMapView;
class MapView;
class UIEventArgs;
class UIForm;

// What both result screens do: they show the outcome, take the choice of a rest point, share the replay, send the
// battle and take the player home. A screen that is torn down by anything else sends the battle all the same.
class BattleResultToolBase : public ToolBase {
public:
    BattleResultToolBase(MapView* view, Ref<BattleResultViewModel> viewModel);
    ~BattleResultToolBase() override;
    void Destroy(bool stopAllJobs) override;

protected:
    void Initialize() override { Listen(true); }
    void UnsubscribeToEvents() override { Listen(false); }
    void SetupForm(UIForm& form);
    void SendBattle();

    Ref<BattleMapView> _battleMapView;
    Ref<BattleResultViewModel> _viewModel;

private:
    void Listen(bool listen);
    void BattleSentEventHandler();
    void OnRestPointsUsageChangedEventHandler(int32_t code);
    void OnRewardItemClickedHandler(const UIEventArgs& args);
    void ShareReplayHandler();
    Task<> ExitBattle();
    static void ReturnHome();

    bool _battleSent = false, _isLeaving = false;
};

} // namespace orvanta
