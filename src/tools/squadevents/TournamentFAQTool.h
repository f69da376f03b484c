/*
 * Declares the tool behind the tournament help, whose click handlers all pass their tab and its
 * content builder to OpenTab. The built pages and the player's numbers are kept apart, so they can
 * arrive in either order.
 */
#pragma once

#include "features/squadevents/SquadEventHelper.h"
#include "tools/chain/ToolBase.h"
#include "ui/squadevents/UIFormTournamentFAQViewModel.h"

namespace orvanta {

class SquadInfo;
class UIFormTournamentFAQ;

// Explains the tournament: its rules, the medals for battles, and the rewards, where the player's own are marked.
class TournamentFAQTool : public ToolBase {
public:
    using Tabs = UIFormTournamentFAQViewModel::Tabs;

    TournamentFAQTool(MapView* view, Tabs tabToOpen);
    static Ref<TournamentFAQTool> Create(MapView* view, Tabs tabToOpen);

private:
    using InfoContent = ConfigsTablesDataHelper::InfoContent;

    Task<> SetupTool(CancellationToken token) override;
    void AddAllForms() override;
    void SetupFormSquadWarFAQ(UIFormTournamentFAQ& form);
    void FormOpenedEventHandler();
    void CloseFormTournamentFAQHandler() { Destroy(/*stopAllJobs=*/false); }
    void OpenRulesFormTournamentFAQHandler() { OpenTab(Tabs::Rules, &TournamentFAQTool::Rules); }
    void OpenMedalsTournamentFAQHandler() { OpenTab(Tabs::Medals, &TournamentFAQTool::Medals); }
    void OnRewardsFormTournamentFAQHandler() { OpenTab(Tabs::Rewards, &TournamentFAQTool::Rewards); }
    void OpenTab(Tabs tab, InfoContent (TournamentFAQTool::*build)() const);
    InfoContent* ContentOf(Tabs tab) const; // none before the tab was open
    InfoContent Rules() const;
    InfoContent Medals() const;
    InfoContent Rewards() const;

    void RequestSquadInfo();
    void OnSquadInfoLoadedHandler(const Ref<SquadInfo>& squad);
    void SelectMedalsRow();
    void SelectPlayerRewardItem();
    static void SelectRewardItem(InfoContent& content, int32_t placeInSquad, int32_t squadPlace);

    // Shared by all instances; the constructor overwrites it and OpenTab keeps it up to date.
    static inline Tabs _currentTabButtonEnum = Tabs::Rules;
    const Ref<UIFormTournamentFAQViewModel> _model = New<UIFormTournamentFAQViewModel>();
    // Chosen once in the constructor, so the tool stays with one tournament while it is open.
    const Ref<SquadTournamentData> _data;
    // Filled tab by tab in OpenTab and kept as long as the tool.
    std::map<Tabs, Ref<ConfigsTablesDataHelper::ConfigTableViewModel>> _viewModels;
    // Empty until the squad's data has come; the reward cell needs both places, the medal row only
    // the fame.
    std::optional<int32_t> _tournamentSquadPlace, _tournamentOurPlaceInSquad, _tournamentOurFame;
};

} // namespace orvanta
