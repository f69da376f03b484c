/*
 * Declares the embassy sheet and its offer card. The card adds skin images, a rotating icon and a
 * claim animation to the common port card, and reports clicks through static events that carry the
 * card itself.
 */
#pragma once

#include "features/pass/EmbassyRewardData.h"
#include "ui/port/UIPortItemWidget.h"
#include "visuals/animation/Rotators.h"

namespace orvanta {

class UIPassRewardAnimationItemController;

class UIEmbassyItemWidget : public UIPortItemWidget { // an offer of the embassy, of any kind of reward
public:
    ~UIEmbassyItemWidget() override;
    void OnCreate() override;
    // The last two ask what a box and a pack of cards hold.
    inline static Event<UIEmbassyItemWidget&> OnClickedEvent, OnInfoClickedEvent, OnCardInfoClickedEvent;

    Handle<ZoText> Count;
    // Each may be missing in a layout; the drawing code checks them and then leaves that part out.
    Handle<Image> HeroSkinIcon, ShipSkinIcon, SkinBorder;
    Handle<RotatorXYZ> IconRotation; // of dark matter
    Handle<UIPassRewardAnimationItemController> ClaimAnimationController;
    // The icon size before any crystal resizing. An x of 0 means that it has not been measured
    // yet.
    Vector2 defaultIconSize;

    // Null when the card holds no data or data of another type, so callers check it before use.
    Ref<EmbassyRewardData> Data() const { return As<EmbassyRewardData>(ScrollItemData); }
    void Refresh(const Ref<IScrollItemData>& item) override;
    void InfoClicked() override;
    // The callback is taken over by value and moved on to the controller.
    void PlayClaimAnimation(Callback<void()> completed);
    // Depends on the reward type alone and needs no card.
    static bool CanShowInfoButton(PassRewardType rewardType);

private:
    void Clicked() override { OnClickedEvent(*this); }
    void InitializeDefaults();
    void SetupIcon(const EmbassyRewardData& offer);
    void CustomSkinIconSetup(const EmbassyRewardData& offer);
    void SetupCountName(const EmbassyRewardData& offer);
    void ControlInfoButton(const EmbassyRewardData& offer);
    void ControlLocked(const EmbassyRewardData& offer);
    BOOST_DESCRIBE_CLASS(UIEmbassyItemWidget, (UIPortItemWidget),
                         (Count, HeroSkinIcon, ShipSkinIcon, SkinBorder, IconRotation, ClaimAnimationController), (),
                         ())
};

class UIEmbassyContentWidget : public UIPortContentWidget {
public:
    ~UIEmbassyContentWidget() override;
    // Raised from TimeHasCome; the port form listens to it and passes it on as its own action.
    inline static Event<> OnNextEmbassyTimeBecameInThePastEvent;
    void OnEnable() override;
    void Refresh(const ScrollItems& offers);

private:
    void TimeHasCome() override { OnNextEmbassyTimeBecameInThePastEvent(); }
    BOOST_DESCRIBE_CLASS(UIEmbassyContentWidget, (UIPortContentWidget), (), (), ())
};

} // namespace orvanta
