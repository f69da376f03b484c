/*
 * Fills the search form with texts and runs the countdown of a round. OnEnable words the form by
 * whether the player commands the squad and starts a timer, which redraws the time and the bar
 * once a frame and raises OnFinished at the end. OnDisable stops that timer. The list of members
 * comes from outside and replaces the loading label.
 */
#include "ui/squadwar/UIFormSearchOpponent.h"

#include "config/texts/DialogStrings.h"
#include "core/services/StaticDependenciesHolder.h"
#include "engine/base/tasks/Frame.h"
#include "engine/scene/Fields.h"
#include "engine/ui/Slider.h"
#include "localisation/L10N.h"
#include "model/world/LibModel.h"
#include "sync/records/SquadInfo.h"
#include "sync/records/SquadMember.h"
#include "ui/controls/ZO_Btn.h"
#include "ui/forms/FormUtility.h"
#include "ui/forms/Shown.h"
#include "ui/scroll/UIScrollList.h"
#include "ui/text/ZoText.h"

namespace orvanta {

using Form = UIFormSearchOpponent;

static const Registered<Form> form;

void UIFormSearchOpponent::OnEnable() {
    UIForm::OnEnable();
    const Ref<SquadBasicInfo> squad = StaticDependenciesHolder::LibModel->OurSquadBasicInfo();
    // Without a squad the player counts as no commander, so he gets the other message and no
    // cancel button.
    const bool isCommander = squad && squad->role == static_cast<int32_t>(SquadMemberRole::commander);
    TitleTextSprite->SetText(L10N::GetLocalizedL10NInfo("ds_squadwar_searching"));
    MessageTextSprite->SetText(
        L10N::GetLocalizedL10NInfo(isCommander ? "ds_squadwar_descr_search" : "ds_sw_commander_started_search"));
    CancelButton->SetText(GlobalConstants::DialogStrings::Cancel.Text());
    LoadingLabelText->SetText(L10N::GetLocalizedL10NInfo("ds_loading"));
    CheckCancelButton(isCommander);
    CreateTimerJob();
}

void UIFormSearchOpponent::OnDisable() {
    _timer.Cancel();
    UIForm::OnDisable();
}

void UIFormSearchOpponent::CheckCancelButton(bool active) {
    SetShown(CancelButton, active);
}

void UIFormSearchOpponent::UpdateSquadWarMembersScroll(const std::vector<Ref<SquadMember>>& members) {
    SetShown(LoadingLabelText, false);
    SquadWarMembersScroll->Refresh(ScrollItems(members.begin(), members.end()));
}

void UIFormSearchOpponent::CreateTimerJob() {
    // With no TotalTime the loop would end at once and raise OnFinished, so nothing is started.
    if (TotalTime > 0) CountDown(_timer.Restart({DestroyToken()})).Forget();
}

Task<> UIFormSearchOpponent::CountDown(CancellationToken token) {
    // The start is set back by the time already counted: at second 100 with CurrentTime 12 it is
    // 88, and the count goes on from 12.
    const double begun = Time::Exact(TimeKind::Real) - CurrentTime;
    while (CurrentTime < TotalTime) {
        TimeTextSprite->SetText(FormUtility::FormatSeconds(static_cast<int32_t>(TotalTime - CurrentTime),
                                                           /*returnThree=*/false, /*shortTimeNames=*/true));
        ProgressBar->SetValue(CurrentTime / TotalTime);
        // A cancelled wait ends the run before a member is touched again, and without OnFinished.
        if (co_await Frame::Delay(1, TimeKind::Real, token).Quietly()) co_return;
        CurrentTime = static_cast<float>(Time::Exact(TimeKind::Real) - begun);
    }
    InvokeUIAction(OnFinished);
}

} // namespace orvanta
