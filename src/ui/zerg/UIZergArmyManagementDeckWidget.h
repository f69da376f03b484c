#pragma once

#include "ui/scroll/UIScrollItem.h"

namespace orvanta {

class RectTransform;
class UIArmyManagementRuzozWidget;
class UIUnitsManagementWIdget;

class UIZergArmyManagementDeckWidget : public UIScrollItem { // the hive's sheet of the army's management
public:
    ~UIZergArmyManagementDeckWidget() override;
    void Refresh(const Ref<IScrollItemData>& record) override;

    Handle<UIArmyManagementRuzozWidget> RuzozManagementWidget;
    Handle<UIUnitsManagementWIdget> LarvaManagementWidget, UnitsManagementWidget;
    Handle<RectTransform> ArrowSeparator; // shown while more larvae can be paid for
    BOOST_DESCRIBE_CLASS(UIZergArmyManagementDeckWidget, (UIScrollItem),
                         (RuzozManagementWidget, LarvaManagementWidget, UnitsManagementWidget, ArrowSeparator), (), ())
};

} // namespace orvanta
