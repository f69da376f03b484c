#pragma once

#include "features/inventory/InventoryHelper.h"
#include "ui/scroll/UIScrollItem.h"

namespace orvanta {

class CanvasGroup;
class Image;
class Job;
class Routine;
class ZO_Btn;
class ZoText;

enum class PortItemMode : int32_t { Normal = 0, Info = 1 };

// What the cards of the caravan and of the embassy share: a front with the goods and their price, a back that describes
// them, and the lock before what can't be bought.
class UIPortItemWidget : public UIScrollItem {
public:
    using CurrentMode = PortItemMode;
    static constexpr float FlipSpeed = 10; // of the scale, a second

    UIPortItemWidget();
    ~UIPortItemWidget() override;
    void OnCreate() override;
    void OnRemoved() override;

    Handle<RectTransform> FlippRoot;
    Handle<ZO_Btn> Button, BuyButton, InfoButton;
    Handle<ZoText> Title, Info, ItemsCountCounter, ItemsAvailableLabel, LockedInfoTitle, LockedInfoReason;
    Handle<Image> MainIcon, ActionIcon;
    Handle<CanvasGroup> MainInfoGroup, InfoGroup;
    Handle<SceneObject> LockedInfoGroup, LockedImage, ActivityControlRoot;

    bool Locked = false;
    InventoryHelper::UnavailabilityReason LockedReason;

    CurrentMode Mode() const { return _mode; }
    void SetMode(CurrentMode mode);
    void FlippItem(CurrentMode goToMode);
    void SwitchToInfoMode(bool info);
    void SetActive(bool active);
    void ItemClicked();
    virtual void InfoClicked() { FlippItem(CurrentMode::Info); }
    void OnBuyButtonClicked() { Clicked(); }
    void ControlLockedElementsActivity(bool isLocked);

protected:
    virtual void Clicked() = 0;
    void ShowLockReason(std::string_view reason);
    static void ShowIcon(const Handle<Image>& image, const std::string& icon);
    void ShowItemIcons(const std::string& main, const std::string& action); // in the sizes of inventory items

private:
    Routine FlipRoutine(CurrentMode goToMode);
    bool Flips() const;
    void OnTimeBecameInThePast(ZoText& text);

    CurrentMode _mode = CurrentMode::Normal;
    Ref<Job> _flip;
    BOOST_DESCRIBE_CLASS(UIPortItemWidget, (UIScrollItem),
                         (FlippRoot, Button, BuyButton, InfoButton, Title, Info, ItemsCountCounter, ItemsAvailableLabel,
                          LockedInfoTitle, LockedInfoReason, MainIcon, ActionIcon, MainInfoGroup, InfoGroup,
                          LockedInfoGroup, LockedImage, ActivityControlRoot, ItemClicked, InfoClicked,
                          OnBuyButtonClicked),
                         (), ())
};

// A sheet with a fixed number of such cards, and the time until new ones come.
class UIPortContentWidget : public Component {
public:
    ~UIPortContentWidget() override;
    void OnEnable() override;
    void OnDisable() override;

    Handle<ZoText> TitleLabel, NextOfferLabel, NextOfferCounter, BoughtOutLabel;
    std::vector<Handle<UIPortItemWidget>> Items;
    Handle<class LayoutElement> RootLayoutElement;
    float DefaultWidgetHeight = 0, NoItemsWidgetHeight = 0;

    void RefreshItems(const ScrollItems& items); // Those without a card are not shown.

protected:
    void SetHeight(bool hasItems);
    void ShowNextTime(int32_t seconds);
    virtual void TimeHasCome() = 0;

private:
    void OnTimeBecameInThePast(ZoText& text);
    BOOST_DESCRIBE_CLASS(UIPortContentWidget, (Component),
                         (TitleLabel, NextOfferLabel, NextOfferCounter, BoughtOutLabel, Items, RootLayoutElement,
                          DefaultWidgetHeight, NoItemsWidgetHeight),
                         (), ())
};

} // namespace orvanta
