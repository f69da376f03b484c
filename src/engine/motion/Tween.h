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
// Full takes the Euler numbers as given, also beyond 360.
enum class TurnMode : int32_t { Shortest, Full };
BOOST_DESCRIBE_ENUM(Ease, Unset, Linear, InSine, OutSine, InOutSine, InQuad, OutQuad, InCirc, InBack, OutBack,
                    OutBounce)
BOOST_DESCRIBE_ENUM(TurnMode, Shortest, Full)

// Turns a share of the time into a share of the way.
float Eased(Ease ease, float share);

class Tween : public RefCounted {
public:
    ~Tween() override;

    // before it starts; each returns the tween itself
    Ref<Tween> SetEase(Ease ease);
    // The curve turns a share of the time into a share of the way.
    Ref<Tween> SetEase(AnimationCurve curve);
    // The function takes time and duration.
    Ref<Tween> SetEase(Callback<float(float, float)> ease);
    Ref<Tween> SetDelay(float seconds);
    // Counts all cycles, and -1 is without end.
    Ref<Tween> SetRepeats(int32_t count, bool backAndForth = false);
    Ref<Tween> SetUnscaled(bool unscaled = true);
    Ref<Tween> SetOwner(SceneObject& object);
    // at any time; an unset one takes the callback away
    Ref<Tween> OnStart(Callback<void()> callback);
    Ref<Tween> OnStep(Callback<void()> callback);
    Ref<Tween> OnComplete(Callback<void()> callback);
    // Runs exactly once, when the tween is completed or killed.
    Ref<Tween> OnEnd(Callback<void()> callback);

    // Stops where it stands.
    void Kill();
    // Jumps to the end, and skips the inner callbacks not yet run.
    void Complete();
    void Pause() { _paused = true; }
    void Resume() { _paused = false; }
    // Sets the tween's own scale, also while it runs.
    void SetTimeScale(float scale) { _timeScale = scale; }
    bool IsActive() const { return !_ended; }
    bool IsPlaying() const { return !_ended && !_paused; }
    // A cancelled token kills the tween.
    Task<> UntilEnd(CancellationToken token = {});

    // Sums delay and all cycles, and an endless one counts one cycle.
    double TotalLength() const;
    Object* Target() const { return _target.Get(); }

    // It runs by itself from the next step on.
    static void StartLater(Ref<Tween> tween);
    // MotionSteps calls it.
    static void StepAll();
    static void KillAll(const Object& target);

protected:
    explicit Tween(float seconds);
    void Follow(Object& target);

    virtual void Begin() {}
    // Takes 0 for the start value and 1 for the end value, and eases go beyond both.
    virtual void Show(float way) {}
    virtual void EnterCycle(int32_t cycle) { _cycle = cycle; }
    // Goes back to the first start value, ready to run again.
    virtual void Rewind();
    virtual void EndInner() {}
    // A false ends it quietly.
    virtual bool CanGoOn() const;

private:
    friend class TweenSequence;
    void StepAlone();
    void MoveTo(double time, bool quietly);
    void ShowAt(float share);
    void Finish(bool complete);

    // Sums of these must meet exactly.
    double _duration = 0, _delay = 0;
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
    bool _inner = false;
    // The first step counts no time.
    bool _stepped = false;
    bool _begun = false;
    // Both speak of this cycle of the sequence around it.
    bool _started = false, _arrived = false;
    bool _ended = false;
};

class TweenSequence : public Tween {
public:
    ~TweenSequence() override;
    static Ref<TweenSequence> Create();
    // A sequence is a tween, so they nest.
    TweenSequence& Append(Ref<Tween> tween);
    // Starts it with the last thing appended, a wait included.
    TweenSequence& Join(Ref<Tween> tween);
    TweenSequence& Insert(float at, Ref<Tween> tween);
    TweenSequence& Wait(float seconds);
    TweenSequence& Call(Callback<void()> callback);

protected:
    void Show(float way) override;
    void EnterCycle(int32_t cycle) override;
    void Rewind() override;
    void EndInner() override;

private:
    struct Part {
        double At = 0;
        // A part is an inner tween, or else a step.
        Ref<Tween> Inner;
        Callback<void()> Step;
        bool Done = false;
    };
    TweenSequence();
    void Add(Part part);
    void PrepareParts(bool rewind);
    void GoForward(double to);
    // Moves only the first of the parts.
    void MoveInner(double to, size_t count);
    void GoBack(double to);

    // They stand in order of time.
    std::vector<Part> _parts;
    // Tells where the last thing appended begins.
    double _lastAt = 0;
    double _position = 0;
};

} // namespace orvanta
