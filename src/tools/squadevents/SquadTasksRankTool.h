#pragma once

#include "tools/chain/ToolBase.h"

namespace orvanta {

class SquadEventTournamentDataTable;
class SquadHelper;
class UIFormSquadTasksRank;
class UISquadEventRewardItem;

class SquadTasksRankTool : public ToolBase { // the ranking of a squad event, and what our squad gets
public:
    static Ref<SquadTasksRankTool> Create(MapView* view);
    explicit SquadTasksRankTool(MapView* view) : ToolBase(view) {}

protected:
    void AddAllForms() override;

private:
    void Listen(bool listen) override;
    void DataRefreshed();
    void ShowRewards(UIFormSquadTasksRank& form, bool loading);
    void ViewSquad(Ref<SquadEventTournamentDataTable> squad);
};

class SquadEventRewardInfoTool : public ToolBase { // what the event's points bring, and each member's share
public:
    static Ref<SquadEventRewardInfoTool> Create(MapView* view);
    SquadEventRewardInfoTool(MapView* view, SquadHelper& squadHelper) : ToolBase(view), _squadHelper(squadHelper) {}

protected:
    void AddAllForms() override;

private:
    SquadHelper& _squadHelper;
};

class SquadEventFirstPlaceRewardInfoTool : public ToolBase { // what the first squad gets besides
public:
    using ToolBase::ToolBase;

protected:
    void Initialize() override;
    void UnsubscribeToEvents() override;
    void AddAllForms() override;

private:
    void ExplainReward(UISquadEventRewardItem& item);
};

} // namespace orvanta
