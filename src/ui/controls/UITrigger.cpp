/*
 * Turns pointer events into clicks and sends each on in three ways: by name up the hierarchy, to
 * the wired event, and to the static events shared by all triggers. A press can start a job that
 * clicks repeatedly; release, exit, disabling, removal or loss of interactability ends it.
 */
#include "ui/controls/UITrigger.h"

#include "app/signals/ScreenSignals.h"
#include "core/services/StaticDependenciesHolder.h"
#include "core/tasks/Job.h"
#include "engine/base/SignalBus.h"
#include "engine/scene/Fields.h"
#include "ui/controls/RepeatedClicks.h"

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
    // Keeps the trigger's memory alive until the last event is out, even if a handler drops it.
    const Ref self(this);
    if (!OnPointerClickHandlerName.empty()) GetSceneObject().CallUpwards(OnPointerClickHandlerName, Value(self));
    OnClickEvent(Ref<PointerData>(data));
    OnClick(*this);
    OnClickWithPointerEventDataEvent(*this, data);
}

void UITrigger::OnPointerDown(PointerData* data) {
    if (!_interactable || !AllowAutoClick) return;
    StopAutoClick();
    autoClickJob =
        Job::make(RepeatedClicks(Ref(this), AutoClickDelay, Owned(this, [this, data = Ref<PointerData>(data)] {
                                     OnPointerClick(data.get());
                                     // Read after each click, so a changed interval applies from
                                     // the next wait on.
                                     return AutoClickInterval;
                                 })));
}

void UITrigger::StopAutoClick() {
    // Also called when no job exists, as on an exit after a release. The member is emptied before
    // the job is killed.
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
    // Silent unless a listener is wired to OnClickEvent.
    if (!ShouldSendActivityEvents()) return;
    if (SignalBus* signals = StaticDependenciesHolder::Signals.Get())
        signals->Fire(OnClickableItemEnabledChangedSignal{.Sender = this, .Enabled = enabled});
}

} // namespace orvanta
