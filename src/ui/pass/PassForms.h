/*
 * Declares three independent forms on one pattern: handles to scene parts, events for the outside,
 * and small click handlers that raise them. A caller fills a form through Setup, SetupForm or one
 * of the token text setters, then listens to its events for the outcome. Boost.Describe lists the
 * handles and click handlers, so a renamed member also changes the name that reflection sees.
 */
#pragma once
// The small windows of the season pass.

#include "engine/draw/Texture.h"
#include "model/world/PassRewardData.h"
#include "ui/forms/UIForm.h"

namespace orvanta {

class Image;
class OrvantaPassActivateWidgetModel;
class RawImage;
class UIPassBaseItem;
class UIPassPremiumRewardInfoItem;
class UIScrollList;
class ZO_Btn;
class ZoText;

class UIFormPassSeasonStarted : public UIForm { // A new season has begun.
public:
    static constexpr float SpinnerStep = -24, SpinnerStepTime = 0.06f; // degrees; real seconds

    ~UIFormPassSeasonStarted() override;
    void OnFrame() override;
    void OnRemoved() override;
    // SeasonCompletedEvent comes from the counter and not from a click, when the season's time
    // runs out.
    UIAction<> CloseEvent, ParticipateEvent, SeasonCompletedEvent;

    Handle<ZoText> TitleSprite, SeasonTillSprite, SeasonNameSprite;
    // A template: ShowHints copies it under HintsRoot once for each entry of the hint data.
    Handle<UIPassPremiumRewardInfoItem> Hint;
    Handle<Transform> HintsRoot;
    Handle<ZO_Btn> ParticipateButton;
    Handle<RawImage> SeasonLogo;
    Handle<SceneObject> SeasonLogoGlow;
    Handle<Image> Spinner;

    void Setup();
    void OnCloseClicked() { InvokeUIAction(CloseEvent); }
    void ParticipateButtonClicked() { InvokeUIAction(ParticipateEvent); }

private:
    void ShowHints();
    void ShowLogo(bool loaded);
    void OnLogoLoaded(int32_t season, const Handle<Texture>& picture);
    void OnTimeBecameInThePast(ZoText& text);
    // In real time; starting at 0 makes the first step due at once.
    float _nextSpinnerStep = 0;
    // True while the logo is awaited; OnFrame does nothing otherwise.
    bool _spins = false;
    BOOST_DESCRIBE_CLASS(UIFormPassSeasonStarted, (UIForm),
                         (TitleSprite, SeasonTillSprite, SeasonNameSprite, Hint, HintsRoot, ParticipateButton,
                          SeasonLogo, SeasonLogoGlow, Spinner, OnCloseClicked, ParticipateButtonClicked),
                         (), ())
};

class UIFormBuyGoldPass : public UIForm { // A reward, and what the premium lines would add to it.
public:
    using Passes = std::vector<Ref<OrvantaPassActivateWidgetModel>>;
    ~UIFormBuyGoldPass() override;
    void OnEnable() override;
    void OnDisable() override;
    // Carries the item widget shown in the form, not the reward record.
    UIAction<UIPassBaseItem*> OnOkClickedEvent;
    UIAction<> GoldActivateWithTokensEvent, OnCloseClickedEvent;

    Handle<UIPassBaseItem> ItemToClaim;
    Handle<ZoText> TitleSprite, YourRewardsLabel, ActivateGoldenPassLabel, LoadingTextSprite, HaveTokensButtonText;
    Handle<ZO_Btn> OkButton, GoldActivateWithTokenButton;
    Handle<UIScrollList> ItemsScroll;
    // Shown when the rewards do not fit and the scroll can move.
    Handle<SceneObject> ShadowsScrollButtonsGroup;

    // The passes decide the token button and the text about what is missing; goldPassItems go to
    // the scroll. The status of baseItemToClaim is changed during the call and restored before it
    // returns.
    void SetupForm(const Ref<PassRewardData>& baseItemToClaim, const ScrollItems& goldPassItems, const Passes& passes);
    // SetupForm leads to the message being hidden but does not show it, so a caller that wants it
    // must show it first.
    void ShowHideLoadingMessage(bool show);
    void OnOkButtonClicked();
    void OnActivateWithTokenButtonClicked() { InvokeUIAction(GoldActivateWithTokensEvent); }
    void CloseClicked() { InvokeUIAction(OnCloseClickedEvent); }

private:
    void ShowRewards(const ScrollItems& rewards);
    void ShowTokens(const Passes& passes);
    static std::string Describe(const Passes& passes);
    void OnPopulated(UIScrollList& scroll);
    BOOST_DESCRIBE_CLASS(UIFormBuyGoldPass, (UIForm),
                         (ItemToClaim, TitleSprite, YourRewardsLabel, ActivateGoldenPassLabel, LoadingTextSprite,
                          HaveTokensButtonText, OkButton, GoldActivateWithTokenButton, ItemsScroll,
                          ShadowsScrollButtonsGroup, OnOkButtonClicked, OnActivateWithTokenButtonClicked, CloseClicked),
                         (), ())
};

class UIFormGotPassTokenGift : public UIForm { // Pass tokens have come, as a gift or bought.
public:
    ~UIFormGotPassTokenGift() override;
    void OnEnable() override;
    UIAction<> OnOkClickedEvent, OnCloseClickedEvent;
    Handle<ZO_Btn> ButtonClose, ButtonOk;
    Handle<ZoText> TitleText, UpLabel, BottomLabel;

    void SetYouGotGiftFromText(std::string_view userName);
    // The two setters are alternatives that write the same label, so the later call wins.
    void SetYouBoughtTokensText(int32_t count, int32_t totalCount);
    void OnOkClicked() { InvokeUIAction(OnOkClickedEvent); }
    void OnCloseClicked() { InvokeUIAction(OnCloseClickedEvent); }

private:
    BOOST_DESCRIBE_CLASS(UIFormGotPassTokenGift, (UIForm),
                         (ButtonClose, ButtonOk, TitleText, UpLabel, BottomLabel, OnOkClicked, OnCloseClicked), (), ())
};

} // namespace orvanta
