/*
 * Declares a list row that holds the handles for two faces, a plain task and the ladder of videos.
 * Refresh is the way in from the list, and the private methods share out the drawing, passing the
 * quest down by reference. The reward counter and its icon group are also reachable through
 * IAchievementTaskItemWidget.
 */
#pragma once

#include "tools/quests/QuestDetails.h"
#include "ui/quests/ITaskWidget.h"
#include "ui/scroll/UIScrollItem.h"

namespace orvanta {

class Image;
class UIVideoRewardStepWidget;
class ZO_Btn;
class ZoFontStyle;
class ZoText;

// A row of the tasks that earn spice. The one of the videos has a face of its own: a ladder of steps, each worth more.
class UIEarnDeduvaItemWidget : public UIScrollItem, public IAchievementTaskItemWidget {
public:
    ~UIEarnDeduvaItemWidget() override;
    void OnEnable() override;
    void OnRemoved() override;

    // ShowReward picks one of the two for RewardCounter.
    Handle<ZoFontStyle> AvailableStyle, UnavailableStyle;
    Handle<ZoText> Title, CompleteText, AlwaysVisibleCompleteText, ProgressText, RewardCounter, RewardsText,
        CountdownText, RefreshText, HeaderText;
    Handle<ZO_Btn> ClaimButton, OptionalStepButton;
    Handle<SceneObject> RewardGroup, IconGroup, RepeatableGroup, RepeatableFinished, RepeatableNotFinished, Slider,
        CountdownGroup, HeaderGroup;
    Handle<Image> ProgressFill, GemsIcon, MineralsIcon, Picture;
    // The two group ids name logical groups: Draw disables the one of the other face, then enables
    // its own.
    std::string GemsRewardIconId, NormalGroupId, VideoAdsGroupId;
    // The place in the vector counts: button i stands for step start + i. Empty entries are passed
    // over but keep their place.
    std::vector<Handle<ZO_Btn>> SeeVideoButtons;
    std::vector<Handle<UIVideoRewardStepWidget>> VideoSteps;
    Handle<RectTransform> StepSlider;
    // Entry i is the width of StepSlider when widget i is the last one watched. If there are fewer
    // entries than widgets, the last entry reached stays in force.
    std::vector<float> StepSliderLengths;
    Handle<ZoText> VideoLabel, DetailedLabel, AvailableInLabel;

    void Refresh(const Ref<IScrollItemData>& data) override;
    // Which step the first of the widgets shows
    static int32_t GetStartWidgetDataStepIndex(int32_t currentDoneStep, int32_t widgetsCount, int32_t stepsCount);
    // Gives the text before formatting, or an empty string when the row has no counter.
    std::string GetRewardCounterText() const override;
    void SetRewardCounterText(std::string_view text) override;
    SceneObject* GetIconGroup() const override { return IconGroup.Get(); }

private:
    void Draw();
    void DrawTask(const QuestDetails& quest);
    // DrawTask works out rewardWaits once and hands it on, so that the buttons and the progress
    // agree within one draw.
    void ShowButtons(const QuestDetails& quest, bool rewardWaits);
    void ShowProgress(const QuestDetails& quest, bool rewardWaits);
    void ShowReward(const QuestDetails& quest);
    void DrawVideos(const QuestDetails& quest);
    void ShowVideoSteps(int32_t current, const std::vector<int32_t>& rewards);
    void ListenToTime(bool listen);
    void OnTimeBecameInThePast(ZoText& text);

    // True while the handler is in ZoText::TimeBecameInThePast. Only ListenToTime may write it, or
    // the two drift apart.
    bool _subscribeToTimeBecameInThePast = false;
    // A new handle must be added to this list too, or Boost.Describe does not see it.
    BOOST_DESCRIBE_CLASS(UIEarnDeduvaItemWidget, (UIScrollItem),
                         (AvailableStyle, UnavailableStyle, Title, CompleteText, AlwaysVisibleCompleteText,
                          ProgressText, RewardCounter, RewardsText, CountdownText, RefreshText, HeaderText, ClaimButton,
                          OptionalStepButton, RewardGroup, IconGroup, RepeatableGroup, RepeatableFinished,
                          RepeatableNotFinished, Slider, CountdownGroup, HeaderGroup, ProgressFill, GemsIcon,
                          MineralsIcon, Picture, GemsRewardIconId, NormalGroupId, VideoAdsGroupId, SeeVideoButtons,
                          VideoSteps, StepSlider, StepSliderLengths, VideoLabel, DetailedLabel, AvailableInLabel),
                         (), ())
};

} // namespace orvanta
