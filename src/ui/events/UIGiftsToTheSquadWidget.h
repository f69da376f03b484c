#pragma once

#include "features/events/ChristmasHelper.h"
#include "ui/forms/UIBase.h"
#include "ui/scroll/UIScrollItem.h"

namespace orvanta {

class Image;
class UIGiftToSquadRewardItem;
class UIScrollList;
class ZoText;

class UIGiftToSquadItemWidget : public UIScrollItem { // what the squad gets for some trees of a level
public:
    ~UIGiftToSquadItemWidget() override;
    Handle<ZoText> LevelCounter, SantaTreeLevelCounter, SantaTreeXCountCounter, YouHaveXCountCounter, RewardLabel;
    Handle<Image> UnclaimedIcon, ClaimedIcon;
    std::vector<Handle<UIGiftToSquadRewardItem>> RewardItems;
    void Refresh(const Ref<IScrollItemData>& data) override;
    BOOST_DESCRIBE_CLASS(UIGiftToSquadItemWidget, (UIScrollItem),
                         (LevelCounter, SantaTreeLevelCounter, SantaTreeXCountCounter, YouHaveXCountCounter,
                          RewardLabel, UnclaimedIcon, ClaimedIcon, RewardItems),
                         (), ())
};

class UIGiftsToTheSquadWidget : public UIBase { // the sheet with all of them
public:
    ~UIGiftsToTheSquadWidget() override;
    void OnCreate() override;
    void OnRemoved() override;
    Handle<UIScrollList> scroll;
    Handle<ZoText> loadingText;
    void RefreshScroll(const std::vector<Ref<GiftToSquadData>>& rows);
    void SetActiveLoadingText(bool active);

private:
    void OnPopulated(UIScrollList&);
    BOOST_DESCRIBE_CLASS(UIGiftsToTheSquadWidget, (UIBase), (scroll, loadingText), (), ())
};

} // namespace orvanta
