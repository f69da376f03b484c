#pragma once
// What Animation and Animator share: they take part in the frame and hand out the events of their clips.
#include "engine/scene/Component.h"

namespace orvanta {

class AnimationClip;

class ClipPlayer : public Component {
public:
    ~ClipPlayer() override;

    // All that are switched on take one step and show their poses; then the events passed are raised.
    static void StepAll();
    static void ShowNew(); // those switched on since then, before the picture is drawn

protected:
    virtual void Advance() = 0; // by this frame's time

    void SwitchPlayer(bool on); // takes part in StepAll

    // A stretch of a clip, in seconds that count on through its loops. It began `after` seconds into this evaluation.
    struct Stretch {
        double From = 0, To = 0;
        bool WithStart = false; // an event at its very beginning belongs to it
        bool Loop = false;
        double Speed = 1;
        double After = 0;
    };
    // Events wait until the poses are written: those noted since a mark are put in order, and raised by whoever began.
    static size_t MarkEvents();
    void NoteEvents(const Handle<AnimationClip>& clip, const Stretch& stretch);
    static void SortEvents(size_t mark);
    static void RaiseEvents(size_t mark);
    void DropEvents() { ++_run; } // of what played until now

private:
    BOOST_DESCRIBE_CLASS(ClipPlayer, (Component), (), (), ())
    static void Step(ClipPlayer& player);
    uint32_t _run = 0;
};

} // namespace orvanta
