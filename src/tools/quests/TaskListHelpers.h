#pragma once

#include "engine/base/tasks/Time.h"
#include "platform/device/DialogsHelper.h"
#include "tools/quests/QuestDetails.h"

namespace orvanta {

class Changes;
class ToolBase;
class UIAchievementTaskWidget;
class UICommonTaskWidget;
class UIEventArgs;
class UITaskItemWidget;

using QuestList = std::vector<Ref<QuestDetails>>; // shared with TasksHelper, whose records these two change

// Drives the list of quests and achievements: it brings the next reward into view, lets its stars shine, and claims
// along a chain of achievements whose next step is done already.
class CommonTaskHelper {
public:
    CommonTaskHelper(Ref<ToolBase> parentTool, QuestList& quests, UICommonTaskWidget& widget);
    ~CommonTaskHelper();

    void Refresh();
    void ScrollListToTop();
    void OnHide(); // Another sheet comes.
    void StarsAnimationCompleted(int32_t questId);
    void RefreshWidget(UITaskItemWidget* widget, const QuestDetails& quest, bool autoClaim);
    void GetQuestRewardHandler(const UIEventArgs& args);
    void OptionalStepHandler(const UIEventArgs& args);
    void AchievementsHandler(const UIEventArgs& args);
    void OfferChallengeHandler(const UIEventArgs&) {}
    void ScrollInitedHandler(const UIEventArgs& args);
    void ScrolledToHandler(const UIEventArgs& args);
    void RefreshAvatar(AvatarType avatar);
    // The second of two quick presses on "Collect" meets the row that has taken its place, and must not lead away.
    bool HasJustClaimed() const { return Time::Real() - _claimedAt < 0.8f; }

private:
    void Claim(int32_t questId);
    int32_t FindNextReward();
    bool NextIsDone(const QuestDetails& quest);
    void EndUpdate();
    UITaskItemWidget* WidgetOf(const QuestDetails& quest) const;

    const Ref<ToolBase> _parentTool;
    QuestList& _quests;
    const Handle<UICommonTaskWidget> _widget;
    int32_t scrollToId = -1, _shiningId = -1; // the quest to bring into view, and the one whose stars shine
    float _claimedAt = -9;                    // seconds of the real clock
    std::string autoClaimName;                // the chain that is being claimed
    bool ignoreScrolledToHandler = true, updatingIsInProcess = false, updateFormStarted = false;
    CancellationSource _life;
};

class AchievementTaskHelper : public RefCounted { // drives the list of tasks that earn spice
public:
    AchievementTaskHelper(Ref<ToolBase> parentTool, QuestList& quests, UIAchievementTaskWidget& widget);
    ~AchievementTaskHelper();

    void ResetRewards();
    void Refresh();
    void ScrollListToTop();
    void OptionalStepHandler(const UIEventArgs& args);
    void GetQuestRewardHandler(const UIEventArgs& args);
    void OnModelChanged(const Changes&) { ResetRewards(); }

private:
    const Ref<ToolBase> _parentTool;
    QuestList& _quests;
    const Handle<UIAchievementTaskWidget> _widget;
};

} // namespace orvanta
