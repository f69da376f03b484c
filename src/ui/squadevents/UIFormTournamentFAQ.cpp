#include "ui/squadevents/UIFormTournamentFAQ.h"

#include "engine/scene/Fields.h"
#include "ui/controls/ZOBtnStyle.h"
#include "ui/controls/ZO_Btn.h"
#include "ui/forms/Shown.h"
#include "ui/scroll/UIScrollList.h"
#include "ui/text/ZoText.h"

namespace orvanta {

static const Registered<TableCellHolder> cellHolder;
static const Registered<UIConfigTableRowWidget> rowWidget;
static const Registered<UIFormTournamentFAQ> form;

void UIConfigTableRowWidget::Refresh(const Ref<IScrollItemData>& data) {
    UIScrollItem::Refresh(data);
    const Ref<TableRowData> row = As<TableRowData>(data);
    if (!row) return;
    for (size_t column = 0; column < Cells.size(); ++column) {
        const bool isUsed = static_cast<int32_t>(column) < row->Row->Items.Count();
        SetShown(Cells[column], isUsed);
        if (isUsed) Cells[column]->SetViewModel(row->Row->Items[static_cast<int32_t>(column)]);
    }
}

void UIFormTournamentFAQ::Show(int32_t tab, std::string_view text, const ConfigsTablesDataHelper::Rows& rows) {
    for (int32_t index = 0; index < std::ssize(TabButtons); ++index)
        TabButtons[index]->SetStyle(index + 1 == tab ? ChosenTabStyle : OtherTabStyle);
    ShowText(HeaderText, text, !rows.empty());
    ShowText(RulesText, text, rows.empty());
    SetShown(Table, !rows.empty());
    ScrollItems items;
    for (const Ref<TableRow>& row : rows) items.push_back(New<TableRowData>(row));
    rows.empty() ? Table->Clear() : Table->Refresh(std::move(items));
}

} // namespace orvanta
