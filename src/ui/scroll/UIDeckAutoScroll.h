/*
 * Ties one delayed tween to the life of a component: the start sets it going, removal or the
 * player's input ends it.
 */
#pragma once

#include "engine/motion/Tween.h"
#include "engine/scene/Component.h"
#include "engine/ui/input/PointerEvents.h"

namespace orvanta {

class UIDeck;
class UIManagedScrollRect;

// It scrolls the deck beside it to the end once, unless the player does.
class UIDeckAutoScroll : public Component, public IWheel {
public:
    ~UIDeckAutoScroll() override;
    void OnCreate() override;
    void OnStart() override;
    void OnRemoved() override { StopAutoScroll(); }
    // A wheel turn is not a drag, so OnValueChanged would not notice it.
    void OnWheel(PointerData*) override { StopAutoScroll(); }

    Ease tweenEase = Ease::Linear;
    float autoScrollDelay = 5, durationScroll = 5; // seconds

    void StartAutoScroll();
    void StopAutoScroll();

private:
    void OnValueChanged(Vector2);
    Handle<UIManagedScrollRect> _scrollRect;
    Handle<UIDeck> _deck;
    // Null before the first start and after a stop.
    Ref<TweenSequence> _sequence;
    BOOST_DESCRIBE_CLASS(UIDeckAutoScroll, (Component), (tweenEase, autoScrollDelay, durationScroll), (), ())
};

} // namespace orvanta
