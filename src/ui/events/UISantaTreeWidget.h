#pragma once

#include "features/events/ChristmasHelper.h"
#include "ui/forms/UIBase.h"
#include "ui/scroll/UIScrollItem.h"
#include "ui/scroll/ZoSimpleHScroll.h"

namespace orvanta {

class CostValueType;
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

class UISantaTreeProgress : public UIBase { // how far the player has come to the tree's next gift
public:
    ~UISantaTreeProgress() override;
    void Refresh(const SpecialEventItemData* nextOrMaxAvailableDataItem); // none: it is hidden

private:
    Handle<UIPassItemProgress> Progress;
    Handle<ZoText> Counter;
    BOOST_DESCRIBE_CLASS(UISantaTreeProgress, (UIBase), (), (), (Progress, Counter))
};

class UISantaTreeWidget : public UIBase { // the sheet of the holiday tree
public:
    ~UISantaTreeWidget() override;
    void OnCreate() override;
    void OnStart() override;
    void OnRemoved() override;

    UIAction<> OnScrollBeginDragEvent, OnDressUpEvent;
    UIAction<RectTransform*> OnInfoEvent; // the button
    void OnDressUpClick() { InvokeUIAction(OnDressUpEvent); }
    void OnInfoClick(ZO_Btn* button);

    void SetupLevelText(int32_t current, int32_t max);
    void SetupDressUpButtonText(const CostValueType& cost, bool isMaxed, bool isGrayScaled);
    void SetupOrnamentsCounter(const CostValueType& held);
    void RefreshIcon(const Ref<MapObject>& tree);
    void RefreshScroll(ChristmasHelper::Levels levels, bool forceReinit);
    void RefreshScroll(); // what is in view
    void PlayDressUpAnimation();
    void ScrollToFirstCanClaimOrDefaultDataIndex();
    int32_t GetFirstCanClaimOrDefaultDataIndex() const; // -1: none can be claimed, nor is one chosen

private:
    void OnUpdateItem(int32_t index, ZoSimpleHScroll::ScrollData& slot);
    void InitializeScroll(int32_t count);
    void ScrollTo(int32_t index, bool instantly);
    void OnBeginDrag() { InvokeUIAction(OnScrollBeginDragEvent); }
    int32_t GetIndexByItemName(const std::string& name) const;

    inline static bool _christmasOpenSoundPlayedThisSession = false;
    ChristmasHelper::Levels _items;
    Handle<UIRenderer3D> renderer;
    Handle<ZoText> levelCounter, ornaments;
    Handle<ZO_Btn> dressUpButton, infoButton;
    Handle<ZoSimpleHScroll> scroll;
    BOOST_DESCRIBE_CLASS(UISantaTreeWidget, (UIBase), (OnDressUpClick, OnInfoClick), (),
                         (renderer, levelCounter, ornaments, dressUpButton, infoButton, scroll))
};

} // namespace orvanta
