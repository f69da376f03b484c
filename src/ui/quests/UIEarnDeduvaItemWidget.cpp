/*
 * Draws one row of a task list with one of two faces, an ordinary task or a ladder of videos.
 * Refresh stores the data, then Draw picks the logical group and hands the quest to DrawTask or
 * DrawVideos, which also read live numbers from LibModel. Draw runs again without new data when a
 * video row is enabled or its countdown ends, so a pass sets what is hidden as well as what is
 * shown. The row listens for ended countdowns just while a video is awaited, and stops at the
 * start of a draw and in OnRemoved.
 */
#include "ui/quests/UIEarnDeduvaItemWidget.h"

#include "config/ConfigConstants.h"
#include "config/Icons.h"
#include "config/Names.h"
#include "config/texts/FormEarnDeduvasConstants.h"
#include "core/services/StaticDependenciesHolder.h"
#include "engine/base/text/Format.h"
#include "engine/base/text/FormatOrAsIs.h"
#include "engine/scene/Fields.h"
#include "engine/ui/Image.h"
#include "engine/ui/RectTransform.h"
#include "localisation/TextHelper.h"
#include "model/world/LibModel.h"
#include "sync/queue/SyncQueue.h"
#include "ui/forms/FormUtility.h"
#include "ui/quests/TaskParts.h"
#include "ui/quests/UITaskItemWidget.h"

namespace orvanta {

using Texts = GlobalConstants::FormEarnDeduvasConstants;
using namespace TaskParts;

static const Registered<UIEarnDeduvaItemWidget> registered;

UIEarnDeduvaItemWidget::~UIEarnDeduvaItemWidget() = default;

// The state of the videos lives in the model and may have moved on since the last draw, so that
// row is drawn anew. Before the first data arrives the cast gives null and nothing happens.
void UIEarnDeduvaItemWidget::OnEnable() {
    const auto* quest = dynamic_cast<const QuestDetails*>(ScrollItemData.get());
    if (quest && quest->IsVideoAds()) Draw();
}

void UIEarnDeduvaItemWidget::OnRemoved() {
    ListenToTime(false);
    UIScrollItem::OnRemoved();
}

void UIEarnDeduvaItemWidget::ListenToTime(bool listen) {
    // Stores the new state and leaves if it is the old one, so repeated calls are harmless: the
    // handler is added at most once and removed only after it was added.
    if (std::exchange(_subscribeToTimeBecameInThePast, listen) == listen) return;
    const Callback<void(ZoText&)> handler(this, &UIEarnDeduvaItemWidget::OnTimeBecameInThePast);
    if (listen)
        ZoText::TimeBecameInThePast.Add(handler);
    else
        ZoText::TimeBecameInThePast.Remove(handler);
}

// The event is static and serves other texts too, so the row picks out its own label. Draw then
// asks the model again and does not assume that a video is ready.
void UIEarnDeduvaItemWidget::OnTimeBecameInThePast(ZoText& text) {
    if (&text == AvailableInLabel.Get()) Draw();
}

void UIEarnDeduvaItemWidget::Refresh(const Ref<IScrollItemData>& data) {
    UIScrollItem::Refresh(data);
    Draw();
}

void UIEarnDeduvaItemWidget::Draw() {
    const auto* quest = dynamic_cast<const QuestDetails*>(ScrollItemData.get());
    if (!quest) return;
    // The row may have been given another quest since the last draw; just DrawVideos switches the
    // listening on again.
    ListenToTime(false);
    Show(HeaderGroup, !quest->HeaderCustomText.empty());
    Say(HeaderText, quest->HeaderCustomText);
    DisableLogicalGroup(quest->IsVideoAds() ? NormalGroupId : VideoAdsGroupId);
    EnableLogicalGroup(quest->IsVideoAds() ? VideoAdsGroupId : NormalGroupId);
    if (quest->IsVideoAds())
        DrawVideos(*quest);
    else
        DrawTask(*quest);
}

// ---- A task

static int32_t OfQuest(const QuestDetails& quest, std::string_view key) {
    // Reads one number kept for this quest's id in the Quests section of the model; the row asks
    // for "waiting" and "at".
    return Holder::LibModel->Get(WorldSections::Quests, IntKey(quest.Id), key);
}

void UIEarnDeduvaItemWidget::DrawTask(const QuestDetails& quest) {
    Say(Title, quest.Description.empty() ? quest.Title : quest.Title + "\n" + quest.Description);
    ShowPicture(Picture, quest);
    if (ClaimButton) ClaimButton->SetText(Texts::ClaimButtonText);
    Say(CompleteText, Texts::AchievementCompleted);
    Say(AlwaysVisibleCompleteText, Texts::Completed);
    Say(RewardsText, Texts::Rewards);
    Say(RefreshText, Texts::RefreshIn);

    const bool rewardWaits = OfQuest(quest, "waiting") >= 1, isFinished = quest.Status == QuestStatus::Finished;
    // A repeatable task counts as done while its reward waits, whatever its status. For a task
    // done once, the status alone decides.
    const bool isDone = (quest.Repeatable && rewardWaits) || isFinished;
    Show(RepeatableGroup, !quest.DontShowFinished);
    Show(RepeatableFinished, isDone);
    Show(RepeatableNotFinished, !isDone);
    // The slider gives way when a countdown quest has a waiting reward, the case in which
    // ShowProgress may show CountdownGroup.
    Show(Slider, quest.has_progress && !(quest.countdown && rewardWaits));
    ShowButtons(quest, rewardWaits);
    ShowProgress(quest, rewardWaits);
    ShowReward(quest);
}

void UIEarnDeduvaItemWidget::ShowButtons(const QuestDetails& quest, bool rewardWaits) {
    const bool isFinished = quest.Status == QuestStatus::Finished, isOver = isFinished && quest.Rewarded;
    // A task done once that is marked always_visible, finished and rewarded. It can still offer
    // its optional step and has a completion text of its own, so CompleteText and RewardGroup stay
    // hidden for it.
    const bool staysForEver = quest.always_visible && !quest.Repeatable && isOver;
    const bool offersStep = staysForEver || (!rewardWaits && !isFinished);
    if (OptionalStepButton) OptionalStepButton->SetText(quest.button_name);
    ShowButton(OptionalStepButton, offersStep && quest.optional_step, quest.Id);
    ShowButton(ClaimButton, quest.IsUnrewarded(), quest.Id);
    Show(AlwaysVisibleCompleteText, staysForEver);
    // A countdown quest whose reward waits does not read as complete. RewardGroup is hidden for it
    // as well, which leaves the place to the countdown.
    const bool isComplete = !staysForEver && (isOver || (rewardWaits && !quest.countdown));
    Show(CompleteText, isComplete);
    Show(RewardGroup, !staysForEver && !isOver && !rewardWaits);
}

void UIEarnDeduvaItemWidget::ShowProgress(const QuestDetails& quest, bool rewardWaits) {
    const bool countsDown = quest.countdown && rewardWaits;
    const int32_t at = OfQuest(quest, "at");
    Show(CountdownGroup, countsDown && at > 0);
    if (countsDown && CountdownText) {
        CountdownText->SetEmptyTimeFormatStrings();
        // The number is a point in server time, in seconds, as the comparison in DrawVideos shows.
        // 1700 is written as "#@1700##", and a negative value as 0.
        CountdownText->SetText(Format("#@{0}##", std::max(at, 0)));
    }
    Say(ProgressText, Format("{0}/{1}", TextHelper::ToDigitNumber(quest.value_progress),
                             TextHelper::ToDigitNumber(quest.value_target)));
    if (!ProgressFill) return;
    // A target below 1 would divide by zero or turn the share negative, so it gives an empty bar.
    // 3 of 12 fills 0.25; without the casts, whole numbers would divide to 0.
    const bool isEmpty = countsDown || quest.value_progress < 1 || quest.value_target < 1;
    ProgressFill->SetFillAmount(isEmpty ? 0 : float(quest.value_progress) / float(quest.value_target));
}

// Shows one kind of reward, in this order: the special event's resource, spice, minerals. With 5
// spice and 200 minerals the row shows 5 and hides MineralsIcon. With none of them IconGroup is
// hidden and the amount is 0. GemsIcon serves for the event resource too.
void UIEarnDeduvaItemWidget::ShowReward(const QuestDetails& quest) {
    const auto amountOf = [&](std::string_view resource) {
        const int32_t* amount = quest.reward.Find(resource);
        return amount ? *amount : 0;
    };
    const int32_t spice = amountOf("spice"), minerals = amountOf("minerals");
    const bool isGem = quest.IsSpecialEventQuest() || spice > 0;
    // Spice and event rewards keep AvailableStyle; no_changes_reward changes the style of the
    // others.
    if (RewardCounter)
        RewardCounter->SetZoFontStyle(!isGem && quest.no_changes_reward ? UnavailableStyle : AvailableStyle);
    Show(IconGroup, isGem || minerals > 0);
    Show(GemsIcon, isGem);
    Show(MineralsIcon, !isGem && minerals > 0);
    if (quest.IsSpecialEventQuest()) {
        const auto* icon = GlobalConstants::FindIcon(GlobalConstants::ResourceTypeIconsMapping,
                                                     quest.current_special_event_resource_type);
        FormUtility::SetImageFromAtlas(GemsIcon.Get(), icon ? icon->Sprite : "");
    } else if (isGem && !GemsRewardIconId.empty()) {
        // An event quest may have put another sprite into this image before, so the usual one is
        // set again.
        FormUtility::SetImageFromAtlas(GemsIcon.Get(), GemsRewardIconId);
    }
    const int32_t shown = quest.IsSpecialEventQuest() ? quest.special_event_reward : isGem ? spice : minerals;
    SetRewardCounterText(FormUtility::FormatedDigitsToSeparatoredText(shown));
}

std::string UIEarnDeduvaItemWidget::GetRewardCounterText() const {
    return RewardCounter ? RewardCounter->UnformattedText() : "";
}

void UIEarnDeduvaItemWidget::SetRewardCounterText(std::string_view text) {
    Say(RewardCounter, text);
}

// ---- The videos

int32_t UIEarnDeduvaItemWidget::GetStartWidgetDataStepIndex(int32_t currentDoneStep, int32_t widgetsCount,
                                                            int32_t stepsCount) {
    // When not all steps fit, the current step takes the last widget: 3 widgets, 10 steps and step
    // 5 give 5 + 1 - 3 = 3, so steps 3, 4 and 5 show. When they fit, as with 5 widgets, 5 steps
    // and step 2, the result is -3 and becomes 0 below.
    const int32_t start = currentDoneStep + (widgetsCount < stepsCount ? 1 : 0) - widgetsCount;
    // The order matters: with no steps at all, min gives -1 and max then lifts it to 0.
    return std::max(std::min(start, stepsCount - 1), 0);
}

void UIEarnDeduvaItemWidget::DrawVideos(const QuestDetails& quest) {
    LibModel& model = *Holder::LibModel;
    const std::vector<int32_t> rewards = model.GetVideoRewardsMaxDeduvasCount();
    const int32_t steps = int32_t(rewards.size()), current = model.GetCurrentVideoAdStep();
    // The buttons get a window of their own, because there may be more or fewer of them than of
    // VideoSteps.
    const int32_t start = GetStartWidgetDataStepIndex(current, int32_t(SeeVideoButtons.size()), steps);
    const bool canWatch = model.VideoAdsQuestIsAvailable();
    Say(VideoLabel, quest.Title);
    for (size_t i = 0; i < SeeVideoButtons.size(); ++i) {
        if (!SeeVideoButtons[i]) continue;
        SeeVideoButtons[i]->SetText(quest.button_name);
        // At most one button is active, the one of the current step: with start 3 and current 5 it
        // is the one at index 2.
        ShowButton(SeeVideoButtons[i], canWatch && current == start + int32_t(i), quest.Id);
    }
    const int32_t at = OfQuest(quest, "at");
    // Listening needs a time to wait for. When it has come, OnTimeBecameInThePast draws the row
    // again.
    ListenToTime(at > 0 && !canWatch);
    Show(AvailableInLabel, !canWatch);
    if (AvailableInLabel && !canWatch) {
        AvailableInLabel->SetEmptyTimeFormatStrings();
        // A time that has passed cannot be counted down, so a text without a time stands in. That
        // also covers a quest whose "at" is 0.
        AvailableInLabel->SetText(Holder::SyncQueue->ServerTimeSec() >= at
                                      ? std::string(Texts::VideoWillAvailableSoon)
                                      : FormatOrAsIs(Texts::VideoWillAvailableIn.Text(), Format("#@{0}##", at)));
    }
    ShowVideoSteps(current, rewards);
    // The test for steps comes first, as back() on an empty vector is undefined. The last reward
    // is taken as the upper end of the range.
    const bool hasRange = steps > 0 && ConfigConstants::video_ads_deduvas_min < rewards.back();
    Say(DetailedLabel,
        hasRange ? FormatOrAsIs(quest.Description, int32_t(ConfigConstants::video_ads_deduvas_min), rewards.back())
                 : "");
}

void UIEarnDeduvaItemWidget::ShowVideoSteps(int32_t current, const std::vector<int32_t>& rewards) {
    const int32_t steps = int32_t(rewards.size());
    const int32_t start = GetStartWidgetDataStepIndex(current, int32_t(VideoSteps.size()), steps);
    float length = 0;
    for (size_t i = 0; i < VideoSteps.size(); ++i) {
        const int32_t step = start + int32_t(i);
        // The window can reach past the ladder: with 3 widgets, 10 steps and all 10 watched, start
        // is 8 and the third widget would be step 10, so it is hidden.
        Show(VideoSteps[i], step < steps);
        if (!VideoSteps[i] || step >= steps) continue;
        const bool isWatched = step < current;
        VideoSteps[i]->SetGrayScale(isWatched);
        Say(VideoSteps[i]->RewardAmountText, FormatOrAsIs(Texts::VideoAdsUpToRubyText.Text(), rewards[size_t(step)]));
        // Steps count from 0 in the code and from 1 in the label.
        Say(VideoSteps[i]->LabelText,
            isWatched ? std::string(Texts::VideoRewarded) : FormatOrAsIs(Texts::VideoNumberFormat.Text(), step + 1));
        // The last watched widget decides the length, by its place in the window and not by its
        // step. With start 3 and current 5, widgets 0 and 1 are watched and StepSliderLengths[1]
        // is used; with none watched the length stays 0.
        if (isWatched && i < StepSliderLengths.size()) length = StepSliderLengths[i];
    }
    if (StepSlider) StepSlider->SetSizeDelta({length, StepSlider->SizeDelta().y});
}

} // namespace orvanta
