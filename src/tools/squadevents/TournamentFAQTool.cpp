/*
 * Runs the tournament help window and marks the player's own medal row and reward cell in its
 * tables. Two paths meet here. A tab click goes through OpenTab, which builds the page on its
 * first visit and shows it, while SetupTool asks for the squad's data and OnSquadInfoLoadedHandler
 * stores the places and the fame. Either may come first, so both end in the Select methods, which
 * do nothing until the page and the numbers are there.
 */
#include "tools/squadevents/TournamentFAQTool.h"

#include "battle/objects/MapObject.h"
#include "config/texts/FormTournamentFAQConstants.h"
#include "core/services/StaticDependenciesHolder.h"
#include "core/values/MathUtil.h"
#include "features/squad/SquadDataLoaderHelper.h"
#include "model/world/LibModel.h"
#include "platform/account/UserInfo.h"
#include "sync/records/SquadInfo.h"
#include "tools/chain/ToolForms.h"
#include "ui/squadevents/UIFormTournamentFAQ.h"
#include "views/map/MapView.h"

namespace orvanta {

using Texts = GlobalConstants::FormTournamentFAQConstants;
using enum SquadTournamentData::EventStates;

TournamentFAQTool::TournamentFAQTool(MapView* view, Tabs tabToOpen)
    : ToolBase(view)
    , _data(Holder::SquadEventHelper->GetCurrentOrPreviousSquadTournamentData({Started, Finished})) {
    // The tab is a static member, so it is set in the body. It waits there until
    // FormOpenedEventHandler passes it to the view model.
    _currentTabButtonEnum = tabToOpen;
}

Ref<TournamentFAQTool> TournamentFAQTool::Create(MapView* view, Tabs tabToOpen) {
    return Holder::TournamentFAQToolFactory.Create(view, tabToOpen);
}

// The squad is requested once the base is set up. The answer needs no open page: its numbers are
// stored, and OpenTab applies them to a page built later.
Task<> TournamentFAQTool::SetupTool(CancellationToken token) {
    co_await ToolBase::SetupTool(token);
    RequestSquadInfo();
}

void TournamentFAQTool::AddAllForms() {
    ShowFormModal<UIFormTournamentFAQ>(std::bind_front(&TournamentFAQTool::SetupFormSquadWarFAQ, this));
}

void TournamentFAQTool::SetupFormSquadWarFAQ(UIFormTournamentFAQ& form) {
    Subscribe(_model->OnCloseEvent, &TournamentFAQTool::CloseFormTournamentFAQHandler);
    Subscribe(_model->OnRulesClickedEvent, &TournamentFAQTool::OpenRulesFormTournamentFAQHandler);
    Subscribe(_model->OnMedalsClickedEvent, &TournamentFAQTool::OpenMedalsTournamentFAQHandler);
    Subscribe(_model->OnRewardsListClickedEvent, &TournamentFAQTool::OnRewardsFormTournamentFAQHandler);
    Subscribe(form.FormOpenedEvent, &TournamentFAQTool::FormOpenedEventHandler);
    _model->UpdateStaticData();
    form.SetViewModel(_model);
    _model->SetActiveLoadingText(true);
}

void TournamentFAQTool::FormOpenedEventHandler() {
    _model->SetDefaultTab(_currentTabButtonEnum);
    _model->SetActiveLoadingText(false);
}

// ---- Tabs

void TournamentFAQTool::OpenTab(Tabs tab, InfoContent (TournamentFAQTool::*build)() const) {
    _currentTabButtonEnum = tab;
    // A first visit inserts an empty entry, which the next test fills. Later visits reuse the
    // content and do not call build.
    auto& viewModel = _viewModels[tab];
    if (!viewModel) {
        viewModel = New<ConfigsTablesDataHelper::ConfigTableViewModel>();
        viewModel->SetModel(New<InfoContent>((this->*build)()));
    }
    // Squad data that arrived before this page was built takes effect here.
    if (tab == Tabs::Medals) SelectMedalsRow();
    if (tab == Tabs::Rewards) SelectPlayerRewardItem();
    _model->RefreshDeck(viewModel);
}

// Uses find, so asking for an unbuilt tab adds no empty entry to the map. The content stays owned
// by its view model.
TournamentFAQTool::InfoContent* TournamentFAQTool::ContentOf(Tabs tab) const {
    const auto viewModel = _viewModels.find(tab);
    return viewModel == _viewModels.end() ? nullptr : viewModel->second->Model.get();
}

TournamentFAQTool::InfoContent TournamentFAQTool::Rules() const {
    InfoContent content;
    content.HeaderText = Texts::Rules;
    return content;
}

TournamentFAQTool::InfoContent TournamentFAQTool::Medals() const {
    InfoContent content;
    content.HeaderText = Texts::MedalsInfo;
    content.Rows = SquadEventHelper::GetSquadTournamentScoreByFameConfigRowsData(_data->ScoreBattleRewardMultiplier);
    return content;
}

TournamentFAQTool::InfoContent TournamentFAQTool::Rewards() const {
    InfoContent content;
    content.HeaderText = Texts::RewardsInfo;
    content.Rows = SquadEventHelper::GetSquadTournamentRewardsConfigRowsData();
    return content;
}

// ---- What is the player's own

void TournamentFAQTool::RequestSquadInfo() {
    LibModel& model = *Holder::LibModel;
    // Without a squad or an event there is nothing of the player's to mark, and the tables stay
    // plain.
    if (!model.IsInSquad() || _data->EventState == None) return;
    const Ref<SquadInfo> known = model.OurSquadInfo();
    // For the current tournament, squad data that is at hand and not dirty is used at once. A
    // previous tournament is requested by its id even then.
    if (!_data->PreviousTournament && known && !known->Dirty) return OnSquadInfoLoadedHandler(known);
    SquadDataLoaderHelper::GetSquadInfoData request;
    request.CommandCenterObjectId = View()->CommandCenter ? View()->CommandCenter->ObjectId() : 0;
    request.SquadId = model.squadId;
    if (_data->PreviousTournament) request.TournamentId = _data->Id;
    request.DontCashSquadInfo = _data->PreviousTournament;
    // The callback holds a reference, so the tool outlives the wait. An empty answer, or one that
    // comes while the tool is being destroyed, is dropped.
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
    // With a multiplier of practically zero, or when the player is not among the members, his
    // place and fame keep their former values. The squad's place is stored either way.
    if (us != members.end() && std::abs(_data->ScoreBattleRewardMultiplier) > 1e-6f) {
        const SquadMember& member = **us;
        // A missing score counts as -1 and a missing place as 0, so either one fails the test. A
        // score of 0 with place 1 passes.
        const bool hasPlace = member.tournament_score.value_or(-1) >= 0 && member.tournament_place.value_or(0) >= 1;
        _tournamentOurPlaceInSquad = hasPlace ? member.tournament_place : std::nullopt;
        _tournamentOurFame = member.fame;
    }
    SelectMedalsRow();
    SelectPlayerRewardItem();
}

void TournamentFAQTool::SelectMedalsRow() {
    const InfoContent* medals = ContentOf(Tabs::Medals);
    if (!_tournamentOurFame || !medals) return;
    const auto fame = static_cast<float>(*_tournamentOurFame);
    for (const auto& row : medals->Rows) {
        const auto* range = row->Items[0]->ObjData.AsBoxed<MinMax>();
        if (range) {
            // Both ends belong to the range: a fame of 200 selects a row of 100 to 200. The other
            // ranges are deselected, and rows without a range in their first cell are left alone.
            if (fame >= range->min && fame <= range->max)
                row->Select();
            else
                row->Deselect();
        }
    }
}

void TournamentFAQTool::SelectPlayerRewardItem() {
    InfoContent* rewards = ContentOf(Tabs::Rewards);
    if (rewards && _tournamentSquadPlace && _tournamentOurPlaceInSquad)
        SelectRewardItem(*rewards, *_tournamentOurPlaceInSquad, *_tournamentSquadPlace);
}

// The first cell of a row holds the place in the squad, the first row holds the squad's places.
// For place 2 in a squad that came third, the row starting with 2 is found, then the column headed
// 3, and the cell where they cross is selected. Old marks go first, so no match leaves none.
void TournamentFAQTool::SelectRewardItem(InfoContent& content, int32_t placeInSquad, int32_t squadPlace) {
    content.DeselectAllItems();
    for (const auto& row : content.Rows) {
        if (row->Items[0]->ObjData.AsInt() != placeInSquad) continue;
        const auto& header = content.Rows[0]->Items;
        // The shorter of the two rows sets the limit, as a row may have fewer cells than the
        // header.
        for (size_t column = 0; column < std::min(header.size(), row->Items.size()); ++column)
            if (header[column]->ObjData.AsInt() == squadPlace) return row->Items[column]->Select();
    }
}

} // namespace orvanta
