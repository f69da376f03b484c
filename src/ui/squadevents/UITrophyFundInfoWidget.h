#pragma once

#include "ui/forms/UIBase.h"

namespace orvanta {

class InfoTableData;
class Job;
class Routine;
class UIInfoColumnWidget;
class UIInfoTableWidget;

// Two info tables whose selected rows light up: those above flash one after the other, the selected one stays.
class UITwoInfoTablesWidget : public UIBase {
public:
    static constexpr float START_SELECTION_DEPLAY = 0.5f, SELECTION_INTERVAL = 0.08f; // seconds

    ~UITwoInfoTablesWidget() override;
    void OnDisable() override; // finishes at once
    void OnRemoved() override;
    Handle<UIInfoTableWidget> TrophyPartByCcTable;

    void Refresh(const InfoTableData* first, const InfoTableData* trophyPartByCcData); // none leaves its table alone
    static void SelectInstantly(const UIInfoTableWidget& table);

protected:
    virtual const Handle<UIInfoTableWidget>& FirstTable() const = 0;
    virtual bool RunsWithoutSelection() const = 0;

private:
    Routine SelectColumn(Handle<UIInfoTableWidget> table);
    void Finish(const Ref<Job>& job, const Handle<UIInfoTableWidget>& table);
    Ref<Job> _firstTableSelectionJob, _trophyPartByCcDataSelectionJob;
    BOOST_DESCRIBE_CLASS(UITwoInfoTablesWidget, (UIBase), (TrophyPartByCcTable), (), ())
};

class UITrophyFundInfoWidget : public UITwoInfoTablesWidget { // levels and rewards of the squad's trophy fund
public:
    ~UITrophyFundInfoWidget() override;
    Handle<UIInfoTableWidget> LevelsAndRewardTable;

protected:
    const Handle<UIInfoTableWidget>& FirstTable() const override { return LevelsAndRewardTable; }
    bool RunsWithoutSelection() const override { return true; }
    BOOST_DESCRIBE_CLASS(UITrophyFundInfoWidget, (UITwoInfoTablesWidget), (LevelsAndRewardTable), (), ())
};

class UISquadEventTrophyFundInfoWidget : public UITwoInfoTablesWidget { // points and rewards of a squad event
public:
    ~UISquadEventTrophyFundInfoWidget() override;
    Handle<UIInfoTableWidget> PointsAndRewardTable;
    static bool AreThereSelected(const std::vector<UIInfoColumnWidget*>& columns, int32_t rowsCount);

protected:
    const Handle<UIInfoTableWidget>& FirstTable() const override { return PointsAndRewardTable; }
    bool RunsWithoutSelection() const override { return false; }
    BOOST_DESCRIBE_CLASS(UISquadEventTrophyFundInfoWidget, (UITwoInfoTablesWidget), (PointsAndRewardTable), (), ())
};

} // namespace orvanta
