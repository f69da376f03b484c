/*
 * Declares a component that slides one content rectangle behind a viewport. Pointer handlers take
 * drags and wheel turns, while StepAll is the static entry through which Ui::StepScrolls moves
 * lists on each frame. Content, velocity and drag state are shared by both axes, and a flag per
 * axis says which way the list scrolls. Hearers of PositionChanged get the normalised position and
 * may call ShiftContent, which carries the start of a running drag along with the content.
 */
#pragma once

#include "engine/base/Maths.h"
#include "engine/scene/WiredEvent.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/UiBehaviour.h"
#include "engine/ui/input/PointerEvents.h"

namespace orvanta {

class ScrollRect : public UiBehaviour,
                   public IPotentialDrag,
                   public IBeginDrag,
                   public IDrag,
                   public IEndDrag,
                   public IWheel {
public:
    Handle<RectTransform> Content() const { return _content; }
    void SetContent(const Handle<RectTransform>& content);
    Handle<RectTransform> Viewport() const { return _viewport; }
    void SetViewport(const Handle<RectTransform>& viewport); // none = own
    // The enum value is the array index, so it must be 0 or 1. Slot 0 is horizontal and slot 1
    // vertical, as the named pairs further down rely on.
    bool Scrolls(Axis axis) const { return _scrolls[int32_t(axis)]; }
    void SetScrolls(Axis axis, bool value) { _scrolls[int32_t(axis)] = value; }
    float WheelStep() const { return _wheelStep; }
    void SetWheelStep(float unitsPerNotch) { _wheelStep = unitsPerNotch; }
    Vector2 Velocity() const { return _velocity; }
    void SetVelocity(Vector2 unitsPerSecond) { _velocity = unitsPerSecond; }
    void StopMovement() { _velocity = {}; }
    Vector2 NormalizedPosition() const;
    void SetNormalizedPosition(Vector2 value);
    void SetNormalizedPosition(Axis axis, float value);
    void ShiftContent(Vector2 delta);    // moves the content and the start of a drag in progress
    WiredEvent<Vector2> PositionChanged; // the normalised position

    void OnPotentialDrag(PointerData* data) override;
    void OnBeginDrag(PointerData* data) override; // may be called again with a held record
    void OnDrag(PointerData* data) override;
    void OnEndDrag(PointerData* data) override;
    void OnWheel(PointerData* data) override;

    bool ScrollsHorizontally() const { return _scrolls[0]; } // the fields behind Scrolls
    void SetScrollsHorizontally(bool value) { _scrolls[0] = value; }
    bool ScrollsVertically() const { return _scrolls[1]; }
    void SetScrollsVertically(bool value) { _scrolls[1] = value; }

    static void StepAll(); // for Ui::StepScrolls
    void EngineSwitched(bool on) override;
    void MakeDefaultParts() override;

private:
    struct Span {
        float Low = 0, High = 0;
        float Length() const { return High - Low; }
    };
    struct State {
        Vector2 Position, Content, View;
        bool operator==(const State& other) const;
    };
    const RectTransform& View() const;
    Span ViewSpan(int32_t axis) const;
    Span ContentSpan(int32_t axis) const;
    float Excess(int32_t axis, float delta) const;
    Vector2 Place() const;
    void MoveContent(Vector2 delta);
    bool ToView(PointerData* data, Vector2& point) const;
    void Step(float seconds);
    void MeasureSpeed(float seconds); // of the finger since the last frame
    State Now() const;
    void Report();

    Handle<RectTransform> _content, _viewport;
    bool _scrolls[2] = {true, true};
    // Units per wheel notch: at 35, two notches down move the content 70 units up.
    float _wheelStep = 35;
    Vector2 _velocity;
    // Empty while nobody drags. No plain number could stand for that, since fingers count from 0
    // and the mouse has negative ids.
    std::optional<int32_t> _dragger;  // the pointer that drags
    Vector2 _dragPoint, _dragContent; // where pointer and content were at the start
    Vector2 _dragged;                 // since the last frame
    State _reported;
    // A default State could also be a real one, so this flag tells whether _reported holds
    // anything yet.
    bool _hasReported = false;
};
// Properties are listed as getter and setter pairs without an axis argument, which is why the
// scroll flags need their own named accessors.
BOOST_DESCRIBE_STRUCT(ScrollRect, (UiBehaviour),
                      (Content, SetContent, Viewport, SetViewport, ScrollsHorizontally, SetScrollsHorizontally,
                       ScrollsVertically, SetScrollsVertically, WheelStep, SetWheelStep, PositionChanged))

} // namespace orvanta
