#include "tools/squad/HallOfFameTool.h"

#include "core/services/StaticDependenciesHolder.h"
#include "features/leaderboards/TopHelper.h"
#include "features/squadevents/SquadEventHelper.h"
#include "model/world/LibModel.h"
#include "platform/account/UserInfo.h"
#include "tools/chain/ToolForms.h"
#include "tools/chain/Wiring.h"
#include "tools/squad/SquadInfoTool.h"
#include "ui/leaderboards/UIFormHallOfFame.h"
#include "views/map/MapView.h"

namespace orvanta {

using enum SquadTournamentData::EventStates;

HallOfFameTool::HallOfFameTool(MapView* view) : ToolBase(view), _viewModel(New<FormHallOfFameViewModel>()) {}
HallOfFameTool::~HallOfFameTool() = default;

Ref<HallOfFameTool> HallOfFameTool::Create(MapView* view) {
    return Holder::HallOfFameToolFactory.Create(view);
}

void HallOfFameTool::Initialize() {
    HearOnTop(this, HallOfFameItemViewModel::OnSquadInfoEvent, &HallOfFameTool::OnSquadInfoEventHandler);
}

void HallOfFameTool::AddAllForms() {
    ShowFormModal<UIFormHallOfFame>([this](UIFormHallOfFame& form) {
        Subscribe(_viewModel->OnCloseEvent, [this](const UIEventArgs&) { Destroy(false); });
        _viewModel->SetModel({});
        form.SetViewModel(_viewModel);
        RefreshTournamentSquadsTop().Forget();
    });
}

Task<> HallOfFameTool::RefreshTournamentSquadsTop() {
    const auto data = Holder::SquadEventHelper->GetCurrentOrPreviousSquadTournamentData({Started, Finished});
    const TopHelper::RequestParams request{
        .tournamentId = data->Id, .squad_id = Holder::LibModel->squadId, .uid = Holder::UserInfo->uniqueIdentifier()};
    const auto loaded = co_await Holder::TopHelper->GetTournamentTops(request).With(ToolCancellationToken()).Quietly();
    if (!loaded.Cancelled) FillHallOfFameSquads();
}

void HallOfFameTool::FillHallOfFameSquads() {
    const auto& tops = Holder::TopHelper->TournamentTops;
    std::vector<HallOfFameSquadInfo> rows;
    if (tops && tops->data) {
        for (const tops::HallOfFameSquadsInfo& squad : tops->data->best) {
            rows.push_back({.Place = static_cast<int32_t>(rows.size()) + 1,
                            .Badge = squad.squad_badge,
                            .SquadName = squad.squad_name,
                            .TournamentEndAt = squad.tournament_end_at,
                            .SquadFame = squad.squad_fame.value_or(0),
                            .SquadId = squad.squad_id,
                            .SquadLevel = squad.squad_level,
                            .SquadTournamentId = squad.tournament_id,
                            .SquadPoints = squad.score_num});
        }
    }
    _viewModel->SetModel({std::move(rows)});
}

void HallOfFameTool::OnSquadInfoEventHandler(const HallOfFameSquadInfo& squad) {
    SquadInfoTool::Options options{.SquadId = squad.SquadId, .TournamentMode = true, .HallOfFameInfo = true};
    options.TournamentId = squad.SquadTournamentId;
    AddChildTool(SquadInfoTool::Create(View(), std::move(options))).Forget();
}

} // namespace orvanta
