/*
 * Moves one card through the states it is handed: parked under the box, flying, or laid in the
 * deck. Changes of parent keep the card's place on screen, so only the flight visibly moves it.
 * The flight runs in local coordinates under the current parent, and the card goes to its final
 * parent when the flight ends. The last speed is remembered for later flights.
 */
#include "ui/boxes/UniversalContainerItemAnimationView.h"

#include "core/log/zoLog.h"
#include "engine/motion/Tweens.h"
#include "engine/scene/Fields.h"
#include "engine/scene/Transform.h"

namespace orvanta {

static const Registered<UniversalContainerItemAnimationView> registered;

void UniversalContainerItemAnimationView::Show(CanvasGroup&, const std::optional<Params>& value) {
    _params = value;
    switch (value->AnimationItemState) {
    case AnimationItemState::Initial:
        return ChangeItemParent(value->StartPositionTransformParent.Get());
    case AnimationItemState::Fly:
        return PlayFlyAnimation();
    case AnimationItemState::Final:
        // Cards that do not fly come here directly and join the deck without a tween.
        return ChangeItemParent(value->FinalPositionTransformParent.Get());
    }
}

void UniversalContainerItemAnimationView::ChangeItemParent(Transform* parent) {
    GetTransform().SetParent(parent, true);
}

void UniversalContainerItemAnimationView::PlayFlyAnimation() {
    if (!_params) return zoLog::Error(this, "Попытка начать анимацию при _params == null");
    // The old flight goes first, so two sequences never pull at the same card.
    KillSequence();
    // The goal is where the card is now. It must be read before the card is moved to the box
    // below, or the flight would end where it starts.
    const Vector3 target = GetTransform().LocalPosition(); // It holds when the window changes.
    GetPart()->SetAlpha(0);
    GetTransform().SetPosition(_params->StartPositionTransformParent->Position());
    Ref<TweenSequence> flight = TweenSequence::Create();
    flight->Append(Tweens::LocalMove(GetTransform(), target, _params->FlyDuration));
    flight->Join(Tweens::Fade(*GetPart(), 1, _params->FlyDuration));
    // The final parent is captured by value, because _params may hold newer parameters by the time
    // the flight ends.
    _sequence.Run(flight, *this)->OnEnd(Owned(this, [this, place = _params->FinalPositionTransformParent] {
        if (!IsEnding()) ChangeItemParent(place.Get());
    }));
    // A new sequence knows nothing of earlier calls to ChangeSpeed(), so the stored speed is
    // applied to it here.
    _sequence.Get()->SetTimeScale(_timeScale);
}

void UniversalContainerItemAnimationView::ChangeSpeed(float timeScale) {
    _timeScale = timeScale;
    if (_sequence.Get()) _sequence.Get()->SetTimeScale(timeScale);
}

} // namespace orvanta
