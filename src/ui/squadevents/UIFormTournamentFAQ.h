#pragma once

#include "features/infolines/ConfigsTablesDataHelper.h"
#include "ui/forms/UIForm.h"
#include "ui/scroll/UIScrollItem.h"

namespace orvanta {

class GridLayoutGroup;
class UIScrollList;
class ZOBtnStyle;
class ZO_Btn;
class ZoText;

class TableRowData : public RefCounted, public IScrollItemData { // a row, as the list holds it
public:
    explicit TableRowData(Ref<TableRow> row) : Row(std::move(row)) {}
    std::string Name() const override { return {}; }
    const Ref<TableRow> Row;
};

class TableCellHolder : public ViewModelHolder<TableCell> {
    BOOST_DESCRIBE_CLASS(TableCellHolder, (ViewModelHolderBase), (), (), ())
};

class UIConfigTableRowWidget : public UIScrollItem { // a row of a table, whose cells share its width
public:
    std::vector<Handle<TableCellHolder>> Cells;
    void Refresh(const Ref<IScrollItemData>& data) override;
    BOOST_DESCRIBE_CLASS(UIConfigTableRowWidget, (UIScrollItem), (Cells), (), ())
};

class UIFormTournamentFAQ : public UIForm { // three tabs: a text, and below it a table
public:
    UIAction<> CloseEvent;
    UIAction<int32_t> TabEvent;
    std::vector<Handle<ZO_Btn>> TabButtons;
    Handle<ZOBtnStyle> ChosenTabStyle, OtherTabStyle;
    Handle<ZoText> HeaderText, RulesText;
    Handle<UIScrollList> Table;

    void Show(int32_t tab, std::string_view text, const ConfigsTablesDataHelper::Rows& rows);
    void OnClose() { InvokeUIAction(CloseEvent); }
    void OnRulesClicked() { InvokeUIAction(TabEvent, 1); }
    void OnMedalsClicked() { InvokeUIAction(TabEvent, 2); }
    void OnRewardsListClicked() { InvokeUIAction(TabEvent, 3); }

    BOOST_DESCRIBE_CLASS(UIFormTournamentFAQ, (UIForm),
                         (TabButtons, ChosenTabStyle, OtherTabStyle, HeaderText, RulesText, Table, OnClose,
                          OnRulesClicked, OnMedalsClicked, OnRewardsListClicked),
                         (), ())
};

} // namespace orvanta
