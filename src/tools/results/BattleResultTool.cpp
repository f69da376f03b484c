#include "tools/results/BattleResultTool.h"

#include "config/ConfigConstants.h"
#include "core/services/StaticDependenciesHolder.h"
#include "sync/queue/SyncQueue.h"
#include "tools/chain/ToolForms.h"
#include "ui/forms/FormUtility.h"
#include "ui/forms/UIForm.h"
#include "ui/results/BattleResultViewModel.h"
#include "views/battle/BattleMapView.h"
#include "views/map/MapView.h"

namespace orvanta {

using Holder = StaticDependenciesHolder;

BattleResultTool::BattleResultTool(MapView* view) : BattleResultToolBase(view, New<BattleResultViewModel>()) {}

void BattleResultTool::AddAllForms() {
    ShowFormModal<UIFormBattleResult>([this](UIForm& form) {
        SetupForm(form);
        AutoSendBattle(ToolCancellationToken()).Forget();
    });
}

Task<> BattleResultTool::AutoSendBattle(CancellationToken token) {
    for (int32_t left = ConfigConstants::auto_send_battle_delay_sec; left > 0; --left) {
        if (!_battleMapView->CanAutoSendBattle()) co_return;
        _viewModel->SetTimerText("<sprite name=time> " + FormUtility::FormatSecondsTwoMaxNoZeros(
                                                             left, /*fullName=*/false, /*includeSeconds=*/true));
        co_await Frame::Delay(1, TimeKind::Unscaled, token);
    }
    if (!_battleMapView->CanAutoSendBattle()) co_return;
    SendBattle();
    Holder::SyncQueue->SendAllRequestsImmediately();
}

} // namespace orvanta
