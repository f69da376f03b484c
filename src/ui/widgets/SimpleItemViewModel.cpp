/*
 * Copies an item's model into bindable properties, and does so again whenever a scroll widget is
 * refreshed with it.
 */
#include "ui/widgets/SimpleItemViewModel.h"

#include "core/collections/IScrollItemData.h"
#include "core/log/zoLog.h"
#include "engine/scene/Fields.h"
#include "ui/mvvm/ViewModelService.h"

namespace orvanta {

static const BindableViewModel<SimpleItemViewModel> members;
static const Registered<UISimpleItemModelMvvmWidgetHolder> holder;
static const Registered<UISimpleItemModelMvvmWidget> widget;

void SimpleItemViewModel::UpdateStaticData() {
    // With no label the old text stays in its property, and only the flag goes off.
    ItemNameIsActive.SetValue(Model.ItemName.has_value());
    if (Model.ItemName) ItemName.SetValue(Model.ItemName->Text());
    CountIsActive.SetValue(Model.Count.has_value());
    if (Model.Count) Count.SetValue(Model.Count->Text());
    IconId.SetValue(Model.IconId);
    // A missing percentage counts as 100 and gives a scale of 1; 150 gives 1.5 on both axes.
    const float scale = float(Model.IconScalePercents.value_or(100)) / 100;
    IconScale.SetValue({scale, scale});
}

void UISimpleItemModelMvvmWidget::Refresh(const Ref<IScrollItemData>& data) {
    // The properties are filled before the base class gets the data. Data of another type also
    // ends in the error, and is still passed on.
    if (const auto item = As<SimpleItemViewModel>(data))
        item->UpdateStaticData();
    else
        zoLog::Error(this, "Refresh -> Data is null");
    UIViewModelScrollItem::Refresh(data);
}

} // namespace orvanta
