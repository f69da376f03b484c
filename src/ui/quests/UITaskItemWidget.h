/*
 * Shows one quest as a row of a scroll list, and one step of the video ladder as a small widget of
 * its own. The list feeds a row through Refresh, and all that the row displays follows from that
 * quest. Beyond this, outside code may start the star animation and read or replace the text of
 * the reward counter. The callback of that animation is the one thing to watch, as rows come and
 * go while it runs.
 */
#pragma once

#include "features/events/SpecialEventsHelper.h"
#include "tools/quests/QuestDetails.h"
#include "ui/quests/ITaskWidget.h"
#include "ui/scroll/UIScrollItem.h"

namespace orvanta {

class Image;
class UIMaskableGraphicAnimator;
class ZO_Btn;
class ZoText;

class UITaskItemWidget : public UIScrollItem, public IAchievementTaskItemWidget { // one row of the player's tasks
public:
    ~UITaskItemWidget() override;

    Handle<SceneObject> recommendedTextGroup, achievementsTextGroup, rewardGroup, iconGroup, backgroundGroup,
        achievementsCompleteGroup, PlatformButton, RewardWaits, repeatableGroup, starsGroup;
    Handle<ZoText> Title, Description, CompletedText, AchievementsText, RecommendedText, RewardsLabel, ProgressText,
        AchievementCompletedText, RewardCounter, OtherGoods;
    Handle<ZO_Btn> ClaimButton, OfferChallengeButton, OptionalStepButton, WayButton;
    Handle<Image> RepeatableFinished, RepeatableNotFinished, ProgressFill, RewardIcon, Picture;
    // The sprite for a quest that pays spice; quests of an event take theirs from the icon
    // mapping.
    std::string GemsRewardIconId;
    Handle<UIMaskableGraphicAnimator> StarsAnimator;
    // Index i is the same star in both lists, counted from 0, so their order has to match.
    std::vector<Handle<SceneObject>> AchievementStars, AchievementStarsInactive; // lit, unlit

    void Refresh(const Ref<IScrollItemData>& data) override;
    void UpdateAchievement(const QuestDetails& quest);
    void ActivateStars(const QuestDetails& quest);
    void SetRepeatableValue(bool repeatable, bool finished);
    void RefreshRewardCounter(const QuestDetails& quest);
    void ResetStarsZoomAndAlpha();
    // The callback receives param, so one function can serve several rows.
    void AnimateStars(const QuestDetails& quest, Callback<void(int32_t)> starsAnimationCompleted, int32_t param);
    void ClearStarsAnimatorCallback();
    // Leaving the view and being disabled both drop the callback, so whoever waits for the stars
    // must not count on being called.
    void OnWidgetBecomeInvisible() override { ClearStarsAnimatorCallback(); }
    void OnDisable() override { ClearStarsAnimatorCallback(); }
    // The receiver is named by a string, so renaming it there breaks this click without an error
    // from the compiler.
    void OnGP() { GetSceneObject().CallUpwards("OnAchievements", Ref<Component>(this)); }
    std::string GetRewardCounterText() const override;
    void SetRewardCounterText(std::string_view text) override;
    SceneObject* GetIconGroup() const override { return iconGroup.Get(); }

private:
    void LocalizeLocalizableTextSprites();
    void ShowClaim(const QuestDetails& quest);

    BOOST_DESCRIBE_CLASS(UITaskItemWidget, (UIScrollItem),
                         (recommendedTextGroup, achievementsTextGroup, rewardGroup, iconGroup, backgroundGroup,
                          achievementsCompleteGroup, PlatformButton, RewardWaits, repeatableGroup, starsGroup, Title,
                          Description, CompletedText, AchievementsText, RecommendedText, RewardsLabel, ProgressText,
                          AchievementCompletedText, RewardCounter, OtherGoods, ClaimButton, OfferChallengeButton,
                          OptionalStepButton, WayButton, RepeatableFinished, RepeatableNotFinished, ProgressFill,
                          RewardIcon, Picture, GemsRewardIconId, StarsAnimator, AchievementStars,
                          AchievementStarsInactive, OnGP),
                         (), ())
};

class UIVideoRewardStepWidget : public UIBase { // one video of the ladder, and what it brings
public:
    Handle<ZoText> LabelText, RewardAmountText;
    Handle<Image> Icon;
    void SetGrayScale(bool value);
    BOOST_DESCRIBE_CLASS(UIVideoRewardStepWidget, (UIBase), (LabelText, RewardAmountText, Icon), (), ())
};

} // namespace orvanta
