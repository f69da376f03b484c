/*
 * Declares the three layers of the growth fund sheet: the deck has a scroll list, the list shows a
 * row for a step, and the row makes a small widget for each reward from its template. Data goes
 * down through Refresh, and clicks come back up through the static OnClaimClickedEvent and the UI
 * actions of the deck. The deck and the reward widget keep their running sequence so that a new
 * animation or their removal can stop it.
 */
#pragma once

#include "features/pass/GrowthFundData.h"
#include "ui/forms/UIBase.h"
#include "ui/scroll/UIScrollItem.h"

namespace orvanta {

// Names are enough here, as the members are only handles and references; the destructors are
// defined in the source file, where more of these types are complete.
class CanvasGroup;
class Image;
class ParticleSystem;
class ProgressBarViewModelHolder;
class TweenSequence;
class UIRenderer3D;
class UIScrollList;
class ZOBtnStyle;
class ZO_Btn;
class ZoFontStyle;
class ZoText;

class UIGrowthFundScrollItemReward : public Component { // one good of a step
public:
    ~UIGrowthFundScrollItemReward() override;
    void OnRemoved() override;
    void Initialize(std::string_view iconId, std::string_view value, bool claimed);
    void Claim(); // Copies of the icon and of the amount float off.

    Handle<Image> Icon;
    Handle<ZoText> Text;
    Handle<SceneObject> ClaimMark;

private:
    // Null until the first Claim.
    Ref<TweenSequence> _sequence;
    BOOST_DESCRIBE_CLASS(UIGrowthFundScrollItemReward, (Component), (Icon, Text, ClaimMark), (), ())
};

class UIGrowthFundScrollItem : public UIScrollItem { // one step of the growth fund
public:
    ~UIGrowthFundScrollItem() override;
    void OnStart() override;

    // Static, so the deck subscribes once and not to each row; if two decks were alive, both would
    // hear every click.
    inline static Event<const Ref<GrowthFundItemData>&> OnClaimClickedEvent;
    Handle<ZoText> LevelText, InfoText, ProgressText, ClaimedText;
    Handle<RectTransform> RewardContainer;
    // SetRewards copies this into RewardContainer, and without either of the two it shows no
    // rewards.
    Handle<UIGrowthFundScrollItemReward> RewardTemplate;
    Handle<SceneObject> ProgressBarRoot, ClaimedIcon;
    Handle<ProgressBarViewModelHolder> ProgressBar;
    Handle<ZO_Btn> ClaimButton;
    Handle<ZOBtnStyle> AvailableStyle, LockedStyle;
    Handle<ZoFontStyle> AvailableTextStyle, LockedTextStyle;
    // Alpha is 0.6 for a claimed step and 1 for the others.
    Handle<CanvasGroup> DimmedGroup;

    void Refresh(const Ref<IScrollItemData>& data) override;
    void SetProgressBar(int32_t expRequired, int32_t expRequiredPrevious);
    void SetInfoText(int32_t levelRequired);
    void SetRewards(const std::vector<GrowthFundReward>& rewards, bool claimed);
    void SetClaimLayout(const GrowthFundItemData& item);
    void ActivateButton(bool gray);
    void OnClaimClick();
    void AnimateClaimAsync(Callback<void()> onComplete);

private:
    // The copies made by SetRewards, which destroys them before it makes new ones.
    std::vector<Handle<UIGrowthFundScrollItemReward>> _rewards;
    BOOST_DESCRIBE_CLASS(UIGrowthFundScrollItem, (UIScrollItem),
                         (LevelText, InfoText, ProgressText, ClaimedText, RewardContainer, RewardTemplate,
                          ProgressBarRoot, ClaimedIcon, ProgressBar, ClaimButton, AvailableStyle, LockedStyle,
                          AvailableTextStyle, LockedTextStyle, DimmedGroup, OnClaimClick),
                         (), ())
};

class UIGrowthFundDeckWidget : public UIBase { // the sheet of the growth fund
public:
    // Used for a smooth count; otherwise SetSpiceCounters takes 0.
    static constexpr float SpiceRefillDuration = 0.5f; // seconds

    ~UIGrowthFundDeckWidget() override;
    void OnCreate() override;
    void OnRemoved() override;

    UIAction<> ActivateEvent, FormClickEvent, ClaimClickEvent;
    Handle<ZoText> _titleText, _descriptionText, _spiceInfoText, _unrewardedSpiceCountText, _totalSpiceCountText,
        _promotionTitleText, _promotionValueText, _activatedText;
    Handle<UIRenderer3D> _npcRenderer;
    Handle<ParticleSystem> _spiceEffect;
    Handle<Image> _spiceIcon;
    Handle<SceneObject> _promotionLayout;
    Handle<ZO_Btn> _activateButton;
    Handle<UIScrollList> _itemList;

    // Null when the sheet has no button, so a caller has to check.
    RectTransform* ActivateButton() const;
    void Refresh(const Ref<GrowthFundData>& data);
    // Asks for the state of the fund itself, so it can be called alone after activation without
    // filling the list again.
    void SetActivateLayout();
    void ScrollTo(int32_t index, bool smooth);
    void SetSpiceCounters(int32_t unrewardedCount, int32_t rewardedCount, int32_t totalCount, bool smooth);
    void Claim(const GrowthFundItemData& item, Callback<void()> onComplete);
    void OnActivateClick() { InvokeUIAction(ActivateEvent); }
    void OnFormClick() { InvokeUIAction(FormClickEvent); }

private:
    void OnClaimClicked(const Ref<GrowthFundItemData>& item);
    void ShowSpice();

    // The first two move during a count, while the third takes its new value at once. With all at
    // 0, the first smooth count runs up from 0.
    int32_t _currentUnrewardedSpiceCount = 0, _currentRewardedSpiceCount = 0, _maxRewardedSpiceCount = 0;
    Ref<TweenSequence> _sequence;
    BOOST_DESCRIBE_CLASS(UIGrowthFundDeckWidget, (UIBase),
                         (_titleText, _descriptionText, _spiceInfoText, _unrewardedSpiceCountText, _totalSpiceCountText,
                          _promotionTitleText, _promotionValueText, _activatedText, _npcRenderer, _spiceEffect,
                          _spiceIcon, _promotionLayout, _activateButton, _itemList, OnActivateClick, OnFormClick),
                         (), ())
};

} // namespace orvanta
