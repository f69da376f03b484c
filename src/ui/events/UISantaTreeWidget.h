#pragma once

#include "features/events/ChristmasHelper.h"
#include "ui/forms/UIBase.h"
#include "ui/scroll/UIScrollItem.h"

namespace orvanta {

class Image;
class MapObject;
class ProgressBarViewModelHolder;
class UIRenderer3D;
class UIScrollList;
class ZO_Btn;
class ZoText;

class UISantaTreeScrollItem : public UIScrollItem { // a level of the tree, and its gift
public:
    ~UISantaTreeScrollItem() override;
    inline static Event<const Ref<SpecialEventItemData>&> OnClaimEvent;
    void Refresh(const Ref<IScrollItemData>& data) override;
    void OnClaimClick();

private:
    Handle<ZoText> _level, _count, _claimed;
    Handle<Image> _icon;
    Handle<ProgressBarViewModelHolder> _progress;
    Handle<ZO_Btn> _claim;
    BOOST_DESCRIBE_CLASS(UISantaTreeScrollItem, (UIScrollItem), (OnClaimClick), (),
                         (_level, _count, _claimed, _icon, _progress, _claim))
};

class UISantaTreeWidget : public UIBase { // the sheet of the holiday tree
public:
    ~UISantaTreeWidget() override;
    void OnCreate() override;
    void OnRemoved() override;

    UIAction<> OnDressUpEvent, OnClaimEvent;
    void OnDressUpClick() { InvokeUIAction(OnDressUpEvent); }

    struct Look {
        std::string Level, Ornaments, Till, Price;
        bool CanDressUp = false;
    };
    void Refresh(const Look& look, const std::vector<Ref<SpecialEventItemData>>& levels);
    void RefreshIcon(const Ref<MapObject>& tree);

private:
    void OnClaim(const Ref<SpecialEventItemData>& item);
    Handle<UIRenderer3D> _tree;
    Handle<ZoText> _info, _level, _ornaments, _till;
    Handle<ZO_Btn> _dressUp;
    Handle<UIScrollList> _levels;
    BOOST_DESCRIBE_CLASS(UISantaTreeWidget, (UIBase), (OnDressUpClick), (),
                         (_tree, _info, _level, _ornaments, _till, _dressUp, _levels))
};

} // namespace orvanta
