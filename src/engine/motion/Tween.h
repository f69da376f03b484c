#pragma once
// A value on its way to another one. A tween starts by itself in the next step, unless a sequence takes it.
#include "engine/base/Callback.h"
#include "engine/base/Ref.h"
#include "engine/base/tasks/Cancellation.h"
#include "engine/base/tasks/Task.h"
#include "engine/motion/AnimationCurve.h"

namespace orvanta {

class Object;
class SceneObject;
class TweenSequence;

enum class Ease : int32_t {
    Unset,
    Linear,
    InSine,
    OutSine,
    InOutSine,
    InQuad,
    OutQuad,
    InCirc,
    InBack,
    OutBack,
    OutBounce
};
enum class TurnMode : int32_t { Shortest, Full }; // Full: the Euler numbers as given, also beyond 360
BOOST_DESCRIBE_ENUM(Ease, Unset, Linear, InSine, OutSine, InOutSine, InQuad, OutQuad, InCirc, InBack, OutBack,
                    OutBounce)
BOOST_DESCRIBE_ENUM(TurnMode, Shortest, Full)

float Eased(Ease ease, float share); // share of the time -> share of the way

class Tween : public RefCounted {
public:
    ~Tween() override;

    // before it starts; each returns the tween itself
    Ref<Tween> SetEase(Ease ease);
    Ref<Tween> SetEase(AnimationCurve curve);               // share of the time -> share of the way
    Ref<Tween> SetEase(Callback<float(float, float)> ease); // (time, duration)
    Ref<Tween> SetDelay(float seconds);
    Ref<Tween> SetRepeats(int32_t count, bool backAndForth = false); // cycles in all, -1 = without end
    Ref<Tween> SetUnscaled(bool unscaled = true);
    Ref<Tween> SetOwner(SceneObject& object); // ends with it
    // at any time; an unset one takes the callback away
    Ref<Tween> OnStart(Callback<void()> callback);
    Ref<Tween> OnStep(Callback<void()> callback);
    Ref<Tween> OnComplete(Callback<void()> callback); // it reached its end
    Ref<Tween> OnEnd(Callback<void()> callback);      // completed or killed, exactly once

    void Kill();     // stops where it stands
    void Complete(); // jumps to the end, skips the inner callbacks not yet run
    void Pause() { _paused = true; }
    void Resume() { _paused = false; }
    void SetTimeScale(float scale) { _timeScale = scale; } // its own, also while it runs
    bool IsActive() const { return !_ended; }              // neither completed nor killed
    bool IsPlaying() const { return !_ended && !_paused; }
    Task<> UntilEnd(CancellationToken token = {}); // a cancelled token kills the tween

    double TotalLength() const; // delay and all cycles; an endless one counts one cycle
    Object* Target() const { return _target.Get(); }

    static void StartLater(Ref<Tween> tween); // from the next step on it runs by itself
    static void StepAll();                    // MotionSteps
    static void KillAll(const Object& target);

protected:
    explicit Tween(float seconds);
    void Follow(Object& target); // ends quietly with it

    virtual void Begin() {}         // reads the start value
    virtual void Show(float way) {} // 0 start value, 1 end value; eases go beyond both
    virtual void EnterCycle(int32_t cycle) { _cycle = cycle; }
    virtual void Rewind();        // back to the first start value, ready to run again
    virtual void EndInner() {}    // the whole of it has ended
    virtual bool CanGoOn() const; // false ends it quietly

private:
    friend class TweenSequence;
    void StepAlone();
    void MoveTo(double time, bool quietly); // since its start, the delay included
    void ShowAt(float share);
    void Finish(bool complete);

    double _duration = 0, _delay = 0; // sums of these must meet exactly
    int32_t _repeats = 1;
    bool _backAndForth = false;
    Ease _ease = Ease::Unset;
    AnimationCurve _easeCurve;
    Callback<float(float, float)> _easeFunction;
    Callback<void()> _onStart, _onStep, _onComplete, _onEnd;
    std::optional<CompletionSource<>> _end;
    std::vector<CancellationToken> _killers;
    Handle<Object> _target;
    Handle<SceneObject> _owner;

    double _time = 0;
    float _timeScale = 1;
    int32_t _cycle = 0;
    bool _unscaled = false, _paused = false, _quiet = false;
    bool _inner = false;                     // belongs to a sequence
    bool _stepped = false;                   // the first step counts no time
    bool _begun = false;                     // the start value was read
    bool _started = false, _arrived = false; // in this cycle of the sequence around it
    bool _ended = false;
};

class TweenSequence : public Tween {
public:
    ~TweenSequence() override;
    static Ref<TweenSequence> Create();
    TweenSequence& Append(Ref<Tween> tween); // a sequence is a tween: they nest
    TweenSequence& Join(Ref<Tween> tween);   // starts with the last thing appended, a wait included
    TweenSequence& Insert(float at, Ref<Tween> tween);
    TweenSequence& Wait(float seconds);             // appends an interval
    TweenSequence& Call(Callback<void()> callback); // appends a step

protected:
    void Show(float way) override;
    void EnterCycle(int32_t cycle) override;
    void Rewind() override;
    void EndInner() override;

private:
    struct Part {
        double At = 0;
        Ref<Tween> Inner; // none: it is a step
        Callback<void()> Step;
        bool Done = false; // the step ran in this cycle
    };
    TweenSequence();
    void Add(Part part);
    void PrepareParts(bool rewind); // for another cycle
    void GoForward(double to);
    void MoveInner(double to, size_t count); // the first of the parts
    void GoBack(double to);

    std::vector<Part> _parts; // in order of time
    double _lastAt = 0;       // where the last thing appended begins
    double _position = 0;
};

} // namespace orvanta
