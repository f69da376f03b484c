/*
 * Reacts to the ranks button of the main screen and keeps what that screen shows about squad
 * tournaments current. A tournament change refreshes the player form first and the
 * recommended-quest button second, because that button takes its position from the player form's
 * top offset.
 */
#include "tools/hud/MainBuilderTool.h"
#include "app/signals/SquadSignals.h"
#include "core/services/StaticDependenciesHolder.h"
#include "features/squadevents/SquadEventHelper.h"
#include "tools/chain/ToolForms.h"
#include "tools/leaderboards/TopTool.h"
#include "ui/hud/HudButtons.h"
#include "ui/hud/UIFormPlayer.h"

namespace orvanta {

void MainBuilderTool::OnRanks() {
    // The helper hears of the click before the login check, so it is told even when the check
    // refuses and no list opens.
    _squadEventHelper->OnRanksButtonMainGuiClicked();
    if (OpenLoginCheck()) Open(TopTool::Create(View(), UIFormTop::SheetType::TopSquads));
}

void MainBuilderTool::SquadsTournamentsChangedSignalHandler(const SquadsTournamentsChangedSignal&) {
    RefreshFormPlayerTournamentData();
    RefreshFormRecommendAchButton();
}

void MainBuilderTool::RefreshFormPlayerTournamentData() {
    GetUIForm<UIFormPlayer>([](UIFormPlayer& form) { form.RefreshTournamentData(); });
}

void MainBuilderTool::OnSquadsTournamentNotificationsChangedHandler() {
    GetUIForm<UIFormRanksButton>([this](UIFormRanksButton& form) {
        form.SetNotification(_squadEventHelper->ShowRanksButtonMainGuiNotification());
    });
}

} // namespace orvanta
