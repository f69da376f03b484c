/*
 * Shows what the insector ship carries in a bubble and keeps that bubble current. OnCreate takes
 * the bubble and gives it a view model; from then on a change of resources or the end of a larva
 * timer leads to RefreshBubble, which fetches fresh data from RuzozHelper for the view model to
 * spread over its properties. OnRemoved undoes both subscriptions before the base class cleans up.
 */
#include "visuals/zerg/InsectorBubbleActivator.h"

#include "app/signals/EconomySignals.h"
#include "engine/base/SignalBus.h"
#include "features/zerg/RuzozHelper.h"
#include "ui/mvvm/ViewModelService.h"
#include "visuals/controllers/ViewTools.h"

namespace orvanta {

static const AllRegistered<InsectorBubbleActivator, InsectorShipBubble> registered;
static const BindableViewModel<InsectorShipBubbleViewModel> members;

void InsectorShipBubbleViewModel::UpdateStaticData() {
    LarvaCounterText.SetValue(Model.LarvaCounterText);
    LarvaTimerText.SetValue(Model.LarvaGatheredTimerText);
    ProgressIconId.SetValue(Model.LarvaIconId);
    Progress.SetValue(Model.ProgressValue);
    ContainerCounterText.SetValue(Model.ContainerCounterText);
    ContainerIconId.SetValue(Model.ContainerIconId);
}

void InsectorBubbleActivator::OnCreate() {
    CreateBubble();
    RefreshBubble();
    StaticDependenciesHolder::Signals->Subscribe<ResourcesChangedSignal>(this, &InsectorBubbleActivator::RefreshBubble);
}

void InsectorBubbleActivator::OnRemoved() {
    StaticDependenciesHolder::Signals->TryUnsubscribe<ResourcesChangedSignal>(this,
                                                                              &InsectorBubbleActivator::RefreshBubble);
    // The event is static and outlives this component, so a handler left in it would be called on
    // a removed object.
    InsectorShipBubbleViewModel::TimeBecameInThePastEvent.Remove(this, &InsectorBubbleActivator::RefreshBubble);
    HintBubbleActivator::OnRemoved();
}

void InsectorBubbleActivator::CreateBubble() {
    // A bubble already held is kept, so a second call neither replaces the view model nor
    // subscribes twice.
    auto* bubble = Bubble() ? nullptr : TakeBubble<InsectorShipBubble>();
    if (!bubble) return;
    _viewModel = New<InsectorShipBubbleViewModel>();
    bubble->SetViewModel(_viewModel);
    InsectorShipBubbleViewModel::TimeBecameInThePastEvent.Add(this, &InsectorBubbleActivator::RefreshBubble);
}

void InsectorBubbleActivator::RefreshBubble() {
    // Without a bubble there is no view model, and the refresh does nothing.
    if (_viewModel) _viewModel->SetModel(RuzozHelper::GetInsectorShipBubbleData());
}

} // namespace orvanta
