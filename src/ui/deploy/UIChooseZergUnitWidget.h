#pragma once

#include "ui/scroll/UIViewModelScrollItem.h"
#include "ui/zerg/EvolutionWidgetViewModel.h"

namespace orvanta {

class UIChooseZergUnitWidget : public UIViewModelScrollItem<EvolutionWidgetViewModel> { // It offers a zerg of the hive.
public:
    void Refresh(const Ref<IScrollItemData>& data) override;
    BOOST_DESCRIBE_CLASS(UIChooseZergUnitWidget, (UIScrollItem), (), (), ())
};

} // namespace orvanta
