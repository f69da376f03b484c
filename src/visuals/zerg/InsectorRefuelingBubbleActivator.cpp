/*
 * Shows a countdown to the end of refuelling while a camera sees the insector. Coming into view
 * takes a bubble with a new view model, and leaving it gives the bubble back. When the countdown
 * ends, OnRefuelled destroys the activator.
 */
#include "visuals/zerg/InsectorRefuelingBubbleActivator.h"

#include "engine/base/text/FormatOrAsIs.h"
#include "localisation/L10N.h"
#include "model/world/LibModel.h"
#include "ui/mvvm/ViewModelService.h"
#include "visuals/controllers/ViewTools.h"
#include "visuals/pass/OrvantaPassBubble.h"
#include "visuals/zerg/RefuelingBubble.h"

namespace orvanta {

static const AllRegistered<InsectorRefuelingBubbleActivator, RefuelingBubble> registered;
static const BindableViewModel<RefuelingBubbleViewModel> members;

void InsectorRefuelingBubbleActivator::OnCreate() { // Only what is drawn hears of cameras.
    if (!GetComponent<Renderer>()) GetSceneObject().AddComponent<SpriteRenderer>();
}

void InsectorRefuelingBubbleActivator::OnSeenByCamera(bool seen) {
    if (seen)
        CreateBubble();
    else
        ReturnBubble();
}

void InsectorRefuelingBubbleActivator::CreateBubble() {
    if (Bubble()) return;
    auto* bubble = TakeBubble<RefuelingBubble>();
    if (!bubble) return;
    // Read anew for each bubble, so one taken later counts down to the current value.
    const int32_t end = StaticDependenciesHolder::LibModel->Get("zerg", "campaign_state", "at");
    const auto viewModel = New<RefuelingBubbleViewModel>();
    // Subscribed before the model is set, so that an end reported at once would not be missed.
    viewModel->TimeBecameInThePastEvent.Add(this, &InsectorRefuelingBubbleActivator::OnRefuelled);
    viewModel->SetModel({FormatOrAsIs(L10N::GetLocalizedL10NInfo("bubble_insector_refueling"), end)});
    bubble->SetViewModel(viewModel);
}

void InsectorRefuelingBubbleActivator::ShowBubble() {
    // A new bubble needs no replay; one already held runs its scale animation again.
    if (!Bubble()) return CreateBubble();
    if (auto* animator = Bubble()->GetComponentBelow<OrvantaPassBubbleScaleAnimator>(Search::WithInactive))
        animator->ShowBubbleSequence();
}

} // namespace orvanta
