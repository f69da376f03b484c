/*
 * Declares the season pass sheet, which displays levels and reports presses without acting on
 * them. The owner calls Refresh with the pass data; the widget keeps that data and the current
 * level, and answers index lookups from them. Its events are static, so a listener subscribes once
 * for all decks rather than to one instance.
 */
#pragma once

#include "ui/forms/UIBase.h"
#include "ui/scroll/ZoSimpleHScroll.h"

namespace orvanta {

class OrvantaPassData;
class PassItemData;
class RawImage;
class ZO_Btn;
class ZoText;
enum class PassItemType : int32_t;

// The sheet of the season pass: its levels side by side, and the buttons that activate the premium lines. It only tells
// what was pressed.
class UIPassDeckWidget : public UIBase {
public:
    // These two carry the deck that raised them, which lets a listener tell several decks apart.
    inline static Event<UIPassDeckWidget&> OnActivateClickedEvent, OnPassItemsScrollBeginDragEvent;
    inline static Event<RectTransform&, PassItemType> OnGoldPassInfoClickedEvent;
    // Raised when the current level's RewardId changes, and for the first level set; a refresh
    // that keeps the id is silent.
    inline static Event<PassItemData&> OnFirstNotMaxedProgressOrMaxAvailableItemChangedEvent;

    ~UIPassDeckWidget() override;
    void OnCreate() override;
    void OnEnable() override;
    void OnRemoved() override;

    Handle<ZoSimpleHScroll> Scroll;
    Handle<ZO_Btn> GoldenActivateButton, DiamondActivateButton;
    Handle<ZoText> GoldenActivatedLabel, DiamondActivatedLabel, DiamondLockedLabel, GoldPassLabel, BasePassLabel,
        PremiumRewardsLabel, SeasonName, SeasonNumber, GoldenPromoText, DiamondPromoText;
    Handle<RectTransform> FreeInfoButton, GoldInfoButton, DiamondInfoButton;
    Handle<SceneObject> GoldenPromo, DiamondPromo;
    Handle<RawImage> SeasonLogo; // What the season is about, as the window that announces it shows it.
    // The first picks the premium label without the player's name; the second makes the current
    // level's slot scale differ from the others.
    bool IsPremiumRewardsShortFormat = false, IsNeedOverrideScale = false;

    void Refresh(const Ref<OrvantaPassData>& data, int32_t passRewardIdToPoint); // -1 points at none.
    // Stores the data and rebuilds the scroll when the number of levels has changed; the overload
    // without arguments only redraws the items. Unlike Refresh, it doesn't check the data for
    // null.
    void RefreshScroll(const Ref<OrvantaPassData>& data, int32_t passRewardIdToPoint);
    void RefreshScroll();
    void CheckActivateButtonActivity(const std::vector<PassItemType>& passes);
    void CheckPromoPass();
    void ScrollTo(int32_t index, bool instantly);
    void ScrollToFirstCanClaimOrDefaultDataIndex();
    int32_t GetDataIndex(int32_t rewardId) const; // All three give -1 for none.
    int32_t GetFirstCanClaimOrDefaultDataIndex() const;
    int32_t GetIndexByItemName(const std::string& itemName) const;
    UIScrollItem* GetCenterScrollItemData() const;
    // Null until data with a current level has been set, so check it before use.
    const Ref<PassItemData>& FirstNotMaxedProgressOrMaxAvailableItem() const { return _currentLevel; }

    // Carries the deck but no pass type, so a listener can't learn from the event which activate
    // button was pressed.
    void OnActivateClicked() { OnActivateClickedEvent(*this); }
    void OnFreePassInfoClicked();
    void OnGoldPassInfoClicked();
    void OnDiamondPassInfoClicked();

private:
    void Listen(bool listen);
    void ShowLogo(int32_t season);
    void SetCurrentLevel(const Ref<PassItemData>& level);
    void OnBeginDrag() { OnPassItemsScrollBeginDragEvent(*this); }
    void OnUpdateItem(int32_t index, ZoSimpleHScroll::ScrollData& slot);
    // The signal's content is ignored: its arrival is enough, as CheckPromoPass reads the promo
    // state itself.
    template <class Signal> void OnPromoElapsed(const Signal&) { CheckPromoPass(); }

    // The lookups and OnUpdateItem read this, so it is replaced before the scroll is touched.
    Ref<OrvantaPassData> _data;
    Ref<PassItemData> _currentLevel;
    // The season last requested, whether or not its picture has arrived; late pictures are
    // compared with it.
    int32_t _logoSeason = 0;
    bool _listens = false;

    BOOST_DESCRIBE_CLASS(UIPassDeckWidget, (UIBase),
                         (Scroll, GoldenActivateButton, DiamondActivateButton, GoldenActivatedLabel,
                          DiamondActivatedLabel, DiamondLockedLabel, GoldPassLabel, BasePassLabel, PremiumRewardsLabel,
                          SeasonName, SeasonNumber, GoldenPromoText, DiamondPromoText, FreeInfoButton, GoldInfoButton,
                          DiamondInfoButton, GoldenPromo, DiamondPromo, SeasonLogo, IsPremiumRewardsShortFormat,
                          IsNeedOverrideScale, OnActivateClicked, OnFreePassInfoClicked, OnGoldPassInfoClicked,
                          OnDiamondPassInfoClicked),
                         (), ())
};

} // namespace orvanta
