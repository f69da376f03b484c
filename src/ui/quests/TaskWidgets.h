/*
 * Declares the common base of two task lists, and the lists themselves. The base holds the scene
 * handles, the loading text and the way from a clicked button to an event. A derived list supplies
 * SetTexts, which the base calls from its OnStart, and a Refresh of its own that is not virtual.
 * Overrides of OnStart and OnRemoved must call the base, which subscribes to the scroll list and
 * unsubscribes again.
 */
#pragma once

#include "platform/device/DialogsHelper.h"
#include "tools/quests/QuestDetails.h"
#include "ui/forms/UIBase.h"
#include "ui/quests/ITaskWidget.h"

namespace orvanta {

class UIRenderer3D;
class UIScrollList;
class ZO_Btn;
class ZoText;

// A list of tasks beside someone who explains them. It reports the player's clicks with the id of the task.
class UITaskListWidget : public UIBase, public ITaskWidget {
public:
    using Quests = std::vector<Ref<QuestDetails>>;

    ~UITaskListWidget() override;
    void OnStart() override;
    void OnRemoved() override;

    // TellQuest raises both with the task id as argument.
    UIAction<> GetRewardEvent, OptionalStepEvent;
    // Each of these may be empty, as Say and Show pass over a missing text.
    Handle<ZoText> AllQuestsScrollLoadingTextSprite, _counterTitle, _counterText, _descriptionText;
    Handle<UIScrollList> AllQuestsScrollList;
    Handle<UIRenderer3D> _npcRenderer;

    void GetRewardClicked(ZO_Btn* sender) { TellQuest(GetRewardEvent, sender); }
    void OptionalStepClicked(ZO_Btn* sender) { TellQuest(OptionalStepEvent, sender); }
    void ShowAchievements_PureMessage(ZO_Btn*);
    UIScrollList* GetUIScrollList() const override { return AllQuestsScrollList.Get(); }

protected:
    void TellQuest(const UIAction<>& action, const ZO_Btn* sender);
    void ShowQuests(const Quests& quests);
    void TellWhyNothingShows();
    // Runs before the scroll list is looked at, so the texts are set even on a sheet without a
    // list.
    virtual void SetTexts() = 0;
    // Can run from inside the base OnStart when the list is ready by then, so an override must not
    // count on the rest of its own class's OnStart.
    virtual void OnScrollInitialized(UIScrollList&);

    // Boost.Describe sees just the members named here, so a new handle or click method stays
    // hidden from it until it is added.
    BOOST_DESCRIBE_CLASS(UITaskListWidget, (UIBase),
                         (AllQuestsScrollLoadingTextSprite, _counterTitle, _counterText, _descriptionText,
                          AllQuestsScrollList, _npcRenderer, GetRewardClicked, OptionalStepClicked,
                          ShowAchievements_PureMessage),
                         (), ())
};

class UIAchievementTaskWidget : public UITaskListWidget { // the tasks that earn spice
public:
    void OnStart() override;
    void Refresh(const Quests& quests);
    void ScrollAllQuestsTo(int32_t index);
    // Does nothing, whereas the method of the same name in UICommonTaskWidget fills _counterText.
    void RefreshCompletedCounter(const Quests&) {}

private:
    void SetTexts() override;
    static void ControlHeaderTexts(const Quests& quests);
    BOOST_DESCRIBE_CLASS(UIAchievementTaskWidget, (UITaskListWidget), (), (), ())
};

class UICommonTaskWidget : public UITaskListWidget { // quests, and achievements with their stars
public:
    // Repeats the name of the method OnAchievements as text, so renaming that method must change
    // this too.
    static constexpr std::string_view GOOGLE_PLUS_HANDLER = "OnAchievements";

    void OnStart() override;
    void OnRemoved() override;

    // OfferChallengeEvent and ShowWayEvent carry a task id; the others go out without one.
    UIAction<> OfferChallengeEvent, ScrollInitializedEvent, ScrolledToEvent, CloseEvent, AchievementEvent,
        RefreshAvatarEvent, ShowWayEvent;
    // When false, RefreshAvatar returns at once and Avatar keeps its value.
    bool supportsAvatar = true;
    AvatarType _defaultAvatar = AvatarType::Engineer, Avatar = AvatarType::None;

    void Refresh(const Quests& quests);
    void RefreshCompletedCounter(const Quests& quests);
    void RefreshAvatar(std::optional<AvatarType> avatar = {});
    void ScrollToAchievement(int32_t index);
    void LockScroll();
    void UnlockScroll();
    void OfferChallengeClicked(ZO_Btn* sender) { TellQuest(OfferChallengeEvent, sender); }
    void ShowWayClicked(ZO_Btn* sender) { TellQuest(ShowWayEvent, sender); }
    void RowClicked(Component* row);
    void Close() { InvokeUIAction(CloseEvent); }
    void OnAchievements() { InvokeUIAction(AchievementEvent); }

private:
    void SetTexts() override;
    void OnScrollInitialized(UIScrollList& list) override;
    void OnScrolledTo(UIScrollList&);
    void HearOfArrival();
    Task<> UpdateAvatar(AvatarType avatar);

    // OnStart and ScrollToAchievement both call HearOfArrival, in either order; this keeps
    // OnScrolledTo from being added twice.
    bool _subscribedToScrollToCompleted = false;
    BOOST_DESCRIBE_CLASS(UICommonTaskWidget, (UITaskListWidget),
                         (supportsAvatar, OfferChallengeClicked, ShowWayClicked, RowClicked, Close, OnAchievements), (),
                         ())
};

} // namespace orvanta
