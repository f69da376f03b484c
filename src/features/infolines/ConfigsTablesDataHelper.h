#pragma once

#include "engine/base/Ref.h"
#include "engine/base/Value.h"
#include "ui/mvvm/ViewModel.h"
#include "ui/mvvm/ViewModelHolder.h"
#include "ui/mvvm/ViewModelList.h"

namespace orvanta {

class TableCell : public RefCounted, public IViewModel {
public:
    static constexpr bool IsData = false;
    bool Header = false;
    std::string TextValue, IconId;
    int32_t Value = 0;
    Ref<RefCounted> ObjData; // what the cell stands for; the callers know its class
    int32_t RowIndex = 0, ColumnIndex = 0, Width = 200;

    Property<bool> SelectedProperty, HeaderProperty, IconIsActiveProperty;
    Property<std::string> TextProperty, IconIdProperty;
    void UpdateStaticData() override;

private:
    BOOST_DESCRIBE_CLASS(TableCell, (),
                         (SelectedProperty, HeaderProperty, IconIsActiveProperty, TextProperty, IconIdProperty), (), ())
};

class TableRow : public RefCounted, public IViewModel {
public:
    static constexpr bool IsData = false;
    ViewModelList<TableCell> Items;
    Property<bool> SelectedProperty;
    void UpdateStaticData() override {}

private:
    BOOST_DESCRIBE_CLASS(TableRow, (), (Items, SelectedProperty), (), ())
};

// It makes rows and cells of tables of the configuration, which are dictionaries of records.
class ConfigsTablesDataHelper {
public:
    struct Column {
        std::string ColumnHeader, ConfigItemName;
        int32_t ColumnWidth = 200;
        std::function<void(const Dictionary* entry, TableCell& cell)> SetValueCallback; // in place of the default
        void SetValue(const Dictionary* entry, TableCell& cell) const;
    };
    using Rows = std::vector<Ref<TableRow>>;
    using Groups = std::map<int32_t, std::vector<const Dictionary*>>;

    // One row for each record, and one column for each of these
    static Rows GetTransformedConfigTableRows(const Dictionary* table, const std::vector<Column>& columns);
    // One row for each value of the one key, in which the records stand by the other. The first column names the row.
    static Rows GetConfigTableRows(const Groups& groups, const Column& cells, const Column& rowNames);
    static Groups TransformConfigTable(const Dictionary* table, std::string_view rowKey, std::string_view columnKey);
};

} // namespace orvanta
