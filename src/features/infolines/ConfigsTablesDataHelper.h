/*
 * Turns dictionaries of configuration records into a grid of rows and cells that scroll lists can
 * show. The static builders take a table and column descriptions and return rows; an InfoContent
 * carries such rows with a heading to ConfigTableViewModel. Cells and rows keep plain fields for
 * the code that fills them, next to Property members for the views. A table can be laid out
 * directly, with a row per record, or regrouped first by two integer keys and then turned into
 * rows.
 */
#pragma once

#include "core/collections/IScrollItemData.h"
#include "engine/ui/layout/Layout.h"
#include "ui/mvvm/ElementViews.h"
#include "ui/mvvm/ViewModelList.h"

namespace orvanta {

// Makes rows and cells of tables of the configuration, which are dictionaries of records, and holds what is shown of
// them. Widgets call UpdateStaticData of the rows and cells that they show.
class ConfigsTablesDataHelper {
public:
    // Stands in for a column without a ColumnWidth: of two columns where only the first asks for
    // 90, the cells get 90 and 200.
    static constexpr int32_t DefaultColumnWidth = 200;

    class RowItem : public RefCounted, public IViewModel, public IScrollItemData { // a cell
    public:
        static constexpr bool IsData = false;
        bool Header = false, TextValueEnableWordWrap = false, LastRowItem = false, Selected = false;
        TextAnchor TextAlignment = TextAnchor::MiddleCenter;
        std::string IconId, TextValue;
        int32_t Value = 0;
        orvanta::Value ObjData; // what the cell stands for; the callers know its type
        std::optional<int32_t> RowItemWidth;
        int32_t RowIndex = 0, ColumnIndex = 0;
        Padding Paddings;

        Property<Ref<LayoutSizeParams>> LayoutParamsProperty;
        Property<bool> HeaderProperty, SelectedProperty, TextValueEnableWordWrapProperty, IconIsActiveProperty,
            ShowRightSeparatorProperty;
        Property<std::string> TextProperty, IconIdProperty;
        Property<std::optional<Padding>> PaddingsProperty;
        Property<TextAnchor> TextAlignmentProperty;

        // Depends on IconId alone. A heading cell is left without one even when its column names
        // an icon, so the icon shows only beside values.
        bool ShowIcon() const { return !IconId.empty(); }
        std::string Name() const override { return {}; }
        void UpdateStaticData() override;
        void Select() { SetSelected(true); }
        void Deselect() { SetSelected(false); }

    private:
        void SetSelected(bool selected);
        // Boost.Describe sees just the members listed here, so a new Property has to be added to
        // the list before code that walks the described members can find it.
        BOOST_DESCRIBE_CLASS(RowItem, (),
                             (LayoutParamsProperty, HeaderProperty, SelectedProperty, TextValueEnableWordWrapProperty,
                              IconIsActiveProperty, ShowRightSeparatorProperty, TextProperty, IconIdProperty,
                              PaddingsProperty, TextAlignmentProperty),
                             (), ())
    };

    class Row : public RefCounted, public IViewModel, public IScrollItemData {
    public:
        static constexpr bool IsData = false;
        std::vector<Ref<RowItem>> Items;
        bool Selected = false;
        ScrollItemDataViewList<RowItem> ItemsProperty;
        Property<bool> SelectedProperty;

        std::string Name() const override { return {}; }
        void UpdateStaticData() override;
        void Select() { SetSelected(true); }
        void Deselect() { SetSelected(false); }

    private:
        void SetSelected(bool selected);
        BOOST_DESCRIBE_CLASS(Row, (), (ItemsProperty, SelectedProperty), (), ())
    };
    using Rows = std::vector<Ref<Row>>;

    class InfoContent : public RefCounted {
    public:
        std::string HeaderText;
        TextAnchor HeaderAlignment = TextAnchor::MiddleLeft;
        // The type is qualified because the member takes the same name as the alias, and an
        // unqualified use would change its meaning inside the class.
        ConfigsTablesDataHelper::Rows Rows;
        void DeselectAllItems();
    };

    class ConfigTableViewModel : public ViewModel<Ref<InfoContent>>, public IScrollItemData {
    public:
        Property<std::string> HeaderText;
        Property<TextAnchor> HeaderAlignment;
        Property<bool> HeaderTextIsActive, RowsLayoutIsActive;
        ScrollItemDataViewList<Row> Rows;

        std::string Name() const override { return {}; }
        void UpdateStaticData() override;

    private:
        BOOST_DESCRIBE_CLASS(ConfigTableViewModel, (),
                             (HeaderText, HeaderAlignment, HeaderTextIsActive, RowsLayoutIsActive, Rows), (), ())
    };

    struct ColumnsData {
        struct Column {
            std::string ColumnHeader;
            Padding ColumnHeaderItemPaddings{2, 2, 2, 2};
            bool ColumnHeaderEnableWordWrap = false;
            std::string ConfigItemName; // whose value the cells show
            std::string IconId;
            std::optional<int32_t> ColumnWidth;
            // The callback receives the cell to fill, and that can be a heading cell too: in a
            // regrouped table it has to look at Header to tell which text is wanted.
            std::function<void(const Column&, const Dictionary* entry, RowItem&)> SetValueCallback; // instead of:
            void SetValue(const Dictionary* entry, RowItem& cell) const;
        };
        // The order here is the order of the cells in each row, and the last column's cells are
        // marked LastRowItem.
        std::vector<Column> Columns;
    };
    using Column = ColumnsData::Column;
    using Groups = std::map<int32_t, std::vector<const Dictionary*>>;

    // One row for each record
    static Rows GetTransformedConfigTableRows(const Dictionary* table, const ColumnsData& columnsData);
    // One row for each value of the one key, in which the records stand by the other
    static Rows GetTransformedConfigTableRows(const Dictionary* table, std::string_view namePropIntToRows,
                                              std::string_view namePropIntToColumns, const Column& columnsSettings,
                                              const Column* fakeColumnByColumnConfigsRowsKey);
    // The outer map sorts the rows by the first key, and each vector is ordered by the second.
    // Records with Player 2, Squad 2 and Player 2, Squad 1 end up under 2, with Squad 1 first. The
    // groups hold bare pointers into the table, so the table must outlive them.
    static Groups TransformConfigTable(const Dictionary* table, std::string_view namePropIntToRows,
                                       std::string_view namePropIntToColumns);
    // The fake column, if there is one, stands first and names the rows.
    static Rows GetConfigTableRows(const Groups& groups, const Column& columnsSettings,
                                   const Column* fakeColumnByColumnConfigsRowsKey);
};

} // namespace orvanta
