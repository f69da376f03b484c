/*
 * Taps on this shop cell become static events that carry the cell itself, so a listener needs no
 * link to a particular cell beforehand. Data comes in through Refresh, while the private setters
 * take the golden and the diamond line apart, the golden one together with the token data. The
 * fields and click handlers are also listed in the class description, which makes them available
 * by name at run time.
 */
#pragma once

#include "engine/base/Event.h"
#include "ui/scroll/UIScrollItem.h"

namespace orvanta {

class CanvasGroup;
class OrvantaPassPromoData;
class ShopItemDetails;
class UIShiny;
class ZO_Btn;
class ZoText;
struct ShopPassTokensData;

// The shop's cell of the season pass: what its premium lines give, and the tokens for the golden one.
class UIShopPassGiftWidget : public UIScrollItem {
public:
    struct Promo {
        Handle<SceneObject> Widget;
        Handle<ZoText> Title, Till;
        // Const covers the handles alone: the objects that they point to can still be changed from
        // here.
        void Show(bool isActive, std::string_view title, std::string_view till) const;
        BOOST_DESCRIBE_CLASS(Promo, (), (Widget, Title, Till), (), ())
    };
    // The macro below makes the enumerator names readable as text at run time, so renaming one
    // changes that text too.
    enum class PassState : int32_t { Locked = 0, NotActivated = 1, Activated = 2 }; // These name the logical groups.
    BOOST_DESCRIBE_NESTED_ENUM(PassState, Locked, NotActivated, Activated)
    using Clicked = Event<UIShopPassGiftWidget&>;
    // One set of events serves all cells for as long as the program runs. A listener tells the
    // cells apart by the argument, and one that can be destroyed earlier has to remove itself
    // first.
    inline static Clicked OnActivateEvent, OnBuyUnlimitedEvent, OnBuyLimitedEvent, OnGoldInfoClicked,
        OnDiamondInfoClicked, OnInfoEventActivatedStateUnlimited, OnInfoEventActivatedStateLimited;

    ~UIShopPassGiftWidget() override;
    void OnEnable() override;
    void OnDisable() override;

    Handle<ZO_Btn> goldActivateButton, diamondActivateButton, limitedTokensBuyButton, unlimitedTokensBuyButton;
    Handle<SceneObject> limitedBuyButtonEffect;
    Handle<ZoText> unlimitedTokensCount, limitedTokensCount, tokensDescription, diamondPassStateInfo, goldName,
        diamondName, limitedTokensName, unlimitedTokensName, goldProfits, diamondProfits;
    Handle<RectTransform> goldInfoButton, diamondInfoButton, infoPassTokensActivatedStateUnlimitedMarker,
        infoPassTokensActivatedStateLimitedMarker;
    Handle<CanvasGroup> diamondFade;
    Handle<UIShiny> diamondShine; // until the pass is bought
    Promo promoGolden, promoDiamond;

    Ref<ShopPassTokensData> Data() const;
    void Refresh(const Ref<IScrollItemData>& data) override;

    // The event carries the cell and nothing else, so a listener can't learn from it which of the
    // two activate buttons was tapped.
    void OnActivateButtonClickedHandler() { OnActivateEvent(*this); }
    void OnBuyUnlimitedButtonClickedHandler() { OnBuyUnlimitedEvent(*this); }
    void OnBuyLimitedButtonClickedHandler() { OnBuyLimitedEvent(*this); }
    void OnGoldInfoButtonClicked() { OnGoldInfoClicked(*this); }
    void OnDiamondInfoButtonClicked() { OnDiamondInfoClicked(*this); }
    void OnInfoButtonActivatedStateUnlimitedClickedHandler() { OnInfoEventActivatedStateUnlimited(*this); }
    void OnInfoButtonActivatedStateLimitedClickedHandler() { OnInfoEventActivatedStateLimited(*this); }

private:
    void SetGolden(const OrvantaPassPromoData& promo, const ShopPassTokensData& tokens);
    void SetDiamond(const OrvantaPassPromoData& promo);
    // It is absent from the description below, so it can't be looked up by name there.
    void TimeBecameInThePast(ZoText& sender);
    // A new member that is missing here still compiles, but code that walks the description won't
    // see it. A renamed one must be renamed here too, or the build fails.
    BOOST_DESCRIBE_CLASS(UIShopPassGiftWidget, (UIScrollItem),
                         (goldActivateButton, diamondActivateButton, limitedTokensBuyButton, unlimitedTokensBuyButton,
                          limitedBuyButtonEffect, unlimitedTokensCount, limitedTokensCount, tokensDescription,
                          diamondPassStateInfo, goldName, diamondName, limitedTokensName, unlimitedTokensName,
                          goldProfits, diamondProfits, goldInfoButton, diamondInfoButton,
                          infoPassTokensActivatedStateUnlimitedMarker, infoPassTokensActivatedStateLimitedMarker,
                          diamondFade, diamondShine, promoGolden, promoDiamond, OnActivateButtonClickedHandler,
                          OnBuyUnlimitedButtonClickedHandler, OnBuyLimitedButtonClickedHandler, OnGoldInfoButtonClicked,
                          OnDiamondInfoButtonClicked, OnInfoButtonActivatedStateUnlimitedClickedHandler,
                          OnInfoButtonActivatedStateLimitedClickedHandler),
                         (), ())
};

} // namespace orvanta
