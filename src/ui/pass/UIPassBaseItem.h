/*
 * Declares the cell that shows one pass reward, a gold variant of it, a list item that wraps such
 * a cell, and the bar between levels. A row such as UIPassScrollItem owns its cells and hands them
 * their rewards through RefreshItem, while a scroll list enters through Refresh with an
 * IScrollItemData. The virtual methods are the points where a derived cell can change the
 * blackout, icon, count and name, info button, selection or claim animation.
 */
#pragma once

#include "model/world/PassRewardData.h"
#include "ui/scroll/UIScrollItem.h"
#include "visuals/animation/Rotators.h"

namespace orvanta {

class Graphic;
class Image;
class UIInventoryItemAnimationController;
class UIPassRewardAnimationItemController;
class UISelectableItem;
class ZoText;

// One reward of the pass. What it shows depends on the reward's state; its row or form says what a click does.
class UIPassBaseItem : public UIScrollItem {
public:
    using States = PassRewardState;
    ~UIPassBaseItem() override;
    void OnCreate() override;

    Handle<Image> Back, Icon, SkinIcon, SkinBorder, RarityActionIcon, LockIcon;
    Handle<Image> BlackoutSprite, DarkMatterBlackoutSprite, SkinsBlackoutSprite;
    Handle<UISelectableItem> ItemButton, InfoButton;
    Handle<SceneObject> GetButton;
    Handle<ZoText> GetButtonText, CountText, ClaimedText, NameText, CardNameText, CountV2Text;
    Handle<RotatorXYZ> IconRotation; // of dark matter
    Handle<UIPassRewardAnimationItemController> AnimationController;
    Handle<UIInventoryItemAnimationController> InventoryItemAnimationController;
    std::vector<Handle<Graphic>> Selection;
    // Both are black and differ only in opacity: 0.5 hides half of what lies behind, 0.1 a tenth.
    Color LockedStateLockedBackColor{0, 0, 0, 0.5f}, NormalStateLockedBackColor{0, 0, 0, 0.1f};
    bool SupportsSkinsBlackoutSprite = false;
    std::string NormalGroupId = "normal", BuyGoldPassGroupId = "buy", GotGroupId = "got", LockedGroupId = "locked",
                LockedNoGoldenPassBoughtGroupId = "locked_no_pass";

    // State and Data, like _defaultIconSize, are left out of the class description below, so they
    // are runtime values and not described fields.
    States State = States::None;
    Ref<PassRewardData> Data;

    void Refresh(const Ref<IScrollItemData>& value) override;
    // The pass row calls this directly and passes its rewards on without a null check, so passData
    // can be null for a level that lacks a reward on this line.
    void RefreshItem(const Ref<PassRewardData>& passData, bool hasGoldPass);
    // The helpers take the reward by reference, so a null one has to be dealt with before they are
    // called.
    void SetupBack(const PassRewardData& data);
    void SetupClaimButton(const PassRewardData& data);
    void ControlIconLock(bool isFree, bool hasGoldPass);
    void SetCountV2Text(const PassRewardData& data);
    void SetBlackoutSpriteEnabled(const PassRewardData& data, bool enabled);
    virtual void SetupBlackoutSprite(const PassRewardData& data, States state, bool firstNotMaxProgressItem);
    virtual void SetupIcon(const PassRewardData& data);
    virtual void SetupCountName(const PassRewardData& data);
    virtual void ControlInfoButton(const PassRewardData& data);
    virtual void ShowHideSelection(bool active);
    virtual void PlayClaimAnimation(Callback<void()> completed);

private:
    void ShowState(const PassRewardData& data, bool hasGoldPass);
    void SetupCard(const PassRewardData& data);
    void EnableButton(bool enabled);
    Vector2 _defaultIconSize;

    BOOST_DESCRIBE_CLASS(UIPassBaseItem, (UIScrollItem),
                         (Back, Icon, SkinIcon, SkinBorder, RarityActionIcon, LockIcon, BlackoutSprite,
                          DarkMatterBlackoutSprite, SkinsBlackoutSprite, ItemButton, InfoButton, GetButton,
                          GetButtonText, CountText, ClaimedText, NameText, CardNameText, CountV2Text, IconRotation,
                          AnimationController, InventoryItemAnimationController, Selection, LockedStateLockedBackColor,
                          NormalStateLockedBackColor, SupportsSkinsBlackoutSprite, NormalGroupId, BuyGoldPassGroupId,
                          GotGroupId, LockedGroupId, LockedNoGoldenPassBoughtGroupId),
                         (), ())
};

class UIPassGoldItem : public UIPassBaseItem {
    // Adds no fields or overrides; it is a distinct type with the behaviour of its base.
    BOOST_DESCRIBE_CLASS(UIPassGoldItem, (UIPassBaseItem), (), (), ())
};

class UIActivateGoldPassPassGoldItem : public UIScrollItem { // the same cell in a list
public:
    // Typed as the base cell, so a UIPassGoldItem fits here too.
    Handle<UIPassBaseItem> Item;
    void Refresh(const Ref<IScrollItemData>& data) override;
    BOOST_DESCRIBE_CLASS(UIActivateGoldPassPassGoldItem, (UIScrollItem), (Item), (), ())
};

class UIPassItemProgress : public Component { // the bar that leads from one level to the next
public:
    Handle<Image> Progress;
    float MinProgresWidth = 0, MaxProgresWidth = 0;
    // The pass row hands over ProgressData.ProgressValue without clamping it, so the value must
    // already be in range.
    void SetProgress(float progress); // 0 to 1
    BOOST_DESCRIBE_CLASS(UIPassItemProgress, (Component), (Progress, MinProgresWidth, MaxProgresWidth), (), ())
};

} // namespace orvanta
