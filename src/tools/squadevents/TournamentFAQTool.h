#pragma once

#include "features/squadevents/SquadEventHelper.h"
#include "tools/chain/ToolBase.h"

namespace orvanta {

class SquadInfo;
class UIFormTournamentFAQ;

// It explains the tournament: its rules, the medals for battles, and the rewards, where the player's own are marked.
class TournamentFAQTool : public ToolBase {
public:
    enum class Tabs : int32_t { None = 0, Rules = 1, Medals = 2, Rewards = 3 };

    TournamentFAQTool(MapView* view, Tabs tabToOpen);
    static Ref<TournamentFAQTool> Create(MapView* view, Tabs tabToOpen);

private:
    void AddAllForms() override;
    void OpenTab(UIFormTournamentFAQ& form, Tabs tab);
    void RequestSquadInfo();
    void OnSquadInfoLoadedHandler(const Ref<SquadInfo>& squad);
    void SelectMedalsRow();
    void SelectPlayerRewardItem();

    const Tabs _tabToOpen;
    const Ref<SquadTournamentData> _data;
    ConfigsTablesDataHelper::Rows _medals, _rewards; // made when their tab first opens
    std::optional<int32_t> _tournamentSquadPlace, _tournamentOurPlaceInSquad, _tournamentOurFame;
};

} // namespace orvanta
