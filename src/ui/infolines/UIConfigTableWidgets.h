/*
 * Connects scroll items to the view models of a config table at three levels: the table, its rows
 * and their cells. A table widget just hands its data to its holder, while rows and cells share
 * one template that first lets the data fill its own properties.
 */
#pragma once

#include "core/log/zoLog.h"
#include "features/infolines/ConfigsTablesDataHelper.h"
#include "ui/mvvm/ViewModelHolder.h"
#include "ui/scroll/UIScrollItem.h"

namespace orvanta {

class UIConfigTableByRowsWidgetViewModelHolder : public ViewModelHolder<ConfigsTablesDataHelper::ConfigTableViewModel> {
    BOOST_DESCRIBE_CLASS(UIConfigTableByRowsWidgetViewModelHolder, (ViewModelHolderBase), (), (), ())
};

class UIConfigTableRowWidgetViewModelHolder : public ViewModelHolder<ConfigsTablesDataHelper::Row> {
    BOOST_DESCRIBE_CLASS(UIConfigTableRowWidgetViewModelHolder, (ViewModelHolderBase), (), (), ())
};

class UIConfigTableRowItemWidgetViewModelHolder : public ViewModelHolder<ConfigsTablesDataHelper::RowItem> {
    BOOST_DESCRIBE_CLASS(UIConfigTableRowItemWidgetViewModelHolder, (ViewModelHolderBase), (), (), ())
};

class UIConfigTableByRowsWidget : public UIScrollItem { // a whole table
public:
    void Refresh(const Ref<IScrollItemData>& data) override;
    BOOST_DESCRIBE_CLASS(UIConfigTableByRowsWidget, (UIScrollItem), (), (), ())
};

template <class T> class UIConfigTablePart : public UIScrollItem { // a row or a cell, which fills its own properties
public:
    void Refresh(const Ref<IScrollItemData>& data) override {
        UIScrollItem::Refresh(data);
        const Ref<T> part = As<T>(data);
        if (!part) return;
        // This runs at each refresh, even for a part that is already bound, so its properties are
        // brought up to date without binding again.
        part->UpdateStaticData();
        // The holder is looked up once and kept; while none is found, each refresh tries again.
        if (!_holder) _holder = GetComponent<ViewModelHolderBase>();
        if (!_holder) return zoLog::Error(this, "Refresh -> Model holder not initialized");
        // A part that is already bound is not set again, which spares the holder a needless
        // change.
        if (As<T>(_holder->ViewModel()) != part) _holder->SetViewModel(part);
    }

private:
    Handle<ViewModelHolderBase> _holder;
};

class UIConfigTableRowWidget : public UIConfigTablePart<ConfigsTablesDataHelper::Row> {
    // The described base is UIScrollItem, so reflection passes over the template in between.
    BOOST_DESCRIBE_CLASS(UIConfigTableRowWidget, (UIScrollItem), (), (), ())
};

class UIConfigTableRowItemWidget : public UIConfigTablePart<ConfigsTablesDataHelper::RowItem> {
    BOOST_DESCRIBE_CLASS(UIConfigTableRowItemWidget, (UIScrollItem), (), (), ())
};

} // namespace orvanta
