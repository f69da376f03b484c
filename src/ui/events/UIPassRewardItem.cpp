#include "ui/events/UIPassRewardItem.h"

#include "config/texts/PassConstants.h"
#include "engine/scene/Fields.h"
#include "engine/ui/Image.h"
#include "engine/ui/RectTransform.h"
#include "localisation/L10N.h"
#include "localisation/TextHelper.h"
#include "ui/forms/FormUtility.h"
#include "ui/pass/PassRewardItemViewModel.h"
#include "ui/quests/TaskParts.h"
#include "ui/widgets/UISelectableItem.h"

namespace orvanta {

using TaskParts::Show;
using Levels = SpecialEventItemData::States;

static const Registered<UIPassRewardItem> treeGift;
static const Registered<UIGiftToSquadRewardItem> squadGift;
static const Registered<UISquadEventRewardItem> firstPlace;

static PassRewardState StateOf(Levels level) {
    switch (level) {
    case Levels::Claimed:
        return PassRewardState::Received;
    case Levels::Locked:
        return PassRewardState::NotAvailable;
    default:
        return PassRewardState::Available;
    }
}

static void ShowInfoButton(const UIPassBaseItem& item, PassRewardType type) {
    constexpr std::array explained{PassRewardType::dark_matter, PassRewardType::cards_chest, PassRewardType::card_full,
                                   PassRewardType::rarity};
    Show(item.InfoButton, std::ranges::count(explained, type) > 0);
}

void UIPassRewardItem::Refresh(const Ref<IScrollItemData>& data) {
    UIScrollItem::Refresh(data);
    Data = As<SpecialEventItemData>(data);
    if (!Data || !Item) return;
    const Levels state = Data->OverrideState != Levels::None ? Data->OverrideState : Data->GetState();
    Data->Reward->status = StateOf(state);
    Item->RefreshItem(Data->Reward, /*hasGoldPass=*/true);
    // What he has received is set up as well, because the cell may have shown another level.
    Item->SetupCountName(*Data->Reward);
    ShowInfoButton(*Item, state == Levels::Claimed ? PassRewardType::none : Data->Reward->type);
    const bool canClaim = state == Levels::Normal && Data->CanClaim();
    Show(Item->GetButton, canClaim);
    Item->GetButtonText->SetText(GlobalConstants::PassConstants::Claim.Text());
    Item->ShowHideSelection(canClaim);
    Item->SetupBlackoutSprite(*Data->Reward, Item->State, Data->NextOrMaxAvailable && !Data->IsMaxedInWorld);
}

void UIGiftToSquadRewardItem::Refresh(const Ref<IScrollItemData>& data) {
    UIScrollItem::Refresh(data);
    const auto reward = As<PassRewardData>(data);
    if (!reward || !Item) return;
    Item->RefreshItem(reward, /*hasGoldPass=*/true);
    Item->SetupBlackoutSprite(*reward, Item->State, /*firstNotMaxProgressItem=*/true);
    if (reward->type == PassRewardType::none) return ShowAdditionalObject(reward->AdditionalRewardObjectClassId);
    Item->SetupCountName(*reward);
    ShowInfoButton(*Item, reward->type);
}

void UIGiftToSquadRewardItem::OnInfoClicked() {
    OnInfoEvent(Item->Data, Item->InfoButton.Get());
}

void UIGiftToSquadRewardItem::ShowAdditionalObject(int32_t classId) {
    if (classId <= 0) return;
    Show(Item->InfoButton, false);
    Show(Item->CountText, false);
    Show(Item->CardNameText, false);
    Show(Item->Icon, FormUtility::SetImageFromAtlas(Item->Icon.Get(), std::to_string(classId)));
    const std::string name = L10N::GetLocalizedOrInputValue(Format("shop_item_{0}", classId));
    Show(Item->NameText, !name.empty());
    Item->NameText->SetText(name);
}

Ref<PassRewardDataItem> UISquadEventRewardItem::Data() const {
    const auto row = As<PassRewardItemViewModel>(ScrollItemData);
    return row ? row->Model : nullptr;
}

RectTransform* UISquadEventRewardItem::PopupTarget() const {
    return Item && Item->InfoButton ? &Item->InfoButton->Rectangle() : nullptr;
}

void UISquadEventRewardItem::OnInfoClicked() { // of the button or of all the rest
    if (Item && Item->InfoButton && Item->InfoButton->GetSceneObject().ActiveSelf()) OnInfoEvent(*this);
}

void UISquadEventRewardItem::Refresh(const Ref<IScrollItemData>& data) {
    UIScrollItem::Refresh(data);
    const Ref<PassRewardDataItem> reward = Data();
    if (!reward || !Item) return;
    const auto shown = New<PassRewardData>();
    shown->type = reward->type;
    shown->count = reward->Id(); // The cell finds its picture by this.
    shown->status = PassRewardState::None;
    Item->RefreshItem(shown, /*hasGoldPass=*/true);
    Item->SetupBlackoutSprite(*shown, Item->State, /*firstNotMaxProgressItem=*/true);
    Item->ShowHideSelection(false);
    ShowInfoButton(*Item, reward->type);
    Show(Item->CountText, reward->count > 1);
    Item->CountText->SetText(Format("<size=80%>X</size>{0}", reward->count));
    const bool isCard = reward->type == PassRewardType::card_full;
    Show(Item->NameText, !isCard);
    Show(Item->CardNameText, isCard);
    (isCard ? Item->CardNameText : Item->NameText)->SetText(TextHelper::ToFirstCapital(reward->GetName()));
}

} // namespace orvanta
