#include "tools/squadevents/TournamentFAQTool.h"

#include "battle/objects/MapObject.h"
#include "config/texts/FormTournamentFAQConstants.h"
#include "core/services/StaticDependenciesHolder.h"
#include "features/squad/SquadDataLoaderHelper.h"
#include "model/world/LibModel.h"
#include "platform/account/UserInfo.h"
#include "sync/records/SquadInfo.h"
#include "tools/chain/ToolForms.h"
#include "ui/squadevents/UIFormTournamentFAQ.h"
#include "views/map/MapView.h"

namespace orvanta {

using Holder = StaticDependenciesHolder;
using Texts = GlobalConstants::FormTournamentFAQConstants;
using enum SquadTournamentData::EventStates;

TournamentFAQTool::TournamentFAQTool(MapView* view, Tabs tabToOpen)
    : ToolBase(view)
    , _tabToOpen(tabToOpen)
    , _data(Holder::SquadEventHelper->GetCurrentOrPreviousSquadTournamentData({Started, Finished})) {}

Ref<TournamentFAQTool> TournamentFAQTool::Create(MapView* view, Tabs tabToOpen) {
    return Holder::TournamentFAQToolFactory.Create(view, tabToOpen);
}

void TournamentFAQTool::AddAllForms() {
    ShowFormModal<UIFormTournamentFAQ>([this](UIFormTournamentFAQ& form) {
        Subscribe(form.CloseEvent, [this](const UIEventArgs&) { Destroy(false); });
        Subscribe(form.TabEvent,
                  [this](int32_t tab) { OpenTab(*GetForm<UIFormTournamentFAQ>(), static_cast<Tabs>(tab)); });
        OpenTab(form, _tabToOpen);
        RequestSquadInfo();
    });
}

void TournamentFAQTool::OpenTab(UIFormTournamentFAQ& form, Tabs tab) {
    if (tab == Tabs::Medals) {
        if (_medals.empty())
            _medals = SquadEventHelper::GetSquadTournamentScoreByFameConfigRowsData(_data->ScoreBattleRewardMultiplier);
        SelectMedalsRow();
        return form.Show(static_cast<int32_t>(tab), Texts::MedalsInfo, _medals);
    }
    if (tab == Tabs::Rewards) {
        if (_rewards.empty()) _rewards = SquadEventHelper::GetSquadTournamentRewardsConfigRowsData();
        SelectPlayerRewardItem();
        return form.Show(static_cast<int32_t>(tab), Texts::RewardsInfo, _rewards);
    }
    form.Show(static_cast<int32_t>(Tabs::Rules), Texts::Rules, {});
}

// ---- What is the player's own

void TournamentFAQTool::RequestSquadInfo() {
    LibModel& model = *Holder::LibModel;
    if (!model.IsInSquad() || _data->EventState == None) return;
    const Ref<SquadInfo> known = model.OurSquadInfo();
    if (!_data->PreviousTournament && known && !known->Dirty) return OnSquadInfoLoadedHandler(known);
    SquadDataLoaderHelper::GetSquadInfoData request;
    request.CommandCenterObjectId = View()->CommandCenter ? View()->CommandCenter->ObjectId() : 0;
    request.SquadId = model.squadId;
    if (_data->PreviousTournament) request.TournamentId = _data->Id;
    request.DontCashSquadInfo = _data->PreviousTournament;
    request.CompletedCallback = [self = Ref(this)](const Ref<SquadInfo>& squad, std::optional<int32_t>) {
        if (squad && !self->IsDestroying()) self->OnSquadInfoLoadedHandler(squad);
    };
    SquadDataLoaderHelper::Instance().GetSquadInfo(std::move(request));
}

void TournamentFAQTool::OnSquadInfoLoadedHandler(const Ref<SquadInfo>& squad) {
    const bool isRunning = SquadEventHelper::GetCurrentEventState() == Started;
    SquadInfo::Members members = squad->GetSquadMembers(/*forceTournamentMembers=*/!isRunning);
    SquadInfo::SortSquadMembersByTournamentScore(members);
    const auto us = std::ranges::find(members, Holder::UserInfo->userName(), &SquadMember::name);
    _tournamentSquadPlace = squad->tournament_place;
    if (us != members.end() && std::abs(_data->ScoreBattleRewardMultiplier) > 1e-6f) {
        const SquadMember& member = **us;
        const bool hasPlace = member.tournament_score.value_or(-1) >= 0 && member.tournament_place.value_or(0) >= 1;
        _tournamentOurPlaceInSquad = hasPlace ? member.tournament_place : std::nullopt;
        _tournamentOurFame = member.fame;
    }
    SelectMedalsRow();
    SelectPlayerRewardItem();
}

void TournamentFAQTool::SelectMedalsRow() {
    if (!_tournamentOurFame) return;
    for (const Ref<TableRow>& row : _medals) {
        const auto* range = dynamic_cast<FameRange*>(row->Items[0]->ObjData.get());
        if (!range) continue;
        const bool isOurs = *_tournamentOurFame >= range->Min && *_tournamentOurFame <= range->Max;
        for (const Ref<TableCell>& cell : row->Items) cell->SelectedProperty.SetValue(isOurs);
    }
}

void TournamentFAQTool::SelectPlayerRewardItem() {
    if (!_tournamentSquadPlace || !_tournamentOurPlaceInSquad) return;
    for (const Ref<TableRow>& row : _rewards) {
        const bool isOurRow = !row->Items[0]->Header && row->Items[0]->Value == *_tournamentOurPlaceInSquad;
        for (int32_t column = 0; column < row->Items.Count(); ++column) {
            const bool isOurs = isOurRow && column > 0 && column < _rewards[0]->Items.Count() &&
                                _rewards[0]->Items[column]->Value == *_tournamentSquadPlace;
            row->Items[column]->SelectedProperty.SetValue(isOurs);
        }
    }
}

} // namespace orvanta
