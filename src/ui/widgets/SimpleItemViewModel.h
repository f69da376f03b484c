/*
 * Describes an item as an icon with optional labels, and joins it to a scroll list. The widget
 * receives an IScrollItemData, takes it as the view model and has that refill its properties from
 * the model. A change in the model therefore needs UpdateStaticData to reach them.
 */
#pragma once

#include "model/world/Label.h"
#include "ui/mvvm/Property.h"
#include "ui/mvvm/ViewModel.h"
#include "ui/mvvm/ViewModelHolder.h"
#include "ui/scroll/UIViewModelScrollItem.h"

namespace orvanta {

struct SimpleItemModel { // an icon, perhaps with a name and a count
    // An absent label turns its IsActive property off; one that is present but has an empty text
    // leaves it on.
    std::optional<Label> ItemName, Count;
    std::string IconId;
    std::optional<int32_t> IconScalePercents;
    std::string Name() const { return ItemName ? ItemName->Text() : ""; }
    BOOST_DESCRIBE_CLASS(SimpleItemModel, (), (ItemName, Count, IconId, IconScalePercents), (), ())
};

class SimpleItemViewModel : public ViewModel<SimpleItemModel>, public IScrollItemData {
public:
    Property<std::string> ItemName, Count, IconId;
    Property<bool> ItemNameIsActive, CountIsActive;
    Property<Vector2> IconScale;
    void UpdateStaticData() override;
    std::string Name() const override { return {}; }

private:
    BOOST_DESCRIBE_CLASS(SimpleItemViewModel, (), (ItemName, Count, IconId, ItemNameIsActive, CountIsActive, IconScale),
                         (), ())
};

class UISimpleItemModelMvvmWidgetHolder : public ViewModelHolder<SimpleItemViewModel> {
    BOOST_DESCRIBE_CLASS(UISimpleItemModelMvvmWidgetHolder, (ViewModelHolderBase), (), (), ())
};

class UISimpleItemModelMvvmWidget : public UIViewModelScrollItem<SimpleItemViewModel> {
public:
    // It casts what the base class holds on each call, and gives null when that is not a
    // SimpleItemViewModel.
    Ref<SimpleItemViewModel> Data() const { return As<SimpleItemViewModel>(ScrollItemData); }
    void Refresh(const Ref<IScrollItemData>& data) override;

private:
    BOOST_DESCRIBE_CLASS(UISimpleItemModelMvvmWidget, (UIScrollItem), (), (), ())
};

} // namespace orvanta
