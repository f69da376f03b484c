/*
 * Declares the cards of the inventory and the lines and deck that group them by item type. An item
 * travels through lists and events wrapped in InventoryItemData, and a card gets back to it
 * through Data(). Cards talk to the outside through two static events, one for clicks and one that
 * asks whether an item is locked and takes the answer by callback.
 */
#pragma once

#include "core/collections/EnumUtils.h"
#include "core/collections/IScrollItemData.h"
#include "features/inventory/InventoryHelper.h"
#include "ui/forms/UIBase.h"
#include "ui/scroll/UIScrollItem.h"

namespace orvanta {

class Image;
class RectTransform;
class SceneObject;
class ZoText;

struct InventoryItemData : RefCounted, IScrollItemData { // Lists and events carry an item in this.
    explicit InventoryItemData(InventoryHelper::InventoryItem item) : Item(std::move(item)) {}
    // The name is that of the item's action, so two items with the same action have the same name.
    std::string Name() const override { return std::string(NameOf(Item.action)); }
    // The item is const because several holders may share this object. A changed item needs a new
    // InventoryItemData.
    const InventoryHelper::InventoryItem Item;
};

using InventoryLockAnswer = Callback<void(bool, const InventoryHelper::UnavailabilityReason&)>;
using InventoryLockEvent = Event<const InventoryHelper::InventoryItem&, const InventoryLockAnswer&>;

// This is the card of one item. Its border is the logical group that is named for the item's rarity.
class UIInventoryItemWidget : public UIScrollItem {
public:
    using Item = InventoryHelper::InventoryItem;
    static constexpr float CounterHeightCoeff = 0.18f, DefaultActionIconSize = 55, DefaultMainIconSize = 110;
    using IconSizes = std::map<std::string_view, float>; // by the icon's name; the others have the default
    // An action icon named ui_btn_plus gets 42 and one without an entry 55; a main icon named
    // 30300 gets 97 and one without an entry 110. The keys are views, so they must point to text
    // that outlives the map, as literals do.
    inline static const IconSizes ActionIconNameToSizeInfo{{"ui_btn_plus", 42.0f}},
        MainIconNameToSizeInfo{{"30200", 92.0f}, {"30300", 97.0f}};

    ~UIInventoryItemWidget() override;

    // The event belongs to the class and not to one card. A listener subscribes once, learns from
    // the argument which card was clicked, and has to unsubscribe when it goes away.
    inline static Event<UIInventoryItemWidget&> OnClickedEvent;
    // Nothing is returned to the card: the listener hands the verdict and its reason to the
    // callback that comes with the item.
    inline static InventoryLockEvent OnInventoryItemNeedValidateLockedEvent;

    Handle<ZoText> Title, Info, ItemsCountCounter, LockedInfoTitle, LockedInfoReason, BoostTillTitleText,
        BoostTillCounterText;
    Handle<Image> MainIcon, ActionIcon;
    Handle<RectTransform> Counter;
    Handle<SceneObject> LockedInfoGroup, LockedImage, FullLayout, OpacityLayout, BoostTillGroup;
    bool Locked = false;
    InventoryHelper::UnavailabilityReason LockedReason;

    // This reads ScrollItemData at each call, so after a refresh it gives the new item and not a
    // remembered one.
    Ref<InventoryItemData> Data() const { return As<InventoryItemData>(ScrollItemData); }
    void OnCreate() override;
    void OnRemoved() override;
    void Refresh(const Ref<IScrollItemData>& data) override;
    void ControlLocked(const Item& item);
    void ControlLockedElementsActivity(bool isLocked);
    void SetRarity(RarityType rarity);
    void SetupInventoryBoostTill(const Item& item);
    void SetBoostTillInfo(bool active, std::string_view titleText, std::string_view counterText);
    void DisableBoostTillInfo() { SetBoostTillInfo(/*active=*/false, "", ""); }
    // The full and the opacity layout are switched separately, and neither setter touches the
    // other's object.
    void SetFullLayoutActive(bool active) { FullLayout->SetActive(active); }
    void UpdateOpacityWidget(bool active) { OpacityLayout->SetActive(active); }
    void ItemClicked();

private:
    void ShowLock(InventoryAction action, bool unavailable, const InventoryHelper::UnavailabilityReason& reason);
    void OnTimeBecameInThePast(ZoText& text);

    BOOST_DESCRIBE_CLASS(UIInventoryItemWidget, (UIScrollItem),
                         (Title, Info, ItemsCountCounter, LockedInfoTitle, LockedInfoReason, BoostTillTitleText,
                          BoostTillCounterText, MainIcon, ActionIcon, Counter, LockedInfoGroup, LockedImage, FullLayout,
                          OpacityLayout, BoostTillGroup, ItemClicked),
                         (), ())
};

class UIInventoryDataLine : public UIBase { // It shows the items of one type.
public:
    static constexpr size_t MostBesidePurpose = 3; // A longer line needs the room for its cards.

    Handle<UIInventoryItemWidget> Prefab;
    Handle<ZoText> Purpose;
    void Refresh(InventoryType type, const InventoryHelper::Items& line);
    BOOST_DESCRIBE_CLASS(UIInventoryDataLine, (UIBase), (Prefab, Purpose), (), ())
};

class UIInventoryDeckWidget : public UIScrollItem { // It has a line for each type of item.
public:
    Handle<UIInventoryDataLine> LinePrefab;
    // The deck is itself a scroll item, so its whole set of lines arrives as one piece of data,
    // through the same call that a single card gets.
    void Refresh(const Ref<IScrollItemData>& data) override;
    BOOST_DESCRIBE_CLASS(UIInventoryDeckWidget, (UIScrollItem), (LinePrefab), (), ())
};

} // namespace orvanta
