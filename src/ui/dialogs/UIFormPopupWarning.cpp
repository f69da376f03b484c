/*
 * Shows a popup with a countdown and reports both the button and the end of the time.
 * InitializePopup stores the warning's parameters and starts a job that runs CountDown, which
 * updates the text and the bar through ShowTime. The job's completion leads to CountdownEnded,
 * which tells _onActionQuery and then OnFinished. EndLater can cut the countdown short, and
 * OnDisable kills both jobs.
 */
#include "ui/dialogs/UIFormPopupWarning.h"

#include "core/log/zoLog.h"
#include "engine/base/tasks/Time.h"
#include "engine/scene/Fields.h"
#include "engine/ui/Image.h"
#include "sync/records/PopupParameters.h"
#include "ui/controls/ZO_Btn.h"
#include "ui/dialogs/PopupChoice.h"
#include "ui/forms/FormUtility.h"
#include "ui/text/ZoText.h"

namespace orvanta {

static const Registered<UIFormPopupWarning> registered;

UIFormPopupWarning::UIFormPopupWarning() = default;
UIFormPopupWarning::~UIFormPopupWarning() = default;

void UIFormPopupWarning::OnEnable() {
    UIForm::OnEnable();
    // A form that was disabled and comes back starts its countdown again from current_time. Before
    // the first InitializePopup there are no parameters and nothing to count.
    if (_warningParams) StartCountdown();
}

void UIFormPopupWarning::OnDisable() {
    UIForm::OnDisable();
    // The handle is not cleared here; StartCountdown asks killed() and so does not take this job
    // for a running one.
    if (timerJob) timerJob->kill();
    JobHelper::kill_job(std::exchange(_autoHandlerJob, nullptr));
    if (ProgressBarHelper) ProgressBarHelper->SetFillAmount(0);
}

// ---- What it shows

void UIFormPopupWarning::InitializePopup(const PopupParameters& param, UIAction<> onActionQuery) {
    // Cleared before the return below, so a call without warning_param leaves no query or action
    // of an earlier popup behind.
    _onActionQuery = {};
    _app_open_url = false;
    BottomButtonAction = BottomButtonUrl = "";
    BottomButtonDisableBlurscreen = false;
    if (!param.warning_param) return;
    _warningParams = param.warning_param;
    _app_open_url = param.app_open_url;
    _onActionQuery = std::move(onActionQuery);
    SetBottomButtonVisibility(!param.buttons.empty());
    if (!param.buttons.empty()) {
        const PopupButton& button = *param.buttons.front();
        BottomButtonAction = button.action;
        SetBottomButtonText(param.localized ? button.text : button.GetButtonText());
        BottomButtonUrl = button.url;
        BottomButtonDisableBlurscreen = button.disable_blurscreen;
    }
    // Action and address fall back one by one: a button with an address but no action keeps its
    // address and takes the action of the warning.
    if (BottomButtonAction.empty()) BottomButtonAction = _warningParams->action;
    if (BottomButtonUrl.empty()) BottomButtonUrl = _warningParams->url;
    SetTitleText(param.localized ? param.title : param.GetTitle());
    SetMessageText(param.localized ? param.description : param.GetDescription());
    SetTimeText("");
    StartCountdown();
    if (param.auto_handler_in <= 0) return;
    JobHelper::kill_job(_autoHandlerJob);
    _autoHandlerJob = Job::make(EndLater(this, param.auto_handler_in));
}

void UIFormPopupWarning::SetTitleText(std::string_view text) {
    if (TitleTextSprite) TitleTextSprite->SetText(text);
}

void UIFormPopupWarning::SetMessageText(std::string_view text) {
    if (MessageTextSprite) MessageTextSprite->SetText(text);
}

void UIFormPopupWarning::SetTimeText(std::string_view text) {
    if (TimeTextSprite) TimeTextSprite->SetText(text);
}

void UIFormPopupWarning::SetBottomButtonText(std::string_view text) {
    if (ButtonBottom) ButtonBottom->SetText(text);
}

void UIFormPopupWarning::SetBottomButtonVisibility(bool visible) {
    if (ButtonBottom) ButtonBottom->GetSceneObject().SetActive(visible);
}

// Relies on CountDown having refused a total below 1, as it divides by it. With a total of 10 and
// 3.4 passed, 6.6 is cut to 6 seconds and the bar stands at 0.34. The last step may overshoot the
// total, so the time left is held at 0.
void UIFormPopupWarning::ShowTime(float passed) {
    const auto total = static_cast<float>(_warningParams->total_time);
    const auto left = static_cast<int32_t>(std::max(0.0f, total - passed));
    SetTimeText(FormUtility::FormatSeconds(left, false, true));
    if (ProgressBarHelper) ProgressBarHelper->SetFillAmount(passed / total);
}

// ---- The countdown, in real time

void UIFormPopupWarning::StartCountdown() {
    // Both OnEnable and InitializePopup come here, in either order; the second call must not start
    // another countdown beside the first.
    if (timerJob && !timerJob->killed()) return;
    // Created without starting, so that the listener is in place even if the routine ends at once.
    const Ref<Job> job = Job::make(CountDown(this), false);
    timerJob = job.get();
    // The captured Ref keeps the form alive until the job has reported. The job itself goes in as
    // a bare pointer, used just for comparison.
    job->jobComplete.Add([self = Ref(this), job = job.get()](bool) { self->CountdownEnded(job); });
    job->start();
}

Routine UIFormPopupWarning::CountDown(Handle<UIFormPopupWarning> self) {
    if (!self->_warningParams || self->_warningParams->total_time < 1) {
        zoLog::Warn(self.Get(), "warningParams == null");
        co_return;
    }
    // Part of the time may be over already: with a total of 60 and a current_time of 20, the
    // display begins at 40.
    auto passed = static_cast<float>(self->_warningParams->current_time);
    self->ShowTime(passed);
    float shownAt = Time::Real();
    while (self && passed < static_cast<float>(self->_warningParams->total_time)) {
        co_yield orvanta::Step();
        const float now = Time::Real();
        // Redraws about once a second, not on every frame. If the form is gone, continue leads to
        // the loop's condition, which ends the routine.
        if (!self || now - shownAt <= 1) continue;
        // Adds the time really elapsed, not a flat second: shown at 100.0 and now at 101.02,
        // passed grows by 1.02, so late frames do not make the countdown lag.
        passed += now - std::exchange(shownAt, now);
        self->ShowTime(passed);
    }
}

void UIFormPopupWarning::CountdownEnded(const Job* job) {
    // A killed job may report after OnEnable has started a new one; the comparison keeps it from
    // clearing the new handle.
    if (timerJob.Get() == job) timerJob = nullptr;
    InvokeUIAction(_onActionQuery, Choice());
    // The query above heard the button's values; OnFinished gets the warning's own action and
    // address, which differ when the button brought its own.
    const PopupChoice end{.Action = _warningParams ? _warningParams->action : "",
                          .Url = _warningParams ? _warningParams->url : "",
                          .OpenOutside = _app_open_url};
    InvokeUIAction(OnFinished, end.ToArgs(this));
}

Routine UIFormPopupWarning::EndLater(Handle<UIFormPopupWarning> self, int32_t seconds) {
    co_yield orvanta::Step::Seconds(static_cast<float>(seconds), TimeKind::Real);
    if (!self) co_return;
    // Raises no event itself: it stops the countdown and leaves the telling to CountdownEnded.
    self->_autoHandlerJob = nullptr;
    if (self->timerJob) self->timerJob->kill();
}

// ---- What the player does

Ref<UIEventArgs> UIFormPopupWarning::Choice() const {
    const PopupChoice choice{BottomButtonAction, BottomButtonUrl, BottomButtonDisableBlurscreen, _app_open_url, ""};
    return choice.ToArgs(const_cast<UIFormPopupWarning*>(this));
}

void UIFormPopupWarning::BottomButtonClicked() {
    // Listeners may release the form, so it is held until both were told. The countdown is not
    // stopped here.
    const Ref self(this);
    const Ref<UIEventArgs> choice = Choice();
    InvokeUIAction(_onActionQuery, choice);
    InvokeUIAction(OnBottomButtonClickedEvent, choice);
}

} // namespace orvanta
