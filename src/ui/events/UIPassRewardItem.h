#pragma once

#include "features/events/ChristmasHelper.h"
#include "ui/pass/UIPassBaseItem.h"

namespace orvanta {

class UIPassRewardItem : public UIScrollItem { // the gift of one level of the holiday tree
public:
    inline static Event<UIPassRewardItem&> OnInfoEvent, OnClaimEvent;
    Handle<UIPassBaseItem> Item;
    Ref<SpecialEventItemData> Data;
    void Refresh(const Ref<IScrollItemData>& data) override;
    void OnInfoClickedHandler() { OnInfoEvent(*this); }
    void OnClaimClickedHandler() { OnClaimEvent(*this); }
    BOOST_DESCRIBE_CLASS(UIPassRewardItem, (UIScrollItem), (Item, OnInfoClickedHandler, OnClaimClickedHandler), (), ())
};

class UIGiftToSquadRewardItem : public UIScrollItem { // one of the things that a gift to the squad holds
public:
    inline static Event<Ref<PassRewardData>, UISelectableItem*> OnInfoEvent;
    Handle<UIPassBaseItem> Item;
    void Refresh(const Ref<IScrollItemData>& data) override;
    void OnInfoClicked();

private:
    void ShowAdditionalObject(int32_t classId);
    BOOST_DESCRIBE_CLASS(UIGiftToSquadRewardItem, (UIScrollItem), (Item, OnInfoClicked), (), ())
};

class UISquadEventRewardItem : public UIScrollItem { // one of the things that the first squad of an event gets
public:
    inline static Event<UISquadEventRewardItem&> OnInfoEvent;
    Handle<UIPassBaseItem> Item;
    Ref<PassRewardDataItem> Data() const; // none without a row
    RectTransform* PopupTarget() const;
    void Refresh(const Ref<IScrollItemData>& data) override;
    void OnInfoClicked();
    BOOST_DESCRIBE_CLASS(UISquadEventRewardItem, (UIScrollItem), (Item, OnInfoClicked), (), ())
};

} // namespace orvanta
