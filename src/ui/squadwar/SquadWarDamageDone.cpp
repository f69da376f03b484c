/*
 * Publishes the slider data and label of the damage window and reports its closing through a
 * single event, whether a click or the timer caused it.
 */
#include "ui/squadwar/SquadWarDamageDone.h"

#include "config/texts/FormSquadWarResultConstants.h"
#include "engine/base/tasks/Frame.h"
#include "ui/forms/UIEventArgs.h"
#include "ui/mvvm/ViewModelService.h"

namespace orvanta {

static const BindableViewModel<SliderBarViewModel> members;
static const Registered<SliderBarViewViewModelHolder> holder;
static const Registered<UIFormSquadWarDamageDone> form;

void SliderBarViewModel::UpdateStaticData() {
    Data.SetValue(Model);
    DamageLabel.SetValue(GlobalConstants::FormSquadWarResultConstants::DamageAdded);
}

void SliderBarViewModel::OnClose() {
    OnCloseEvent.ActionReference()(UIEventArgs(this));
}

Task<> SliderBarViewModel::WaitSecondsAndClose(float secondsToWait, CancellationToken token) {
    // Quietly yields true for a cancelled wait, so OnClose follows only a full one. Cancel the
    // token when closing earlier, or the event is raised twice.
    if (!co_await Frame::Delay(secondsToWait, TimeKind::Real, token).Quietly()) OnClose();
}

} // namespace orvanta
