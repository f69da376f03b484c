/*
 * Turns touches into clicks: one for a tap, and a running series while the trigger is held, if
 * auto-click is allowed. A press starts a job that waits out the delay and then calls the same
 * click method again and again. Disabling the trigger or making it not interactable ends that job.
 */
#include "ui/UITrigger.h"

#include "app/ScreenSignals.h"
#include "app/StaticDependenciesHolder.h"
#include "core/Job.h"
#include "core/iOSForceTouchSingleton.h"
#include "engine/base/SignalBus.h"
#include "engine/base/Time.h"
#include "engine/scene/Fields.h"

namespace orvanta {

static const Registered<UITrigger> registered;

UITrigger::UITrigger() = default;
UITrigger::~UITrigger() = default;

void UITrigger::SetInteractable(bool value) {
    _interactable = value;
    if (!value) StopAutoClick();
}

void UITrigger::OnPointerClick(PointerData* data) {
    if (!_interactable) return;
    // A handler may drop the last other reference to this trigger; this one keeps it alive until
    // all handlers have run.
    const Ref self(this);
    if (!OnPointerClickHandlerName.empty()) GetSceneObject().CallUpwards(OnPointerClickHandlerName, Value(self));
    OnClickEvent(Ref<PointerData>(data));
    OnClick(*this);
    OnClickWithPointerEventDataEvent(*this, data);
}

void UITrigger::OnPointerDown(PointerData* data) {
    if (!_interactable || !AllowAutoClick) return;
    // Ends a job still running from an earlier press, so that two series never click at once.
    StopAutoClick();
    autoClickJob = Job::make(AutoClickRoutine(Ref(this), Ref<PointerData>(data)));
}

Routine UITrigger::AutoClickRoutine(Ref<UITrigger> self, Ref<PointerData> data) {
    // With a delay of 0.5 and an interval of 0.1, a press at 10.0 clicks at about 10.5, then 10.6,
    // each at the first frame past its time.
    float target = Time::Real() + self->AutoClickDelay;
    while (true) {
        while (Time::Real() < target) co_yield Step();
        // The reference keeps the memory but not the object's life in the scene, so destruction is
        // checked after every wait.
        if (self->IsDestroyed()) co_return;
        self->OnPointerClick(data.get());
        // Counted from now and not from the old target, so a long frame yields one click and no
        // burst to catch up.
        target = Time::Real() + self->AutoClickInterval;
        if (iOSForceTouchSingleton::isInstantinated()) // a harder press clicks faster
            target += iOSForceTouchSingleton::instance()->GetUITouchSpeedUpDelay();
    }
}

void UITrigger::StopAutoClick() {
    // The member is emptied before the job is killed, so calling this again, or with no job, finds
    // null.
    JobHelper::kill_job(std::exchange(autoClickJob, nullptr));
}

void UITrigger::OnEnable() {
    TellEnabled(true);
}

void UITrigger::OnDisable() {
    StopAutoClick();
    TellEnabled(false);
}

void UITrigger::TellEnabled(bool enabled) {
    if (!ShouldSendActivityEvents()) return;
    if (SignalBus* signals = StaticDependenciesHolder::Signals.Get())
        signals->Fire(OnClickableItemEnabledChangedSignal{.Sender = this, .Enabled = enabled});
}

} // namespace orvanta
