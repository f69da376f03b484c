/*
 * Turns config records into table cells and copies those cells into bound view properties. Rows
 * are built in one of two ways: one row per record with a fixed set of columns, or records grouped
 * into rows by one integer property and ordered across by another. Both put a header row first,
 * create cells through AddCell, and finish in WithLastCells. The UpdateStaticData methods then
 * publish the plain fields, so a field changed later isn't shown until they run again, except for
 * selection, where SetSelected updates both.
 */
#include "features/infolines/ConfigsTablesDataHelper.h"

#include "config/ConfigLoader.h"
#include "localisation/TextHelper.h"
#include "ui/mvvm/ViewModelService.h"

namespace orvanta {

using Helper = ConfigsTablesDataHelper;

static const BindableViewModel<Helper::RowItem> bindableCell;
static const BindableViewModel<Helper::Row> bindableRow;
static const BindableViewModel<Helper::ConfigTableViewModel> bindableTable;

// ---- What is shown

void ConfigsTablesDataHelper::RowItem::UpdateStaticData() {
    const auto size = New<LayoutSizeParams>();
    // Minimum and preferred width get the same number, and AddCell takes it from the column, so
    // cells of one column ask for the same width in each row.
    size->MinWidth = size->PreferredWidth = RowItemWidth;
    LayoutParamsProperty.SetValue(size);
    HeaderProperty.SetValue(Header);
    SelectedProperty.SetValue(Selected);
    TextValueEnableWordWrapProperty.SetValue(TextValueEnableWordWrap);
    TextProperty.SetValue(TextValue);
    PaddingsProperty.SetValue(Paddings);
    // The condition reads as (Header || !ShowIcon()), so text is aligned left just in body cells
    // with an icon and is centered otherwise.
    TextAlignmentProperty.SetValue(Header || !ShowIcon() ? TextAnchor::MiddleCenter : TextAnchor::MiddleLeft);
    IconIsActiveProperty.SetValue(ShowIcon());
    // Without an icon the id property keeps its previous value, and the flag above is what hides
    // the icon.
    if (ShowIcon()) IconIdProperty.SetValue(IconId);
    ShowRightSeparatorProperty.SetValue(!LastRowItem);
}

// Sets the field along with the property. With the property alone, the next UpdateStaticData would
// bring back the old selection.
void ConfigsTablesDataHelper::RowItem::SetSelected(bool selected) {
    Selected = selected;
    SelectedProperty.SetValue(selected);
}

void ConfigsTablesDataHelper::Row::UpdateStaticData() {
    // The bound list is replaced only when its cells differ from Items. The cells aren't updated
    // from here; each has its own UpdateStaticData.
    if (!std::ranges::equal(ItemsProperty, Items)) ItemsProperty.SetRange(Items);
    SelectedProperty.SetValue(Selected);
}

void ConfigsTablesDataHelper::Row::SetSelected(bool selected) {
    Selected = selected;
    SelectedProperty.SetValue(selected);
}

// Works cell by cell and doesn't call SetSelected on the rows, whose selection is kept separately.
void ConfigsTablesDataHelper::InfoContent::DeselectAllItems() {
    for (const Ref<Row>& row : Rows)
        for (const Ref<RowItem>& cell : row->Items) cell->Deselect();
}

void ConfigsTablesDataHelper::ConfigTableViewModel::UpdateStaticData() {
    // Without a model the properties stay as they were; they aren't cleared.
    if (!Model) return;
    HeaderText.SetValue(Model->HeaderText);
    HeaderAlignment.SetValue(Model->HeaderAlignment);
    HeaderTextIsActive.SetValue(!Model->HeaderText.empty());
    Rows.SetRange(Model->Rows);
    RowsLayoutIsActive.SetValue(!Model->Rows.empty());
}

// ---- From records to cells

void ConfigsTablesDataHelper::Column::SetValue(const Dictionary* entry, RowItem& cell) const {
    // A null record or a missing property leaves the cell untouched. The grouped table relies on
    // this to keep the row key it has already written.
    const Value* value = entry ? entry->Find(ConfigItemName) : nullptr;
    if (!value) return;
    // Integers are tried first and fill both the number and its formatted text. Text leaves Value
    // alone, and a value of another type changes nothing.
    if (const std::optional<int32_t> number = value->AsInt()) {
        cell.Value = *number;
        cell.TextValue = TextHelper::ToDigitNumber(*number, /*smallSpaceSeparator=*/true);
    } else if (const std::string* text = value->AsText()) {
        cell.TextValue = *text;
    }
}

// A callback replaces the default filling altogether, so it has to call SetValue itself if it
// wants that too. The record it gets can be null, as it is for the name cells of a grouped table.
static void Fill(const Helper::Column& column, const Dictionary* entry, Helper::RowItem& cell) {
    if (column.SetValueCallback)
        column.SetValueCallback(column, entry, cell);
    else
        column.SetValue(entry, cell);
}

// Needs at least one row, since it adds to the last one. Indexes are taken before the cell goes in
// and count the header: the first cell of the first record has row 1 and column 0. The returned
// reference stays valid as more cells are added, because the row holds a reference to the cell and
// not the cell itself.
static Helper::RowItem& AddCell(const Helper::Rows& rows, const Helper::Column& column) {
    Helper::Row& row = *rows.back();
    const auto cell = New<Helper::RowItem>();
    cell->RowIndex = static_cast<int32_t>(rows.size()) - 1;
    cell->ColumnIndex = static_cast<int32_t>(row.Items.size());
    cell->RowItemWidth = column.ColumnWidth.value_or(Helper::DefaultColumnWidth);
    row.Items.push_back(cell);
    return *cell;
}

static void AddHeaderCell(const Helper::Rows& rows, const Helper::Column& column) {
    Helper::RowItem& cell = AddCell(rows, column);
    cell.Header = true;
    cell.TextValue = column.ColumnHeader;
    cell.TextValueEnableWordWrap = column.ColumnHeaderEnableWordWrap;
    cell.Paddings = column.ColumnHeaderItemPaddings;
}

static void AddCells(const Helper::Rows& rows, const std::vector<const Dictionary*>& entries,
                     const Helper::Column& column) {
    // Just one row so far means it is the header being filled, so this has to run before the next
    // row is pushed.
    const bool isHeader = rows.size() == 1;
    for (const Dictionary* entry : entries) {
        Helper::RowItem& cell = AddCell(rows, column);
        // Set before Fill so that a callback can tell a header cell from a body cell. In the
        // header the same column and records are used, but no icon is given.
        cell.Header = isHeader;
        if (!isHeader) cell.IconId = column.IconId;
        Fill(column, entry, cell);
    }
}

// Runs after the rows are complete, as a cell added later would take the last place without the
// mark. Rows without cells are skipped because they have no last one.
static Helper::Rows WithLastCells(Helper::Rows rows) {
    for (const Ref<Helper::Row>& row : rows)
        if (!row->Items.empty()) row->Items.back()->LastRowItem = true;
    return rows;
}

ConfigsTablesDataHelper::Rows ConfigsTablesDataHelper::GetTransformedConfigTableRows(const Dictionary* table,
                                                                                     const ColumnsData& columnsData) {
    Rows rows;
    if (!table || columnsData.Columns.empty()) return rows;
    for (const auto& [key, value] : *table) {
        const Dictionary* entry = value.AsDictionary();
        // Entries that aren't records are skipped before the header is made, so a table without
        // records gives no rows at all, not a lone header.
        if (!entry) continue;
        if (rows.empty()) {
            rows.push_back(New<Row>());
            for (const Column& column : columnsData.Columns) AddHeaderCell(rows, column);
        }
        rows.push_back(New<Row>());
        for (const Column& column : columnsData.Columns) {
            RowItem& cell = AddCell(rows, column);
            // The icon is set before Fill, which lets a callback change it for a single cell.
            cell.IconId = column.IconId;
            Fill(column, entry, cell);
        }
    }
    return WithLastCells(std::move(rows));
}

ConfigsTablesDataHelper::Rows ConfigsTablesDataHelper::GetTransformedConfigTableRows(
    const Dictionary* table, std::string_view namePropIntToRows, std::string_view namePropIntToColumns,
    const Column& columnsSettings, const Column* fakeColumnByColumnConfigsRowsKey) {
    return GetConfigTableRows(TransformConfigTable(table, namePropIntToRows, namePropIntToColumns), columnsSettings,
                              fakeColumnByColumnConfigsRowsKey);
}

ConfigsTablesDataHelper::Groups ConfigsTablesDataHelper::TransformConfigTable(const Dictionary* table,
                                                                              std::string_view namePropIntToRows,
                                                                              std::string_view namePropIntToColumns) {
    Groups groups;
    for (const auto& [key, value] : table ? *table : Dictionary()) {
        if (const Dictionary* entry = value.AsDictionary())
            groups[ConfigLoader::GetValueFromConfig<int32_t>(entry, namePropIntToRows)].push_back(entry);
    }
    // With no column property named, the records of a row keep the order in which the table gave
    // them.
    if (namePropIntToColumns.empty()) return groups;
    // Orders each row from the lowest column value up: 3, 1, 2 becomes 1, 2, 3. The sort is
    // stable, so records with equal values stay in table order.
    for (auto& [row, entries] : groups)
        std::ranges::stable_sort(entries, {}, [&](const Dictionary* entry) {
            return ConfigLoader::GetValueFromConfig<int32_t>(entry, namePropIntToColumns);
        });
    return groups;
}

ConfigsTablesDataHelper::Rows
ConfigsTablesDataHelper::GetConfigTableRows(const Groups& groups, const Column& columnsSettings,
                                            const Column* fakeColumnByColumnConfigsRowsKey) {
    // Null means the table has no leading column of row names, and both the header and the body
    // then leave it out.
    const Column* names = fakeColumnByColumnConfigsRowsKey;
    Rows rows;
    for (const auto& [key, entries] : groups) {
        // The header is made from the records of the first group: three records there give three
        // header cells, plus the name cell if there is one. Later rows are matched to it by
        // position and not by column value, so groups should hold the same columns.
        if (rows.empty()) {
            rows.push_back(New<Row>());
            if (names) AddHeaderCell(rows, *names);
            AddCells(rows, entries, columnsSettings);
        }
        rows.push_back(New<Row>());
        if (names) {
            RowItem& name = AddCell(rows, *names);
            name.TextValue = TextHelper::ToDigitNumber(key);
            name.Value = key;
            // Runs after the key is written and passes no record: a column without a callback
            // keeps the key as its text, while a callback can turn it into something else using
            // Value.
            Fill(*names, nullptr, name);
        }
        AddCells(rows, entries, columnsSettings);
    }
    return WithLastCells(std::move(rows));
}

} // namespace orvanta
