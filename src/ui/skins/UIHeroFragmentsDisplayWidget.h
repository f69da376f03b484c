/*
 * Shows the fragments a skin is collected from, together with its upgrade button, level and
 * description. A caller fills a HeroFragmentsData and gives it to Setup of the display widget,
 * which decides what is visible and passes the same data on to the fragment widget. The info panel
 * has a state of its own, driven by Show and Hide, and is closed at once when the widget is
 * disabled. Construct has to come before the first Setup with a skin, because the button's cost
 * comes from the cards helper.
 */
#pragma once

#include "features/skins/SkinsHelper.h"
#include "ui/forms/UIBase.h"

namespace orvanta {

class Animator;
class CanvasGroup;
class CardsHelper;
class Image;
class UISegmentedCardWidget;
class UITrigger;
class ZO_Btn;
class ZoFontStyle;
class ZoText;

struct HeroSkinFragmentItem {
    int32_t CardClassId = 0, FragmentNum = 0;
    int32_t Count = 0, TotalCount = 0; // The player has the first, and the next level takes the second.
    // Picks only the text style; CanUpgrade compares the two counts itself, so whoever fills the
    // item keeps the flag in step with them.
    bool IsMoreThanTotal = false;
    std::string Text;
};

struct HeroFragmentsData : RefCounted { // It tells of the look that is chosen on the card of a hero or of the ship.
    int32_t CardClassId = 0, HeroId = 0;
    SkinsHelper::SkinState SkinState{};
    bool LevelMaxed = false, NoSkinItem = false, InfoMode = false, IsWatchingProfile = false, Ship = false,
         IsOurProfile = false;
    std::vector<HeroSkinFragmentItem> Fragments;
    std::string NoSkinItemDescription;

    bool CanUpgrade() const;
    bool AtLeastOneFragmentEnough() const;
};

class UIHeroSkinFragmentItemWidget : public Component { // It shows a card in its segments, with a count for each.
public:
    ~UIHeroSkinFragmentItemWidget() override;
    Handle<CanvasGroup> RootAlphaGroup;
    Handle<UISegmentedCardWidget> Icon;
    Handle<Image> Border;
    Handle<ZoFontStyle> LessThenTotalStyle, MoreEqualThenTotalStyle;
    // Matched to Fragments by position, so the order of these texts is the order of the kinds in
    // the data.
    std::vector<Handle<ZoText>> FragmentsInfo;
    Handle<SceneObject> FameCounterLayout;
    Handle<ZoText> FameCounter;
    float jumpPower = 1, duration = 0.5f, startScale = 1, finishScale = 0.2f, finishAlpha = 0.5f, delay = 0;

    void Refresh(const Ref<HeroFragmentsData>& data);
    void StartFlyAnimation(const Vector3& target, Callback<void()> done); // A copy flies, and this one stays.
    void SetActiveTextCounters(bool enable);
    void SetEmptyText();

private:
    // Held for StartFlyAnimation, which sets up the flying copy from it after Refresh is over.
    Ref<HeroFragmentsData> _data;
    BOOST_DESCRIBE_CLASS(UIHeroSkinFragmentItemWidget, (Component),
                         (RootAlphaGroup, Icon, Border, LessThenTotalStyle, MoreEqualThenTotalStyle, FragmentsInfo,
                          FameCounterLayout, FameCounter, jumpPower, duration, startScale, finishScale, finishAlpha,
                          delay),
                         (), ())
};

class UIHeroFragmentsDisplayWidget : public UIBase { // It adds the upgrade button and the description of the skin.
public:
    ~UIHeroFragmentsDisplayWidget() override;
    // Keeps a bare pointer and owns nothing, so the helper has to outlive this widget's use of it.
    void Construct(CardsHelper& cardsHelper) { _cardsHelper = &cardsHelper; }
    void OnDisable() override;

    Handle<UIHeroSkinFragmentItemWidget> SkinFragmentsItem;
    Handle<ZO_Btn> UpgradeHeroSkinButton, HeroSkinInfoButton;
    Handle<Animator> InfoAnimator;
    Handle<CanvasGroup> HeroSkinInfoAlphaGroup;
    Handle<SceneObject> HeroSkinInfoTextsLayout;
    Handle<ZoText> HeroSkinInfoLevelText, HeroSkinInfoText;
    Handle<UITrigger> HeroSkinInfoTrigger;

    void Setup(const Ref<HeroFragmentsData>& data);
    const Ref<HeroFragmentsData>& Data() const { return _data; }
    int32_t SkinClassId() const { return _data ? _data->CardClassId : 0; }
    void SwitchOffActivity();
    bool HeroSkinInfoGroupIsShown() const { return _infoIsShown; }
    void Show();
    void Hide(bool instantly);
    void StartCardFragmentsAnimation(const Vector3& target, Callback<void()> done) {
        SkinFragmentsItem->StartFlyAnimation(target, std::move(done));
    }
    static int32_t GetNextHeroSkinLevel(int32_t skinClassId); // 0: there is none

private:
    void SetInfoShown(bool shown);

    CardsHelper* _cardsHelper = nullptr;
    Ref<HeroFragmentsData> _data;
    // Changed only in SetInfoShown; Hide reads it to slide out only a panel that is open.
    bool _infoIsShown = false;
    BOOST_DESCRIBE_CLASS(UIHeroFragmentsDisplayWidget, (UIBase),
                         (SkinFragmentsItem, UpgradeHeroSkinButton, HeroSkinInfoButton, InfoAnimator,
                          HeroSkinInfoAlphaGroup, HeroSkinInfoTextsLayout, HeroSkinInfoLevelText, HeroSkinInfoText,
                          HeroSkinInfoTrigger),
                         (), ())
};

} // namespace orvanta
