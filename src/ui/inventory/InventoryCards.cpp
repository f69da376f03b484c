/*
 * Fills the inventory's cards, the lines and deck that hold them, and the form that shows one item
 * in full. The deck makes one line per inventory type, and a line makes one card per item and
 * wraps the item for it. A card does not decide by itself whether it is locked: it raises an event
 * with a callback, and the answer sets the lock. When a timer text runs out, the card hears of it
 * and refreshes itself. The form reuses a card and switches off the parts it shows elsewhere.
 */
#include "app/managers/MessagesManager.h"
#include "config/ConfigConstants.h"
#include "core/collections/EnumUtils.h"
#include "core/collections/IScrollItemData.h"
#include "core/services/StaticDependenciesHolder.h"
#include "engine/scene/Component.h"
#include "engine/scene/Fields.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Image.h"
#include "engine/ui/RectTransform.h"
#include "features/inventory/InventoryHelper.h"
#include "features/skins/CardItem.h"
#include "localisation/L10N.h"
#include "sync/commands/InventoryActions.h"
#include "ui/controls/UIExtentions.h"
#include "ui/controls/ZO_Btn.h"
#include "ui/forms/FormUtility.h"
#include "ui/forms/Shown.h"
#include "ui/forms/UIEventArgs.h"
#include "ui/inventory/UIFormInventoryItemInfo.h"
#include "ui/inventory/UIInventoryItemWidget.h"
#include "ui/scroll/UIScrollItem.h"
#include "ui/text/ZoText.h"

namespace orvanta {

static const Registered<UIInventoryItemWidget> card;
static const Registered<UIInventoryDataLine> line;
static const Registered<UIInventoryDeckWidget> deck;
static const Registered<UIFormInventoryItemInfo> info;

UIInventoryItemWidget::~UIInventoryItemWidget() = default;

void UIInventoryItemWidget::OnCreate() {
    UIScrollItem::OnCreate();
    // The event is static and outlives the card, so OnRemoved has to take this listener off again.
    ZoText::TimeBecameInThePast.Add(this, &UIInventoryItemWidget::OnTimeBecameInThePast);
}

void UIInventoryItemWidget::OnRemoved() {
    ZoText::TimeBecameInThePast.Remove(this, &UIInventoryItemWidget::OnTimeBecameInThePast);
    UIScrollItem::OnRemoved();
}

void UIInventoryItemWidget::Refresh(const Ref<IScrollItemData>& data) {
    UIScrollItem::Refresh(data);
    // The base class has to receive the data first, as Data() is what the rest of the method
    // reads. Without an item the card keeps its former content.
    if (!Data()) return;
    const Item& item = Data()->Item;
    const int32_t owned = InventoryHelper::GetInventoryItemsCount(item.code);
    Title->SetText(InventoryHelper::GetInventoryName(item));
    if (Info) Info->SetText(InventoryHelper::GetInventoryDescription(item));
    MainIcon->GetSceneObject().SetActive(FormUtility::SetImageFromAtlas(MainIcon.Get(), item.main_icon));
    ActionIcon->GetSceneObject().SetActive(FormUtility::SetImageFromAtlas(ActionIcon.Get(), item.action_icon));
    const auto size = ActionIconNameToSizeInfo.find(item.action_icon);
    // The listed size is used for both sides. An action icon without an entry keeps the size it
    // has at that moment.
    if (size != ActionIconNameToSizeInfo.end()) ActionIcon->Rectangle().SetSizeDelta({size->second, size->second});
    // A card that has no height yet leaves the counter alone, since the product would fold it to
    // nothing.
    if (const float height = rectTransform().LocalRect().height; height > 0)
        Counter->SetSizeDelta({Counter->SizeDelta().x, height * CounterHeightCoeff});
    ItemsCountCounter->SetText(Format("{0}/{1}", owned, item.limit));
    UpdateOpacityWidget(owned == 0);
    // Full means more than the limit: with a limit of 5, owning 5 is not full and owning 6 is.
    SetFullLayoutActive(item.limit < owned);
    ControlLocked(item);
    SetRarity(item.rarity);
    SetupInventoryBoostTill(item);
}

void UIInventoryItemWidget::ControlLocked(const Item& item) {
    // The card is unlocked before the question is asked. The answer comes through a callback, and
    // if none comes, a reused card would otherwise keep the lock of its former item.
    LockedReason = {};
    ControlLockedElementsActivity(Locked = false);
    OnInventoryItemNeedValidateLockedEvent(
        item, Owned(this, [this, action = item.action](bool unavailable,
                                                       const InventoryHelper::UnavailabilityReason& reason) {
            ShowLock(action, unavailable, reason);
        }));
}

// Takes the answer to the lock question. Just a cooldown locks the card: an item unavailable for
// another reason has that reason stored but looks unlocked and has empty lock texts.
void UIInventoryItemWidget::ShowLock(InventoryAction action, bool unavailable,
                                     const InventoryHelper::UnavailabilityReason& reason) {
    const bool scripted = ConfigConstants::can_use_inventory_lua == 1;
    // In scripted mode this is also the guard for the texts below, which read CooldownData without
    // a further test.
    const bool cooling = scripted ? reason.CooldownData.has_value() : reason.UnavailableByCooldown;
    LockedReason = reason;
    ControlLockedElementsActivity(Locked = unavailable && cooling);
    LockedInfoReason->SetEmptyTimeFormatStrings();
    LockedInfoTitle->SetText(!cooling ? "" : scripted ? reason.CooldownData->CooldownTitleText.Text() : reason.Reason);
    LockedInfoReason->SetText(!cooling   ? ""
                              : scripted ? reason.CooldownData->CooldownCounterText.Text()
                                         : Format("#@{0}##", InventoryHelper::GetInventoryItemCooldown(action)));
}

void UIInventoryItemWidget::ControlLockedElementsActivity(bool isLocked) {
    LockedInfoGroup->SetActive(isLocked);
    LockedImage->SetActive(isLocked);
    Title->SetGrayScale(isLocked);
}

void UIInventoryItemWidget::SetRarity(RarityType rarity) {
    // The groups go by the names of the enumerators. A new rarity must be added to this list too,
    // or its group would stay on when the card is reused for another rarity.
    DisableLogicalGroups({"Common", "Rare", "Epic", "Legendary", "Special"});
    EnableLogicalGroup(NameOf(rarity));
}

void UIInventoryItemWidget::SetupInventoryBoostTill(const Item& item) {
    const auto boost = InventoryHelper::GetRarityBoostTill(item.code);
    // Both the boost and its data may be missing, and either case hides the boost group, which a
    // former item may have left on.
    if (!boost || !boost->BoostData) return DisableBoostTillInfo();
    SetBoostTillInfo(/*active=*/true, boost->BoostData->BoostTitleText.Text(),
                     boost->BoostData->BoostCounterText.Text());
}

void UIInventoryItemWidget::SetBoostTillInfo(bool active, std::string_view titleText, std::string_view counterText) {
    BoostTillGroup->SetActive(active);
    BoostTillTitleText->SetText(titleText);
    BoostTillCounterText->SetEmptyTimeFormatStrings();
    BoostTillCounterText->SetText(counterText);
}

void UIInventoryItemWidget::ItemClicked() {
    // With the setting at 0, a locked card does not raise the event. It shows its reason with the
    // text of the remaining time instead, or nothing if the reason is empty.
    if (ConfigConstants::can_use_inventory_lua != 0 || !Locked) return OnClickedEvent(*this);
    if (!LockedReason.Reason.empty())
        Holder::MessagesManager->ShowMessage(LockedReason.Reason + " " + LockedInfoReason->GetText(),
                                             MessageDetailsType::Critical);
}

// The event comes for texts anywhere, so the address decides whether it concerns this card. An
// ended boost just hides its group. An ended cooldown refreshes the whole card, which asks anew
// whether the item is locked.
void UIInventoryItemWidget::OnTimeBecameInThePast(ZoText& text) {
    if (&text == BoostTillCounterText.Get()) BoostTillGroup->SetActive(false);
    if (&text != LockedInfoReason.Get()) return;
    LockedInfoReason->SetText("");
    Refresh(ScrollItemData);
}

// ---- Lines and the deck

void UIInventoryDataLine::Refresh(InventoryType type, const InventoryHelper::Items& items) {
    const std::string purpose = L10N::GetLocalizedL10NInfo("inventory_type_" + NameOf(type));
    ShowText(Purpose, purpose, items.size() <= MostBesidePurpose);
    const auto cards = ShowChildren(*this, *Prefab, items.size());
    // One card is expected per item, in the same order, so the index serves both lists.
    for (size_t i = 0; i < items.size(); ++i) cards[i]->RefreshBase(New<InventoryItemData>(items[i]));
}

void UIInventoryDeckWidget::Refresh(const Ref<IScrollItemData>& data) {
    UIScrollItem::Refresh(data);
    // Data of another kind leaves the lines as they are.
    const auto inventory = As<InventoryHelper::InventoryData>(data);
    if (!inventory) return;
    const auto lines = ShowChildren(*this, *LinePrefab, size_t(inventory->Data.Count()));
    auto next = lines.begin();
    // The iterator moves in step with the map and is not checked against the end, which holds
    // because a line was requested for each entry.
    for (const auto& [type, items] : inventory->Data) (*next++)->Refresh(type, items);
}

// ---- One item in full

UIFormInventoryItemInfo::~UIFormInventoryItemInfo() = default;

void UIFormInventoryItemInfo::Refresh(const InventoryHelper::InventoryItem& item) {
    // The wrapped item is kept because both the card below and the use and sell clicks need it.
    Data = New<InventoryItemData>(item);
    const int32_t owned = InventoryHelper::GetInventoryItemsCount(item.code);
    Title->SetText(InventoryHelper::GetInventoryName(item));
    Description->SetText(InventoryHelper::GetInventoryDescription(item));
    FullLayout->SetActive(item.limit < owned);
    Widget->Refresh(Data);
    // The card's own Refresh sets all of these, so they can be switched off only after it. The
    // form has its own sign for a full stock.
    Widget->SetFullLayoutActive(false);
    Widget->UpdateOpacityWidget(false);
    Widget->DisableBoostTillInfo();
    Widget->ControlLockedElementsActivity(false);
    const auto color = std::ranges::find(RarityColors, item.rarity, &RarityColor::Type);
    Rarity->SetText(L10N::GetLocalizedEnumTypeValueRarityType(item.rarity, CardType{}));
    // A rarity that has no entry in the list is written in white.
    Rarity->SetColor(color == RarityColors.end() ? Color{1, 1, 1, 1} : color->Color);
    // Selling is greyed when nothing is owned or when a dry run of the action returns something
    // other than an empty result. The click handler does not repeat this test.
    UIExtentions::SetGrayScale(SellButton.Get(), owned == 0 || !New<InventorySellAction>(item.code)->DryRun().empty());
    OnInventoryItemNeedValidateLockedEvent(
        item, Owned(this, [this](bool unavailable, const InventoryHelper::UnavailabilityReason&) {
            // Here any unavailability greys the button, while a card shows a lock just for a
            // cooldown.
            UIExtentions::SetGrayScale(UseButton.Get(), unavailable);
        }));
    SetShown(UseButton, item.use_button_visible);
}

void UIFormInventoryItemInfo::OnUseClick() {
    InvokeUIAction(UseClicked, New<UIEventArgsWithObj>(this, Data));
}

void UIFormInventoryItemInfo::OnSellClick() {
    InvokeUIAction(SellClicked, New<UIEventArgsWithObj>(this, Data));
}

} // namespace orvanta
