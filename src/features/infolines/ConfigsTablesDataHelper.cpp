#include "features/infolines/ConfigsTablesDataHelper.h"

#include "config/ConfigLoader.h"
#include "localisation/TextHelper.h"
#include "ui/mvvm/ViewModelService.h"

namespace orvanta {

static const BindableViewModel<TableCell> bindableCell;
static const BindableViewModel<TableRow> bindableRow;

void TableCell::UpdateStaticData() {
    HeaderProperty.SetValue(Header);
    TextProperty.SetValue(TextValue);
    IconIsActiveProperty.SetValue(!IconId.empty());
    IconIdProperty.SetValue(IconId);
}

void ConfigsTablesDataHelper::Column::SetValue(const Dictionary* entry, TableCell& cell) const {
    if (SetValueCallback) return SetValueCallback(entry, cell);
    const Value* value = entry ? entry->Find(ConfigItemName) : nullptr;
    if (!value) return;
    if (const std::optional<int32_t> number = value->AsInt()) {
        cell.Value = *number;
        cell.TextValue = TextHelper::ToDigitNumber(*number, /*smallSpaceSeparator=*/true);
    } else if (const std::string* text = value->AsText()) {
        cell.TextValue = *text;
    }
}

static TableCell& AddCell(TableRow& row, int32_t rowIndex, int32_t width) {
    const auto cell = New<TableCell>();
    cell->RowIndex = rowIndex;
    cell->ColumnIndex = row.Items.Count();
    cell->Width = width;
    row.Items.Silently().push_back(cell);
    return *cell;
}

static void AddHeader(TableRow& row, const std::string& text, int32_t width) {
    TableCell& cell = AddCell(row, /*rowIndex=*/0, width);
    cell.Header = true;
    cell.TextValue = text;
}

static ConfigsTablesDataHelper::Rows Shown(ConfigsTablesDataHelper::Rows rows) {
    for (const Ref<TableRow>& row : rows)
        for (const Ref<TableCell>& cell : row->Items) cell->UpdateStaticData();
    return rows;
}

ConfigsTablesDataHelper::Rows
ConfigsTablesDataHelper::GetTransformedConfigTableRows(const Dictionary* table, const std::vector<Column>& columns) {
    Rows rows;
    if (!table || columns.empty()) return rows;
    for (const auto& [key, value] : *table) {
        const Dictionary* entry = value.AsDictionary();
        if (!entry) continue;
        if (rows.empty()) {
            rows.push_back(New<TableRow>());
            for (const Column& column : columns) AddHeader(*rows[0], column.ColumnHeader, column.ColumnWidth);
        }
        rows.push_back(New<TableRow>());
        for (const Column& column : columns)
            column.SetValue(entry, AddCell(*rows.back(), static_cast<int32_t>(rows.size()) - 1, column.ColumnWidth));
    }
    return Shown(std::move(rows));
}

ConfigsTablesDataHelper::Groups ConfigsTablesDataHelper::TransformConfigTable(const Dictionary* table,
                                                                              std::string_view rowKey,
                                                                              std::string_view columnKey) {
    Groups groups;
    for (const auto& [key, value] : table ? *table : Dictionary()) {
        if (const Dictionary* entry = value.AsDictionary())
            groups[ConfigLoader::GetValueFromConfig<int32_t>(entry, rowKey)].push_back(entry);
    }
    for (auto& [row, entries] : groups)
        std::ranges::stable_sort(entries, {}, [&](const Dictionary* entry) {
            return ConfigLoader::GetValueFromConfig<int32_t>(entry, columnKey);
        });
    return groups;
}

ConfigsTablesDataHelper::Rows ConfigsTablesDataHelper::GetConfigTableRows(const Groups& groups, const Column& cells,
                                                                          const Column& rowNames) {
    Rows rows;
    for (const auto& [number, entries] : groups) {
        if (rows.empty()) {
            rows.push_back(New<TableRow>());
            AddHeader(*rows[0], rowNames.ColumnHeader, rowNames.ColumnWidth);
            for (const Dictionary* entry : entries) {
                TableCell& cell = AddCell(*rows[0], 0, cells.ColumnWidth);
                cell.Header = true;
                cells.SetValue(entry, cell);
            }
        }
        rows.push_back(New<TableRow>());
        const int32_t index = static_cast<int32_t>(rows.size()) - 1;
        TableCell& name = AddCell(*rows.back(), index, rowNames.ColumnWidth);
        name.TextValue = TextHelper::ToDigitNumber(number);
        name.Value = number;
        rowNames.SetValue(nullptr, name);
        for (const Dictionary* entry : entries) cells.SetValue(entry, AddCell(*rows.back(), index, cells.ColumnWidth));
    }
    return Shown(std::move(rows));
}

} // namespace orvanta
