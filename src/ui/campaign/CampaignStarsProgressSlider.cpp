/*
 * Shows the campaign's stars as a text and a bar, and lets new stars fly from the player's
 * asteroid on the map to the slider. For a star that flies, an arrival sends the first message and
 * starts a pulse, and the end of the pulse sends the second. Both go by method name to the objects
 * above, which do the counting; the slider itself never raises the number. Stars in the air are
 * kept in a list so that switching the slider off can settle them.
 */
#include "ui/campaign/CampaignStarsProgressSlider.h"

#include "app/root/AppViews.h"
#include "battle/asteroids/Asteroid.h"
#include "core/collections/Extentions.h"
#include "core/services/StaticDependenciesHolder.h"
#include "engine/base/text/Format.h"
#include "engine/scene/Fields.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"
#include "engine/ui/RectTransform.h"
#include "ui/motion/CounterSpriteAnimation.h"
#include "ui/rewards/StarFlightController.h"
#include "ui/text/ZoText.h"
#include "views/map/MapView.h"

namespace orvanta {

static const Registered<CampaignStarsProgressSlider> registered;

CampaignStarsProgressSlider::~CampaignStarsProgressSlider() = default;

void CampaignStarsProgressSlider::SetProgressCounterValue(int32_t currentStarsCount, int32_t maxStarsCount) {
    ProgressCounter->SetText(Format("{0}/{1}", currentStarsCount, maxStarsCount));
    // A maximum of 0 gives an empty bar instead of a division by zero.
    const float share = maxStarsCount > 0 ? float(currentStarsCount) / float(maxStarsCount) : 0;
    if (ProgressScale->Type() == ImageType::Filled) return ProgressScale->SetFillAmount(share);
    RectTransform& bar = ProgressScale->Rectangle();
    // The full width is measured once, before the first resize. With a width of 200, 3 of 5 stars
    // give 120; measuring again for 4 of 5 would take 120 as full and give 96 instead of 160.
    if (!_initialProgressScaleWidth) _initialProgressScaleWidth = bar.LocalRect().width;
    bar.SetSize(Axis::Horizontal, share * *_initialProgressScaleWidth);
}

// A star that cannot fly, as while the map still loads, counts at once.
void CampaignStarsProgressSlider::StartFlightAnimation() {
    // Each step may yield null: no map, no own asteroid, no object for it, no canvas above. Any of
    // these leaves the star without a flight.
    const MapView* view = Holder::AppViews->GetCurrentMapView();
    const Asteroid* home = view ? view->OurAsteroid() : nullptr;
    const SceneObject* start = home ? home->GameObject() : nullptr;
    Canvas* canvas = RectTransform::CanvasAbove(&GetTransform());
    StarFlightController* star =
        start && canvas ? StarGroup->CopyTo(*canvas, start->GetTransform().Position(), /*uiCamera=*/false) : nullptr;
    if (!star) {
        // Both messages go out in the same order as for a star that flies, so the receiver needs
        // no special case.
        Tell(BonusStarFlightAnimationCompletedMessageName);
        return Tell(BonusStarTargetInAnimationCompletedMessageName);
    }
    // The handler and the list entry are in place before the flight starts, so even an immediate
    // arrival is handled in full.
    star->AnimationCompleted.Add(this, &CampaignStarsProgressSlider::OnArrived);
    _starsList.emplace_back(star);
    star->StartFlightAnimation(RectTransform::Of(&star->GetTransform()), RectTransform::Of(&StarGroup->GetTransform()),
                               /*uiCamera=*/false);
}

void CampaignStarsProgressSlider::OnArrived(StarFlightController& star) {
    // Taken off the list first, so StopAnimations() cannot count this star a second time.
    std::erase(_starsList, &star);
    DestroyObject(&star.GetSceneObject());
    Tell(BonusStarFlightAnimationCompletedMessageName); // before the pulse, which may end at once
    // A pulse from the star before may still be running; it is stopped so that this one plays from
    // its start.
    TargetInAnimation->StopAnimation();
    TargetInAnimation->GetSceneObject().SetActive(true);
    TargetInAnimation->StartAnimation({this, &CampaignStarsProgressSlider::OnPulseEnded});
}

void CampaignStarsProgressSlider::OnPulseEnded(CounterSpriteAnimation&, bool) {
    // The pulse may end while the slider is being torn down; then nobody is told.
    if (IsEnding() || !TargetInAnimation) return;
    StopPulse();
    Tell(BonusStarTargetInAnimationCompletedMessageName);
}

void CampaignStarsProgressSlider::StopAnimations() {
    // The list is emptied before the loop, because a message may lead back into this class while
    // the stars are being walked through. With two stars in the air, two arrivals are reported.
    for (const auto& star : std::exchange(_starsList, {})) {
        Extentions::DestroySceneObject(star.Get());
        if (!IsEnding()) Tell(BonusStarFlightAnimationCompletedMessageName); // It counts without its flight.
    }
    if (TargetInAnimation) StopPulse();
}

void CampaignStarsProgressSlider::StopPulse() {
    // Callers check TargetInAnimation first. The target is restored before it is hidden, so the
    // next pulse begins from its normal look.
    TargetInAnimation->StopAnimation();
    TargetInAnimation->Restore();
    TargetInAnimation->GetSceneObject().SetActive(false);
}

void CampaignStarsProgressSlider::Tell(const std::string& method) {
    // An empty name means that this event is not wanted.
    if (!method.empty()) GetSceneObject().CallUpwards(method);
}

} // namespace orvanta
