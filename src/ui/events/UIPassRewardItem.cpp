#include "ui/events/UIPassRewardItem.h"

#include "config/texts/PassConstants.h"
#include "engine/scene/Fields.h"
#include "engine/ui/Image.h"
#include "localisation/L10N.h"
#include "ui/forms/FormUtility.h"
#include "ui/quests/TaskParts.h"
#include "ui/widgets/UISelectableItem.h"

namespace orvanta {

using TaskParts::Show;
using Levels = SpecialEventItemData::States;

static const Registered<UIPassRewardItem> treeGift;
static const Registered<UIGiftToSquadRewardItem> squadGift;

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

void UIPassRewardItem::Refresh(const Ref<IScrollItemData>& data) {
    UIScrollItem::Refresh(data);
    Data = As<SpecialEventItemData>(data);
    if (!Data || !Item) return;
    const Levels state = Data->OverrideState != Levels::None ? Data->OverrideState : Data->GetState();
    Data->Reward->status = StateOf(state);
    Item->RefreshItem(Data->Reward, /*hasGoldPass=*/true);
    Item->SetupCountName(*Data->Reward); // also what he has received: the cell may have shown another level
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
    Item->ControlInfoButton(*reward);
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

} // namespace orvanta
