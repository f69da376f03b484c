/*
 * Runs the short life of the promotion bubble. UpdateStaticData fills the texts, shows the bubble
 * at once and starts a hide task. The task waits for the preloader to go, then for the delay, asks
 * for a fade and clears IsVisible in its callback. The slot _hide lets a later update end the
 * earlier task.
 */
#include "ui/pass/OrvantaPassPromoDataViewModel.h"

#include "app/managers/BlurScreenManager.h"
#include "core/services/StaticDependenciesHolder.h"
#include "engine/base/tasks/Frame.h"
#include "engine/scene/Fields.h"
#include "ui/mvvm/ViewModelService.h"

namespace orvanta {

static const BindableViewModel<OrvantaPassPromoDataViewModel> members;
static const Registered<UIOrvantaPassPromoDataViewModelHolder> holder;

OrvantaPassPromoDataViewModel::OrvantaPassPromoDataViewModel() {
    ShowToggle(/*show=*/false, /*instantly=*/true);
}

OrvantaPassPromoDataViewModel::~OrvantaPassPromoDataViewModel() = default;

void OrvantaPassPromoDataViewModel::UpdateStaticData() {
    IsVisible.SetValue(Model->HasPromo());
    CounterTill.SetValue(Model->GetTillText());
    Title.SetValue(Model->GetTitleText());
    // Comes before the early return, so an old timer also ends when the new data has no promotion.
    _hide.Cancel();
    if (!Model->HasPromo()) return;
    ShowToggle(/*show=*/true, /*instantly=*/true);
    HideWithDelay(ShowTime, _hide.Restart({})).Forget();
}

void OrvantaPassPromoDataViewModel::ShowToggle(bool show, bool instantly, Callback<void()> callback) {
    ShowHide.SetValue(New<Mvvm2Param<float, bool>>(show ? 1.0f : 0.0f, instantly, std::move(callback)));
}

Task<> OrvantaPassPromoDataViewModel::HideWithDelay(float delay, CancellationToken token) {
    const auto isLoaded = [] { return !StaticDependenciesHolder::BlurScreenManager->ShowingPreloader(); };
    // Without this wait the four seconds could run out behind the preloader.
    if (co_await Frame::Until(isLoaded, token).Quietly()) co_return;
    if (co_await Frame::Delay(delay, TimeKind::Game, token).Quietly()) co_return;
    // The view model keeps this callback, so a handle avoids a circle.
    ShowToggle(/*show=*/false, /*instantly=*/false, [promo = Handle(this)] {
        // Cleared in the callback and not right after ShowToggle, which would cut the fade short.
        if (promo) promo->IsVisible.SetValue(false);
    });
}

void OrvantaPassPromoDataViewModel::CounterTillBecomeInThePast(const orvanta::Value&) {
    CounterTill.SetValue("");
    PromoBecameInThePast(*this);
}

} // namespace orvanta
