/*
 * Waits for a delay and then scrolls the deck to its end with a tween sequence, which a drag, the
 * wheel or a step of the deck kills. OnStart begins it only if the content is not smaller than the
 * deck.
 */
#include "ui/scroll/UIDeckAutoScroll.h"

#include "engine/motion/Tweens.h"
#include "engine/scene/Fields.h"
#include "ui/scroll/UIDeck.h"
#include "ui/scroll/UIManagedScrollRect.h"

namespace orvanta {

static const Registered<UIDeckAutoScroll> registered;

UIDeckAutoScroll::~UIDeckAutoScroll() = default;

void UIDeckAutoScroll::OnCreate() {
    _scrollRect = GetComponent<UIManagedScrollRect>();
    _deck = GetComponent<UIDeck>();
    _scrollRect->PositionChanged.Add(this, &UIDeckAutoScroll::OnValueChanged);
    // The deck holds a single callback here, so a handler assigned later would replace this one.
    _deck->scrollButtonClicked = {this, &UIDeckAutoScroll::StopAutoScroll};
}

void UIDeckAutoScroll::OnStart() {
    if (!_deck->ContentSizeLessThenDeckSize()) StartAutoScroll();
}

void UIDeckAutoScroll::StartAutoScroll() {
    StopAutoScroll();
    _sequence = TweenSequence::Create();
    _sequence->SetUnscaled();
    _sequence->Wait(autoScrollDelay);
    if (_scrollRect->ScrollsVertically())
        _sequence->Append(Tweens::ScrollVertical(*_scrollRect, 0, durationScroll)->SetEase(tweenEase));
    else if (_scrollRect->ScrollsHorizontally())
        _sequence->Append(Tweens::ScrollHorizontal(*_scrollRect, 0, durationScroll)->SetEase(tweenEase));
}

void UIDeckAutoScroll::StopAutoScroll() {
    // The member is emptied first, so a repeated call finds nothing to kill.
    if (const Ref<TweenSequence> sequence = std::exchange(_sequence, nullptr)) sequence->Kill();
}

void UIDeckAutoScroll::OnValueChanged(Vector2) {
    // The tween changes the position too, so only a drag counts as the player's doing.
    if (_scrollRect->dragging()) StopAutoScroll();
}

} // namespace orvanta
