#pragma once

#include "core/collections/IScrollItemData.h"
#include "ui/scroll/UIScrollItem.h"

namespace orvanta {

class Image;
class SceneObject;
class ViewModelHolderBase;
class ZoText;

class UIReinforceItemWidget : public UIScrollItem { // It shows units, energy or larvae that are missing or being made.
public:
    Handle<ZoText> CountText, LevelCounter;
    Handle<SceneObject> IconContainer, LevelCounterRoot;
    Handle<Image> Icon;
    bool showRefillCountMark = false; // The count reads "+3".

    void Refresh(const Ref<IScrollItemData>& data) override;
    int32_t UnitClass() const { return _unitClass; }
    void SetUnitClass(int32_t unitClass);
    int32_t UnitCount() const { return _unitCount; }
    void SetUnitCount(int32_t count);
    void SetLevel(int32_t level);

private:
    bool _energy = false, _larva = false;
    int32_t _unitClass = 0, _unitCount = 0;
    BOOST_DESCRIBE_CLASS(UIReinforceItemWidget, (UIScrollItem),
                         (CountText, LevelCounter, IconContainer, LevelCounterRoot, Icon, showRefillCountMark), (), ())
};

class UIReinforceItemWidgetModern : public UIScrollItem { // It shows a unit that was lost, through its view model.
public:
    void OnCreate() override;
    void Refresh(const Ref<IScrollItemData>& value) override;

private:
    Handle<ViewModelHolderBase> _holder;
    BOOST_DESCRIBE_CLASS(UIReinforceItemWidgetModern, (UIScrollItem), (), (), ())
};

} // namespace orvanta
