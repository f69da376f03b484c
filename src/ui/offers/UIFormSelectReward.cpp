/*
 * Fills a scroll with rewards and reports which one the player tapped. UpdateRewardScroll shows
 * the loading text and hands the items over; OnScrollPopulated answers once the scroll is ready,
 * hides that text and locks scrolling when everything fits. GetRewardItemClicked goes from the
 * tapped component up to its card and raises the event with the card's data.
 */
#include "ui/offers/UIFormSelectReward.h"

#include "engine/scene/Fields.h"
#include "ui/forms/FormUtility.h"
#include "ui/forms/UIEventArgs.h"
#include "ui/hud/UIResourcesInfoPanel.h"
#include "ui/rewards/UISelectRewardWidget.h"
#include "ui/scroll/UIScrollList.h"
#include "ui/text/ZoText.h"

namespace orvanta {

static const Registered<UIFormSelectReward> selectReward;

UIFormSelectReward::~UIFormSelectReward() = default;

void UIFormSelectReward::OnDisable() {
    // The handle may already be empty here, so it is tested before the handler is taken off.
    if (RewardScroll) RewardScroll->ScrollPopulated.Remove(this, &UIFormSelectReward::OnScrollPopulated);
    UIForm::OnDisable();
}

void UIFormSelectReward::UpdateResourcesInfoPanel() {
    if (ResourcesPanel) ResourcesPanel->Refresh();
}

void UIFormSelectReward::UpdateRewardScroll(ScrollItems rewards) {
    SetShown(LoadingMessageTextSprite, !rewards.empty());
    if (rewards.empty()) return RewardScroll->Clear();
    // Removing first keeps one subscription when a second refresh comes before the first has
    // populated.
    RewardScroll->ScrollPopulated.Remove(this, &UIFormSelectReward::OnScrollPopulated);
    RewardScroll->ScrollPopulated.Add(this, &UIFormSelectReward::OnScrollPopulated);
    RewardScroll->Refresh(std::move(rewards));
}

void UIFormSelectReward::OnScrollPopulated(UIScrollList& list) {
    list.ScrollPopulated.Remove(this, &UIFormSelectReward::OnScrollPopulated);
    SetShown(LoadingMessageTextSprite, false);
    if (list.ContentSizeLessThenScrollSize())
        list.Lock();
    else
        list.Unlock();
}

void UIFormSelectReward::GetRewardItemClicked(Component* sender) {
    const auto* card = FormUtility::FindParentObject<UISelectRewardWidget>(sender);
    if (!card) return;
    const Ref<SelectRewardItemData> reward = As<SelectRewardItemData>(card->ScrollItemData);
    // A card that yields no reward data still raises the event, with an empty Value, so listeners
    // have to check.
    InvokeUIAction(GetRewardItemClickedEvent, New<UIEventArgsWithObj>(this, reward ? Value(reward) : Value()));
}

} // namespace orvanta
