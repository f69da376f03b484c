#pragma once

#include "engine/base/Event.h"
#include "ui/scroll/UIScrollItem.h"

namespace orvanta {

class PrizeCounterPopupController;
class QuestDetails;
class ZO_Btn;
class ZoText;

class UIInviteRewardWidget : public UIScrollItem { // what the player gets for inviting so many friends
public:
    inline static Event<const Ref<QuestDetails>&> ClaimEvent;
    ~UIInviteRewardWidget() override;
    Handle<ZoText> FriendsCounter, RewardCounter, RewardCounterPopup;
    Handle<PrizeCounterPopupController> PopupAnimator; // what was claimed rises
    Handle<ZO_Btn> GetRewardButton;
    Handle<SceneObject> FinishedRepeatebleSprite;

    void Refresh(const Ref<IScrollItemData>& data) override;
    void ClaimButtonClick();

private:
    BOOST_DESCRIBE_CLASS(UIInviteRewardWidget, (UIScrollItem),
                         (FriendsCounter, RewardCounter, RewardCounterPopup, PopupAnimator, GetRewardButton,
                          FinishedRepeatebleSprite, ClaimButtonClick),
                         (), ())
};

} // namespace orvanta
