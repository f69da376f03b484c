#pragma once

#include "features/events/ChristmasHelper.h"
#include "ui/forms/UIBase.h"
#include "ui/scroll/UIScrollItem.h"
#include "ui/scroll/ZoSimpleHScroll.h"

namespace orvanta {

class Image;
class MapObject;
class RawImage;
class UIPassItemProgress;
class UIPassRewardItem;
class UIRenderer3D;
class ZO_Btn;
class ZoText;

class UISantaTreeScrollItem : public UIScrollItem { // a level of the tree: how the tree looks then, and its gift
public:
    ~UISantaTreeScrollItem() override;
    void Refresh(const Ref<IScrollItemData>& data) override;
    void OnFrame() override;

private:
    void KeepTheSizeOfTheTree();
    void ShowLogo(const SpecialEventItemData& level);
    void SetupRenderer(const std::string& code);

    Handle<UIPassRewardItem> passRewardItem;
    Handle<UIPassItemProgress> progress;
    Handle<ZoText> levelCounter;
    Handle<Image> treeIcon, LeftLogoIconGlow;
    Handle<RawImage> LeftLogoIcon;
    Handle<UIRenderer3D> uiRenderer;
    std::string _logoId;
    Vector2 _logoSize;
    float _treeScale = 1;
    BOOST_DESCRIBE_CLASS(UISantaTreeScrollItem, (UIScrollItem), (), (),
                         (passRewardItem, progress, levelCounter, treeIcon, LeftLogoIconGlow, LeftLogoIcon, uiRenderer))
};

class UISantaTreeWidget : public UIBase { // the sheet of the holiday tree
public:
    ~UISantaTreeWidget() override;
    void OnCreate() override;
    void OnStart() override;
    void OnRemoved() override;

    UIAction<> OnScrollBeginDragEvent, OnDressUpEvent, OnHelpEvent;
    UIAction<> OnSantaTreeStateChangedEvent, OnHelpTimePassedEvent; // The holiday began or ended. He may ask again.
    UIAction<RectTransform*> OnInfoEvent;                           // the button
    void OnDressUpClick() { InvokeUIAction(OnDressUpEvent); }
    void OnHelpClick() { InvokeUIAction(OnHelpEvent); }
    void OnInfoClick(ZO_Btn* button);

    struct Look {
        std::string Level, Ornaments, NextLevel, Till, Price, Help;
        float NextProgress = 0; // 0 to 1
        bool CanDressUp = false, CanAsk = false;
    };
    void Refresh(const Look& look);
    void RefreshIcon(const Ref<MapObject>& tree);
    void RefreshScroll(ChristmasHelper::Levels levels, bool forceReinit);
    void RefreshScroll(); // what is in view
    void PlayDressUpAnimation();
    void ScrollToFirstCanClaimOrDefaultDataIndex();
    int32_t GetFirstCanClaimOrDefaultDataIndex() const; // -1: none can be claimed, nor is one chosen

private:
    void OnUpdateItem(int32_t index, ZoSimpleHScroll::ScrollData& slot);
    void OnTimePassed(ZoText& text);
    void OnBeginDrag() { InvokeUIAction(OnScrollBeginDragEvent); }
    int32_t GetIndexByItemName(const std::string& name) const;

    inline static bool _christmasOpenSoundPlayedThisSession = false;
    ChristmasHelper::Levels _items;
    Handle<UIRenderer3D> renderer;
    Handle<ZoText> levelCounter, ornaments, nextLevel, till;
    Handle<UIPassItemProgress> progress;
    Handle<ZO_Btn> dressUpButton, helpButton, infoButton;
    Handle<ZoSimpleHScroll> scroll;
    BOOST_DESCRIBE_CLASS(UISantaTreeWidget, (UIBase), (OnDressUpClick, OnHelpClick, OnInfoClick), (),
                         (renderer, levelCounter, ornaments, nextLevel, till, progress, dressUpButton, helpButton,
                          infoButton, scroll))
};

} // namespace orvanta
