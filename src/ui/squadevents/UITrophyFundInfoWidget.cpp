/*
 * Lights up the selected row in each of two info tables, using one timed job per table. Refresh
 * hands the data to the tables, stops the jobs of the previous call and starts new ones; each job
 * waits, flashes the rows above the selected one and leaves the last row in its final look. If the
 * widget is disabled midway, the running jobs are cut short and the final look is applied at once.
 * The two derived widgets supply the first table and decide whether a table without a selection is
 * animated at all.
 */
#include "ui/squadevents/UITrophyFundInfoWidget.h"

#include "core/tasks/Job.h"
#include "engine/base/tasks/Routine.h"
#include "engine/scene/Fields.h"
#include "ui/infolines/UIInfoTableWidget.h"

namespace orvanta {

static const Registered<UITwoInfoTablesWidget> registeredBase;
static const Registered<UITrophyFundInfoWidget> registeredFund;
static const Registered<UISquadEventTrophyFundInfoWidget> registeredEvent;

// The destructors are defined here, where Job is a complete type; the header only forward-declares
// it.
UITwoInfoTablesWidget::~UITwoInfoTablesWidget() = default;
UITrophyFundInfoWidget::~UITrophyFundInfoWidget() = default;
UISquadEventTrophyFundInfoWidget::~UISquadEventTrophyFundInfoWidget() = default;

namespace {

using CellsOfRow = std::vector<Handle<UIInfoCellWidget>>;

// The first column sets the row count, and no columns means no rows.
int32_t RowsOf(const std::vector<UIInfoColumnWidget*>& columns) {
    return columns.empty() ? 0 : int32_t(columns.front()->Cells.size());
}

std::vector<CellsOfRow> RowsToLight(const std::vector<UIInfoColumnWidget*>& columns) { // down to the selected one
    std::vector<CellsOfRow> rows;
    // Row 0 is never lit. With five rows and row 3 selected the result is rows 1, 2 and 3; with no
    // selection it is rows 1 to 4. A column that is too short adds no cell to the row.
    for (int32_t i = 1; i < RowsOf(columns); ++i) {
        CellsOfRow& row = rows.emplace_back();
        for (const UIInfoColumnWidget* column : columns)
            if (i < int32_t(column->Cells.size())) row.push_back(column->Cells[i]);
        // The last cell gathered for the row decides whether the walk stops here.
        if (!row.empty() && row.back() && row.back()->Selected()) break;
    }
    return rows;
}

void ForEachCell(const CellsOfRow& row, void (UIInfoCellWidget::*action)()) {
    for (const Handle<UIInfoCellWidget>& cell : row)
        if (cell) (cell.Get()->*action)();
}

} // namespace

void UITwoInfoTablesWidget::Refresh(const InfoTableData* first, const InfoTableData* trophyPartByCcData) {
    const Handle<UIInfoTableWidget> firstTable = FirstTable();
    if (firstTable) firstTable->RefreshBase(first);
    if (TrophyPartByCcTable) TrophyPartByCcTable->RefreshBase(trophyPartByCcData);
    // The old jobs must end before their references are overwritten, or two animations would run
    // over the same cells.
    JobHelper::kill_job(_firstTableSelectionJob);
    JobHelper::kill_job(_trophyPartByCcDataSelectionJob);
    _firstTableSelectionJob = Job::make(SelectColumn(firstTable));
    _trophyPartByCcDataSelectionJob = Job::make(SelectColumn(TrophyPartByCcTable));
}

Routine UITwoInfoTablesWidget::SelectColumn(Handle<UIInfoTableWidget> table) {
    // Fund tables animate even with nothing selected, event tables do not.
    const bool runsWithoutSelection = RunsWithoutSelection();
    co_yield Step::Seconds(START_SELECTION_DEPLAY, TimeKind::Real);
    if (!table) co_return;
    // Columns are fetched after the wait, so the job works on those present when the lighting
    // starts.
    const std::vector<UIInfoColumnWidget*> columns = table->Columns();
    if (!runsWithoutSelection && !UISquadEventTrophyFundInfoWidget::AreThereSelected(columns, RowsOf(columns)))
        co_return;
    const std::vector<CellsOfRow> rows = RowsToLight(columns);
    // All rows but the last flash. With rows 1, 2 and 3 the flashes come at 0.5 and 0.58 seconds,
    // and row 3 settles at 0.66.
    for (size_t i = 0; i + 1 < rows.size(); ++i) {
        ForEachCell(rows[i], &UIInfoCellWidget::PlaySelected);
        co_yield Step::Seconds(SELECTION_INTERVAL, TimeKind::Real);
    }
    if (!rows.empty()) ForEachCell(rows.back(), &UIInfoCellWidget::VisualSelect);
}

void UITwoInfoTablesWidget::SelectInstantly(const UIInfoTableWidget& table) { // it may be hidden already
    for (const UIInfoColumnWidget* column :
         table.GetSceneObject().GetComponentsBelow<UIInfoColumnWidget>(Search::WithInactive))
        for (const Handle<UIInfoCellWidget>& cell : column->Cells)
            if (cell) cell->VisualSelect(); // or deselect, as its mark says
}

void UITwoInfoTablesWidget::Finish(const Ref<Job>& job, const Handle<UIInfoTableWidget>& table) {
    // A job that has run to its end has already left the final look, so there is nothing to do.
    if (!JobHelper::is_running(job)) return;
    job->kill();
    if (table) SelectInstantly(*table);
}

void UITwoInfoTablesWidget::OnDisable() {
    Finish(_firstTableSelectionJob, FirstTable());
    Finish(_trophyPartByCcDataSelectionJob, TrophyPartByCcTable);
}

void UITwoInfoTablesWidget::OnRemoved() {
    // Here the jobs are only stopped; no final look is applied, unlike in OnDisable.
    JobHelper::kill_job(_firstTableSelectionJob);
    JobHelper::kill_job(_trophyPartByCcDataSelectionJob);
}

bool UISquadEventTrophyFundInfoWidget::AreThereSelected(const std::vector<UIInfoColumnWidget*>& columns,
                                                        int32_t rowsCount) {
    return std::ranges::any_of(columns, [&](const UIInfoColumnWidget* column) {
        // Starts at 1 to match RowsToLight, and the smaller of the two counts keeps the index
        // inside shorter columns.
        for (int32_t row = 1; row < std::min(rowsCount, int32_t(column->Cells.size())); ++row)
            if (column->Cells[row] && column->Cells[row]->Selected()) return true;
        return false;
    });
}

} // namespace orvanta
