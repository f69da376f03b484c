/*
 * Holds the form shown while an enemy squad is searched: a countdown, the list of members and two
 * ways out. The form decides nothing itself; it raises OnFinished, the cancel or the close event
 * for its owner to act on.
 */
#pragma once

#include "engine/base/tasks/Cancellation.h"
#include "ui/forms/UIForm.h"

namespace orvanta {

class Slider;
class SquadMember;
class UIScrollList;
class ZO_Btn;
class ZoText;

class UIFormSearchOpponent : public UIForm { // An enemy squad is searched in rounds, which a bar shows.
public:
    void OnEnable() override;
    void OnDisable() override;

    UIAction<> OnFinished, OnCancelButtonClickedEvent, OnCloseButtonClickedEvent;
    // Set them before OnEnable or call CreateTimerJob afterwards, as the timer starts only from
    // those two.
    float TotalTime = 0, CurrentTime = 0; // seconds of a round

    void CreateTimerJob(); // counts on from CurrentTime
    void CheckCancelButton(bool active);
    void UpdateSquadWarMembersScroll(const std::vector<Ref<SquadMember>>& members);

    Handle<ZoText> TitleTextSprite, MessageTextSprite, TimeTextSprite, LoadingLabelText;
    Handle<UIScrollList> SquadWarMembersScroll;
    Handle<Slider> ProgressBar;
    Handle<ZO_Btn> CancelButton;

    void CloseClicked() { InvokeUIAction(OnCloseButtonClickedEvent); }
    void CancelClicked() { InvokeUIAction(OnCancelButtonClickedEvent); }

private:
    Task<> CountDown(CancellationToken token);

    // Holds the running countdown, which OnDisable cancels.
    RunSlot _timer;
    BOOST_DESCRIBE_CLASS(UIFormSearchOpponent, (UIForm),
                         (TitleTextSprite, MessageTextSprite, TimeTextSprite, LoadingLabelText, SquadWarMembersScroll,
                          ProgressBar, CancelButton, CloseClicked, CancelClicked),
                         (), ())
};

} // namespace orvanta
