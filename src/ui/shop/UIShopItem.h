/*
 * Declares a shop card that shows one ShopItemDetails and reports clicks and highlighting. The
 * base class holds the data, and Data gives a typed view of it; Refresh fills the scene handles
 * from it and picks a face. The two run slots and the private flags keep icon loading, flipping
 * and highlighting in step when the card is reused for another item.
 */
#pragma once

#include "engine/base/tasks/Cancellation.h"
#include "ui/scroll/UIScrollItem.h"
#include "ui/shop/ShopItemDetails.h"

namespace orvanta {

class Image;
class UIIconValueCostCounter;
class UIRenderer3D;
class ZO_Btn;
class ZoFontStyle;
class ZoText;

// A card of the shop. Its faces are logical groups: "normal", "locked", "info" and "subcategory".
class UIShopItem : public UIScrollItem {
public:
    UIShopItem();
    ~UIShopItem() override;

    // Raised from OnLateFrame after a refresh, with true or false for the item's Highlight. It is
    // static and shared by the cards, so listeners tell them apart by the first argument.
    inline static Event<UIShopItem&, bool> OnShopItemHighlightedEvent;

    Handle<SceneObject> Root, Selection, InfoButton, Facts, Price, Experience, IncreaseCounter, UnlockersCounter, Hot,
        Sale;
    Handle<ZoText> Title, SecondLine, TimerText, AvailableCounter, ExperienceText, IncreaseText, UnlockersText,
        LockedLine1, LockedLine2, InfoText, SaleCaption, OldAmount, BonusTime;
    Handle<UIIconValueCostCounter> Cost;
    Handle<ZoFontStyle> AffordableStyle, UnaffordableStyle;
    Handle<ZO_Btn> ItemButton;
    Handle<UIRenderer3D> Model;
    Handle<Image> SubcategoryIcon;

    // Null if there is no data or it is of another type, so callers test it before use. The
    // pointer belongs to ScrollItemData and must not be kept beyond a change of data.
    ShopItemDetails* Data() const { return dynamic_cast<ShopItemDetails*>(ScrollItemData.get()); }
    void Refresh(const Ref<IScrollItemData>& data) override;
    void OnLateFrame() override;
    void OnDisable() override;
    void OnWidgetBecomeVisible() override { Root->SetActive(true); }
    void OnWidgetBecomeInvisible() override { Root->SetActive(false); }
    void Click();
    void SubcategoryClick() { Click(); }
    void FlippClick();

    static bool SetImageFromAtlas(Image* target, const ShopItemDetails* data, std::string_view manualMappedIconId,
                                  bool resizeTargetByNativeSize, bool applyCustomPivot);

private:
    void ShowFace(std::string_view face);
    // The turned side outranks the lock: a locked item whose Flipped is set shows "info", and
    // "locked" again once it is turned back.
    void ShowFace(const ShopItemDetails& item) {
        ShowFace(item.Flipped ? "info" : item.IsLocked() ? "locked" : "normal");
    }
    void ShowFacts(const ShopItemDetails& item);
    void ShowSale(const ShopItemDetails& item);
    void ShowPrice(const ShopItemDetails& item);
    Task<> LoadIcon(int32_t code, ShopCategory category, CancellationToken token);
    Task<> Flip(CancellationToken token);
    void EndFlip();

    RunSlot _iconLoad, _flip;
    // The item code whose icon is being loaded, or -1 if none is.
    int32_t _refreshingIconCode = -1;
    // _isFlipping blocks clicks and a second flip until the running one ends or EndFlip clears it.
    bool _needToControlSelection = false, _isFlipping = false;

    BOOST_DESCRIBE_CLASS(UIShopItem, (UIScrollItem),
                         (Root, Selection, InfoButton, Facts, Price, Experience, IncreaseCounter, UnlockersCounter, Hot,
                          Sale, SaleCaption, OldAmount, BonusTime, Title, SecondLine, TimerText, AvailableCounter,
                          ExperienceText, IncreaseText, UnlockersText, LockedLine1, LockedLine2, InfoText, Cost,
                          AffordableStyle, UnaffordableStyle, ItemButton, Model, SubcategoryIcon, Click,
                          SubcategoryClick, FlippClick),
                         (), ())
};

} // namespace orvanta
