/*
 * Fills a row of the task list from a quest. Refresh sets the fixed labels and hands the quest to
 * UpdateAchievement, which sets the stars, texts, progress, claim controls and reward counter in
 * turn. Stars have two paths: ActivateStars sets them at once, while AnimateStars lets
 * StarsAnimator lead from the previous count to the new one and report its end through a callback.
 * That callback lives in the animator and has to be cleared when the row goes out of use.
 */
#include "ui/quests/UITaskItemWidget.h"

#include "config/Icons.h"
#include "config/Names.h"
#include "core/services/StaticDependenciesHolder.h"
#include "engine/base/text/Format.h"
#include "engine/scene/Fields.h"
#include "engine/ui/Image.h"
#include "localisation/L10N.h"
#include "localisation/TextHelper.h"
#include "model/world/CostValueType.h"
#include "model/world/LibModel.h"
#include "platform/social/Social.h"
#include "ui/controls/UIExtentions.h"
#include "ui/forms/FormUtility.h"
#include "ui/motion/UIMaskableGraphicAnimator.h"
#include "ui/quests/TaskParts.h"

namespace orvanta {

static const Registered<UITaskItemWidget> taskItem;
static const Registered<UIVideoRewardStepWidget> videoRewardStep;

UITaskItemWidget::~UITaskItemWidget() = default;

using namespace TaskParts;

void UITaskItemWidget::Refresh(const Ref<IScrollItemData>& data) {
    UIScrollItem::Refresh(data);
    LocalizeLocalizableTextSprites();
    // Data of another type gets the labels only; the rest of the row stays as it was.
    if (const auto* quest = dynamic_cast<const QuestDetails*>(data.get())) UpdateAchievement(*quest);
}

void UITaskItemWidget::LocalizeLocalizableTextSprites() {
    const auto say = [](const Handle<ZoText>& text, std::string_view key) {
        // A template may leave a text out: an empty handle is skipped, here and for the buttons
        // below.
        if (text) text->SetText(L10N::GetLocalizedL10NInfo(key));
    };
    const auto label = [](const Handle<ZO_Btn>& button, std::string_view key) {
        if (button) button->SetText(L10N::GetLocalizedL10NInfo(key));
    };
    say(AchievementCompletedText, "fer_achievement_completed");
    say(AchievementsText, "ftm_achievements_text");
    say(RecommendedText, "ftm_recommended_achievements_text");
    say(RewardsLabel, "ftm_rewards_label_text");
    say(CompletedText, "ftm_completed");
    label(ClaimButton, "fer_claim_button_text");
    label(OptionalStepButton, "ftm_optional_button_text");
    // Shares its key with OptionalStepButton, so a change of that text shows on both.
    label(WayButton, "ftm_optional_button_text");
    label(OfferChallengeButton, "ftm_offer_challenge_button_text");
}

// The counter tells the spice, or what an event gives.
static std::string OtherGoodsOf(const QuestDetails& quest) {
    // Lists the rewards that the counter leaves out. An ordinary quest that gives 50 spice and 200
    // of another resource lists just the 200; if it belongs to an event that pays in that other
    // resource, it lists the 50 spice instead.
    std::string goods;
    for (const auto& [name, amount] : quest.reward) {
        // A reward whose name is no ResourceType gives an empty type and is dropped by the test
        // below.
        const auto type = EnumNamed<ResourceType>(name);
        const bool isCounted =
            type == (quest.IsSpecialEventQuest() ? quest.current_special_event_resource_type : ResourceType::spice);
        if (type && !isCounted && amount > 0 && !quest.Rewarded)
            goods += (goods.empty() ? "" : "  ") + CostValueType(amount, *type)
                                                       .GetCostWithTag(/*checkEnoughResources=*/false,
                                                                       /*iconFromRight=*/true, /*showPlus=*/true);
    }
    return goods;
}

void UITaskItemWidget::UpdateAchievement(const QuestDetails& quest) {
    // The animator starts over before ActivateStars runs, so that ActivateStars has the last word
    // on which stars show.
    ResetStarsZoomAndAlpha();
    Show(starsGroup, quest.Type != QuestType::earn_deduva);
    ActivateStars(quest);
    // Hidden at each update, so code that wants the button must show it after this call.
    Show(OfferChallengeButton, false);
    Say(Title, quest.Title);
    Say(Description, quest.Description);
    Say(OtherGoods, OtherGoodsOf(quest));
    ShowPicture(Picture, quest);
    Show(backgroundGroup, !quest.isAchievementsCompleteInfo);
    Show(achievementsCompleteGroup, quest.isAchievementsCompleteInfo);
    Show(PlatformButton, Holder::Social && Holder::Social->HasGameService());
    Show(recommendedTextGroup, quest.IsRecommended);
    Show(achievementsTextGroup, quest.first_not_recommended_achievement && !quest.isAchievementsCompleteInfo);
    const int32_t waiting = StaticDependenciesHolder::LibModel->Get(WorldSections::Quests, IntKey(quest.Id), "waiting");
    // Here "finished" means that the world holds a waiting count above 0 for this quest, whatever
    // its Status says.
    SetRepeatableValue(quest.Repeatable, waiting > 0);
    // A target below 1 gives an empty bar and so never divides by zero. The casts keep the
    // fraction: 3 of 4 fills 0.75, where whole numbers would give 0.
    if (ProgressFill)
        ProgressFill->SetFillAmount(quest.value_progress < 1 || quest.value_target < 1
                                        ? 0
                                        : float(quest.value_progress) / float(quest.value_target));
    Say(ProgressText, Format("{0}/{1}", TextHelper::ToDigitNumber(quest.value_progress),
                             TextHelper::ToDigitNumber(quest.value_target)));
    ShowClaim(quest);
    RefreshRewardCounter(quest);
}

void UITaskItemWidget::ShowClaim(const QuestDetails& quest) {
    const bool isFinished = quest.Status == QuestStatus::Finished, isOver = isFinished && quest.Rewarded;
    const bool waitsForStars = quest.Type == QuestType::achievement && !quest.Seen; // The list shows them first.
    Show(rewardGroup, !isOver);
    Show(AchievementCompletedText, isOver);
    // This line and the next share out the unrewarded quests: an achievement not yet seen shows
    // RewardWaits, the others ClaimButton, and no quest shows both.
    Show(RewardWaits, quest.IsUnrewarded() && waitsForStars);
    ShowButton(ClaimButton, quest.IsUnrewarded() && !waitsForStars, quest.Id);
    ShowButton(OptionalStepButton, !isFinished && quest.Type == QuestType::earn_deduva, quest.Id);
    ShowButton(WayButton, quest.HasWay && quest.Status == QuestStatus::Started, quest.Id);
}

void UITaskItemWidget::ActivateStars(const QuestDetails& quest) {
    // Until a finished quest has been seen or rewarded, the row keeps the old count, so the gain
    // is not given away before the animation. With PreviousStars 1 and Stars 2, one star is lit at
    // first and two once Seen is set.
    const bool showsOwn = quest.Status == QuestStatus::Finished && (quest.Rewarded || quest.Seen);
    const int32_t lit = showsOwn ? quest.Stars : quest.PreviousStars;
    for (size_t i = 0; i < AchievementStars.size(); ++i) Show(AchievementStars[i], int32_t(i) < lit);
    // Unlit stars are shown up to MaxStars, not just for the missing ones: 2 lit of 3 still has
    // three unlit objects active.
    for (size_t i = 0; i < AchievementStarsInactive.size(); ++i)
        Show(AchievementStarsInactive[i], int32_t(i) < quest.MaxStars);
}

void UITaskItemWidget::SetRepeatableValue(bool repeatable, bool finished) {
    Show(repeatableGroup, repeatable);
    Show(RepeatableFinished, finished);
    Show(RepeatableNotFinished, !finished);
}

void UITaskItemWidget::RefreshRewardCounter(const QuestDetails& quest) {
    const int32_t* spice = quest.reward.Find("spice");
    // With neither an event nor spice the group is hidden, and both branches below leave icon and
    // counter untouched.
    Show(iconGroup, quest.IsSpecialEventQuest() || spice != nullptr);
    if (quest.IsSpecialEventQuest()) {
        const auto* icon = GlobalConstants::FindIcon(GlobalConstants::ResourceTypeIconsMapping,
                                                     quest.current_special_event_resource_type);
        FormUtility::SetImageFromAtlas(RewardIcon.Get(), icon ? icon->Sprite : "");
        SetRewardCounterText(TextHelper::ToDigitNumber(quest.special_event_reward));
    } else if (spice) {
        // Without an id of its own the row keeps the picture that RewardIcon already has.
        if (!GemsRewardIconId.empty()) FormUtility::SetImageFromAtlas(RewardIcon.Get(), GemsRewardIconId);
        SetRewardCounterText(TextHelper::ToDigitNumber(*spice));
    }
}

std::string UITaskItemWidget::GetRewardCounterText() const {
    return RewardCounter ? std::string(RewardCounter->UnformattedText()) : "";
}

void UITaskItemWidget::SetRewardCounterText(std::string_view text) {
    Say(RewardCounter, text);
}

void UITaskItemWidget::ResetStarsZoomAndAlpha() {
    if (StarsAnimator) StarsAnimator->ReInit();
}

void UITaskItemWidget::AnimateStars(const QuestDetails& quest, Callback<void(int32_t)> starsAnimationCompleted,
                                    int32_t param) {
    // Without an animator the callback runs before this method returns, so a caller that waits for
    // it still moves on, but must be ready for it beforehand.
    if (!StarsAnimator) return starsAnimationCompleted(param);
    // Callback and parameter are set before UpdateObjects starts the change, so they are in place
    // whenever it ends.
    StarsAnimator->OnAnimationCompleted = std::move(starsAnimationCompleted);
    StarsAnimator->AnimationCompletedParam = param;
    // The starting count goes in first, so the animator can tell what was gained: from 1 to 3
    // there are two new stars.
    StarsAnimator->SetLastObjectsCount(quest.PreviousStars);
    StarsAnimator->UpdateObjects(quest.Stars);
}

void UITaskItemWidget::ClearStarsAnimatorCallback() {
    // Also lets go of whatever the callback had captured.
    if (StarsAnimator) StarsAnimator->OnAnimationCompleted = {};
}

// LabelText keeps its colour; only the icon and the amount turn grey.
void UIVideoRewardStepWidget::SetGrayScale(bool value) {
    UIExtentions::SetGrayScale(Icon.Get(), value);
    if (RewardAmountText) RewardAmountText->SetGrayScale(value);
}

} // namespace orvanta
