/*
 * Fills the caravan sheet and the cards on it. The sheet asks the library model whether the port
 * is built, and only then starts the countdown and wraps the items as scroll data for the cards. A
 * card takes its item back out of that data, writes texts, icons, count and price, and finishes by
 * comparing what the player owns with the limit of the item, which decides whether the card is
 * locked.
 */
#include "ui/port/UICaravanContentWidget.h"

#include "config/Names.h"
#include "config/texts/DialogStrings.h"
#include "config/texts/FormOrvantaPort.h"
#include "core/services/StaticDependenciesHolder.h"
#include "engine/base/text/FormatOrAsIs.h"
#include "engine/scene/Fields.h"
#include "engine/ui/Image.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/layout/LayoutElement.h"
#include "localisation/L10N.h"
#include "model/world/CostValueType.h"
#include "model/world/LibModel.h"
#include "ui/controls/ZO_Btn.h"
#include "ui/forms/UICanvas.h"
#include "ui/inventory/UIInventoryItemAnimationController.h"
#include "ui/inventory/UIInventoryItemWidget.h"
#include "ui/text/ZoText.h"

namespace orvanta {

using Texts = GlobalConstants::FormOrvantaPort;
using Card = UICaravanInventoryItemWidget;

static const Registered<UICaravanContentWidget> sheet;
static const Registered<Card> card;

// The built flag, the time of the next caravan and the count per item code are read through here,
// as integers of the same library.
static int32_t Port(std::string_view object, std::string_view key) {
    return StaticDependenciesHolder::LibModel->Get("galactic_port", object, key);
}

// ---- An item

UICaravanInventoryItemWidget::~UICaravanInventoryItemWidget() = default;

// Zero gives an empty text instead of "x0"; 3 gives "x3".
std::string UICaravanInventoryItemWidget::GetItemsCount(int32_t count) {
    return count == 0 ? "" : Format("x{0}", count);
}

int32_t UICaravanInventoryItemWidget::GetInventoryItemsRandomCount(int32_t code) {
    return Port("items", IntKey(code));
}

void UICaravanInventoryItemWidget::Refresh(const Ref<IScrollItemData>& data) {
    UIPortItemWidget::Refresh(data);
    const auto offer = As<InventoryItemData>(data);
    // Data of another type stops here, after the base refresh, and the texts below keep their
    // former values.
    if (!offer) return;
    const InventoryHelper::InventoryItem& item = offer->Item;
    ItemsAvailableLabel->SetText(Texts::ItemsAvailable.Text());
    Title->SetText(InventoryHelper::GetInventoryName(item));
    Info->SetText(InventoryHelper::GetInventoryDescription(item));
    ShowItemIcons(item.main_icon, item.action_icon);
    // The count on offer is looked up in the model by item code; it is not a field of the item.
    ItemsCountCounter->SetText(GetItemsCount(GetInventoryItemsRandomCount(item.code)));
    BuyButton->SetText(CostValueType(item.cost_price, item.cost_resource)
                           .GetCostWithTag(/*checkEnoughResources=*/true, /*iconFromRight=*/false, /*showPlus=*/false));
    ControlLocked(item);
}

void UICaravanInventoryItemWidget::ControlLocked(const InventoryHelper::InventoryItem& item) {
    const int32_t owned = InventoryHelper::GetInventoryItemsCount(item.code);
    // With a limit of 5, owning 5 is full and shows a plain 5, while owning 3 shows 3/5. A limit
    // of 0 counts as full even when nothing is owned.
    const bool isFull = owned >= item.limit;
    YouHaveCounter->SetText(FormatOrAsIs(Texts::YouHaveFormat.Text(),
                                         isFull ? Format("#G{0}##", owned) : Format("#O{0}##/{1}", owned, item.limit)));
    // Called for both outcomes, so that a card refreshed with another item does not keep the
    // locked look of the former one.
    ControlLockedElementsActivity(isFull);
    if (isFull)
        ShowLockReason(GlobalConstants::ActionsErrorsCodes::GetLocalizedValue(
            GlobalConstants::ActionsErrorsCodes::LimitHasBeenReachedNoFormat));
}

void UICaravanInventoryItemWidget::PlayClaimAnimation(Callback<void()> completed) {
    if (InventoryItemAnimationController) InventoryItemAnimationController->Play(*MainIcon, std::move(completed));
}

void UICaravanInventoryItemWidget::RememberParentForAnimation() {
    if (!InventoryItemAnimationController) return;
    const auto* canvas = GetSceneObject().GetComponentAbove<UICanvas>();
    // Without a canvas above, the parent is set to null, not left at an earlier one.
    InventoryItemAnimationController->ParentToChange = canvas ? &canvas->GetTransform() : nullptr;
}

// ---- The sheet

UICaravanContentWidget::~UICaravanContentWidget() = default;

void UICaravanContentWidget::OnEnable() {
    UIPortContentWidget::OnEnable();
    TitleLabel->SetText(Texts::CaravanDailyOfferTitle.Text());
    NextOfferLabel->SetText(Texts::NextCaravanLabel.Text());
    BuildOrvantaPort->SetText(GlobalConstants::DialogStrings::Show.Text());
    BuildOrvantaPortLabel->SetText(Texts::BuildOrvantaPortLabel.Text());
    BoughtOutLabel->SetText(Texts::BoughtOut.Text());
}

void UICaravanContentWidget::Refresh(const InventoryHelper::Items& items) {
    // Anything but exactly 1 counts as not built.
    const bool isBuilt = Port("data", "built") == 1;
    HasOrvantaPortLayout->SetActive(isBuilt);
    NoOrvantaPortLayout->SetActive(!isBuilt);
    if (!isBuilt) {
        // This path leaves before RefreshItems, so the label must be hidden here, or it would stay
        // visible from an earlier refresh. The height is set as if there were items, to make room
        // for the layout that offers the building.
        BoughtOutLabel->GetSceneObject().SetActive(false);
        return SetHeight(/*hasItems=*/true);
    }
    ShowNextTime(Port("data", "refreshed_at"));
    ScrollItems offers;
    // Wrapping gives the scroll code a common item type; the card casts it back in its own
    // Refresh.
    for (const InventoryHelper::InventoryItem& item : items) offers.push_back(New<InventoryItemData>(item));
    RefreshItems(offers);
}

} // namespace orvanta
