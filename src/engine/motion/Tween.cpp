/*
 * Changes values over time. StepAll moves the running tweens by the frame's time; MoveTo turns a
 * tween's time into a cycle and a share of it, and ShowAt eases that share and passes it to Show.
 * A TweenSequence is a tween whose Show moves inner tweens and runs steps; inner tweens drop out
 * of the running list and are driven by their sequence. Finish ends a tween once, whether it
 * arrived, was killed or lost its target. Callbacks may end a tween midway, so _ended is looked at
 * again after calling out.
 */
#include "engine/motion/Tween.h"

#include "engine/base/Log.h"
#include "engine/base/Maths.h"
#include "engine/base/tasks/Time.h"
#include "engine/scene/SceneObject.h"

namespace orvanta {

namespace {

std::vector<Ref<Tween>> running; // in the order in which they were started

// Falls below 0 until p is about 0.63, then climbs to 1.
float BackIn(float p) {
    constexpr float overshoot = 1.70158f;
    return p * p * ((overshoot + 1) * p - overshoot);
}

// Four parabolas, each lifted so that it meets 1 where it touches its neighbour. At p = 1 the last
// gives 0.015625 + 0.984375 = 1.
float BounceOut(float p) {
    constexpr float steepness = 7.5625f, width = 2.75f;
    auto arc = [](float from) { return steepness * from * from; };
    if (p < 1 / width) return arc(p);
    if (p < 2 / width) return arc(p - 1.5f / width) + 0.75f;
    if (p < 2.5f / width) return arc(p - 2.25f / width) + 0.9375f;
    return arc(p - 2.625f / width) + 0.984375f;
}

} // namespace

float Eased(Ease ease, float p) {
    switch (ease) {
    case Ease::Linear:
        return p;
    case Ease::InSine:
        return 1 - std::cos(p * Maths::Pi / 2);
    case Ease::OutSine:
        return std::sin(p * Maths::Pi / 2);
    case Ease::InOutSine:
        return (1 - std::cos(p * Maths::Pi)) / 2;
    case Ease::InQuad:
        return p * p;
    case Ease::InCirc:
        // The max keeps the root real if p slightly exceeds 1.
        return 1 - std::sqrt(std::max(0.0f, 1 - p * p));
    case Ease::InBack:
        return BackIn(p);
    case Ease::OutBack:
        return 1 - BackIn(1 - p);
    case Ease::OutBounce:
        return BounceOut(p);
    case Ease::Unset:
    case Ease::OutQuad:
        break;
    }
    // Unset and OutQuad share this curve: 0.5 gives 0.75.
    return p * (2 - p);
}

// Negative, infinite and NaN lengths become 0, and such a tween arrives as soon as it starts.
Tween::Tween(float seconds) : _duration(std::isfinite(seconds) ? std::max(0.0f, seconds) : 0) {}
Tween::~Tween() = default;

void Tween::StartLater(Ref<Tween> tween) {
    running.push_back(std::move(tween));
}

void Tween::Follow(Object& target) {
    _target = &target;
}

Ref<Tween> Tween::SetEase(Ease ease) {
    _ease = ease;
    // A curve or function set earlier would go before the named ease in ShowAt.
    _easeCurve = {};
    _easeFunction = {};
    return this;
}
Ref<Tween> Tween::SetEase(AnimationCurve curve) {
    _easeCurve = std::move(curve);
    return this;
}
Ref<Tween> Tween::SetEase(Callback<float(float, float)> ease) {
    _easeFunction = std::move(ease);
    return this;
}
Ref<Tween> Tween::SetDelay(float seconds) {
    _delay = std::max(0.0f, seconds);
    return this;
}
Ref<Tween> Tween::SetRepeats(int32_t count, bool backAndForth) {
    // Zero counts as one; a negative count repeats without end.
    _repeats = count == 0 ? 1 : count;
    _backAndForth = backAndForth;
    return this;
}
Ref<Tween> Tween::SetUnscaled(bool unscaled) {
    _unscaled = unscaled;
    return this;
}
Ref<Tween> Tween::SetOwner(SceneObject& object) {
    _owner = &object;
    return this;
}
Ref<Tween> Tween::OnStart(Callback<void()> callback) {
    _onStart = std::move(callback);
    return this;
}
Ref<Tween> Tween::OnStep(Callback<void()> callback) {
    _onStep = std::move(callback);
    return this;
}
Ref<Tween> Tween::OnComplete(Callback<void()> callback) {
    _onComplete = std::move(callback);
    return this;
}
Ref<Tween> Tween::OnEnd(Callback<void()> callback) {
    _onEnd = std::move(callback);
    return this;
}

double Tween::TotalLength() const {
    // An endless tween counts as a single cycle.
    return _delay + _duration * std::max(1, _repeats);
}

void Tween::Kill() {
    Finish(false);
}

void Tween::Complete() {
    if (_ended) return;
    Ref<Tween> self(this);
    // An endless one ends with its present cycle.
    if (_repeats < 0) _repeats = _cycle + 1;
    // Shows the final values without step callbacks. The max keeps a tween already past its length
    // from moving back.
    MoveTo(std::max(_time, TotalLength()), true);
    Finish(true);
}

// All who wait share one end. A cancelled token kills the tween, which also completes the wait;
// the tokens are kept so that Finish can withdraw the callback from them.
Task<> Tween::UntilEnd(CancellationToken token) {
    if (token.IsCancelled()) Kill();
    if (_ended) return Task<>::Done();
    if (!_end) _end.emplace();
    token.Add(Callback<void()>(this, &Tween::Kill));
    _killers.push_back(token);
    return _end->Awaited();
}

bool Tween::CanGoOn() const {
    if (_target.IsLost() || _owner.IsLost()) return false;
    // Neither target nor owner is required; one that was set must not be ending.
    return !(_target && _target->IsEnding()) && !(_owner && _owner->IsEnding());
}

void Tween::StepAll() {
    // Those started meanwhile wait for the next step.
    size_t count = running.size();
    for (size_t i = 0; i < count; ++i) {
        // Holds its own reference and goes by index, since callbacks may start tweens and so
        // reallocate the list.
        Ref<Tween> tween = running[i];
        try {
            tween->StepAlone();
        } catch (...) {
            Log::Write(std::current_exception(), tween->_target.Get());
            try {
                // Killing runs callbacks too, which may throw in turn; the other tweens still get
                // their step.
                tween->Kill();
            } catch (...) {
                Log::Write(std::current_exception(), tween->_target.Get());
            }
        }
    }
    std::erase_if(running, [](const Ref<Tween>& tween) { return tween->_ended || tween->_inner; });
}

void Tween::KillAll(const Object& target) {
    // Works on a copy, because the callbacks of Kill may change the list.
    for (const Ref<Tween>& tween : std::vector<Ref<Tween>>(running)) {
        if (!tween->_inner && tween->_target.Get() == &target) tween->Kill();
    }
}

void Tween::StepAlone() {
    if (_ended || _inner) return;
    // Comes before the pause, so that a paused tween also ends with its target.
    if (!CanGoOn()) return Finish(false);
    if (_paused) return;
    // The first step passes no time, so a tween shows its beginning before it moves, however long
    // that frame was.
    float passed = _stepped ? (_unscaled ? Time::UnscaledDelta() : Time::Delta()) * _timeScale : 0;
    _stepped = true;
    MoveTo(_time + passed, false);
    if (_arrived) Finish(true);
}

// Goes to a moment of its own time, forwards or back; `quietly` leaves out the callbacks of inner tweens and steps.
void Tween::MoveTo(double time, bool quietly) {
    _time = time;
    _quiet = quietly;
    double since = time - _delay;
    if (since < 0) {
        // It was moved back to before its start.
        if (_started) ShowAt(0);
        _started = _arrived = false;
        return;
    }
    // Begin runs once in a tween's life, while _started is cleared by rewinding and may be set
    // again.
    if (!_begun) {
        _begun = true;
        Begin();
    }
    if (!_started) {
        _started = true;
        if (!quietly || !_inner) _onStart();
    }
    // The end belongs to the last cycle. With a duration of 2 and 3 repeats, 5 seconds give cycle
    // 2 at 0.5, and 6 give cycle 2 at 1 instead of cycle 3 at 0.
    bool atEnd = _duration <= 0 || (_repeats > 0 && since >= _duration * _repeats);
    int32_t cycle = atEnd ? std::max(1, _repeats) - 1 : Maths::ToInt(since / _duration);
    if (cycle != _cycle && !_ended) EnterCycle(cycle);
    if (_ended) return;
    ShowAt(atEnd ? 1 : float(std::min(1.0, since / _duration - cycle)));
    if (_ended) return;
    if (!quietly) _onStep();
    bool arrives = atEnd && !_arrived;
    _arrived = atEnd;
    // An inner tween reports completion here and stays unended, so that its sequence can move it
    // back or repeat it. Others report it in Finish.
    if (arrives && _inner && !quietly && !_ended) _onComplete();
}

void Tween::ShowAt(float share) {
    // Odd cycles run backwards: 0.25 becomes 0.75.
    if (_backAndForth && _cycle % 2 == 1) share = 1 - share;
    // A function goes before a curve, and a curve before the named ease. It gets the time passed
    // and the duration, and is left out when the duration is 0.
    if (_easeFunction) return Show(_duration > 0 ? _easeFunction(share * float(_duration), float(_duration)) : share);
    Show(_easeCurve.IsEmpty() ? Eased(_ease, share) : _easeCurve.Evaluate(share));
}

void Tween::Rewind() {
    if (_begun) {
        _cycle = 0;
        ShowAt(0);
    }
    _started = _arrived = false;
    _time = 0;
}

void Tween::Finish(bool complete) {
    if (_ended) return;
    // The callbacks below may drop the last other reference.
    Ref<Tween> self(this);
    // Set before any callback, so that a Kill or Complete from inside one does nothing.
    _ended = true;
    // The callbacks go with the tween's end, and with them the widgets they hold.
    Callback<void()> completed = std::exchange(_onComplete, {});
    _onStart = _onStep = {};
    _easeFunction = {};
    if (complete) completed();
    EndInner();
    std::exchange(_onEnd, {})();
    for (const CancellationToken& token : _killers) token.Remove(Callback<void()>(this, &Tween::Kill));
    _killers.clear();
    // Last, so whoever waited resumes after the end callbacks have run.
    if (_end) _end->TrySetResult();
}

TweenSequence::TweenSequence() : Tween(0) {
    // Linear keeps the sequence's share in step with its time; another ease would bend the timing
    // of all its parts.
    _ease = Ease::Linear;
}
TweenSequence::~TweenSequence() = default;

Ref<TweenSequence> TweenSequence::Create() {
    Ref<TweenSequence> sequence(new TweenSequence, false);
    StartLater(sequence);
    return sequence;
}

void TweenSequence::Add(Part part) {
    double length = 0;
    if (part.Inner) {
        part.Inner->_inner = true;
        length = part.Inner->TotalLength();
        // What follows would never come.
        if (part.Inner->_repeats < 0) part.Inner->_repeats = 1;
    }
    _duration = std::max(_duration, part.At + length);
    // Parts stay sorted by time, with equal times in order of adding; the loops that go forward
    // stop at the first later part.
    auto place = std::upper_bound(_parts.begin(), _parts.end(), part.At,
                                  [](double at, const Part& other) { return at < other.At; });
    _parts.insert(place, std::move(part));
}

// Starts where all so far has ended, and Join reuses that start. After a tween of 2 seconds,
// appending one of 1 and joining one of 3 puts both at 2 and makes the sequence 5 long.
TweenSequence& TweenSequence::Append(Ref<Tween> tween) {
    _lastAt = _duration;
    return Insert(_lastAt, std::move(tween));
}

TweenSequence& TweenSequence::Join(Ref<Tween> tween) {
    return Insert(_lastAt, std::move(tween));
}

TweenSequence& TweenSequence::Insert(float at, Ref<Tween> tween) {
    // A null or inactive tween is passed over without notice.
    if (tween && tween->IsActive()) Add({std::max(0.0f, at), std::move(tween), {}});
    return *this;
}

TweenSequence& TweenSequence::Wait(float seconds) {
    _lastAt = _duration;
    _duration += std::max(0.0f, seconds);
    return *this;
}

TweenSequence& TweenSequence::Call(Callback<void()> callback) {
    _lastAt = _duration;
    Add({_lastAt, nullptr, std::move(callback)});
    return *this;
}

void TweenSequence::Show(float way) {
    // An ease may overshoot, but a sequence has no moments outside its length.
    double to = double(std::clamp(way, 0.0f, 1.0f)) * _duration;
    // A backward cycle begins at the very end, where nothing is smaller yet; the second test makes
    // it go back there too, so that steps at the end run.
    bool back = to < _position || (_backAndForth && _cycle % 2 == 1);
    _position = to;
    if (back)
        GoBack(to);
    else
        GoForward(to);
}

void TweenSequence::GoForward(double to) {
    // Steps see the values of their own moment, also when one long frame passes several.
    for (size_t i = 0; i < _parts.size() && _parts[i].At <= to && !_ended; ++i) {
        if (_parts[i].Inner || _parts[i].Done) continue;
        _parts[i].Done = true;
        if (_quiet) continue;
        // Brings only the parts before this step to its moment. With a tween from 0 to 2, a step
        // at 1 and a frame that reaches 3, the tween shows 1, the step runs, and then the tween
        // arrives.
        MoveInner(_parts[i].At, i);
        // Runs a copy, since the step may end the sequence, which clears _parts.
        if (!_ended) Callback<void()>(_parts[i].Step)();
    }
    MoveInner(to, _parts.size());
}

void TweenSequence::MoveInner(double to, size_t count) {
    for (size_t i = 0; i < count && !_ended && _parts[i].At <= to; ++i) {
        Ref<Tween> inner = _parts[i].Inner;
        if (!inner || inner->_ended || inner->_arrived) continue;
        if (inner->CanGoOn())
            inner->MoveTo(to - _parts[i].At, _quiet);
        else
            inner->Finish(false);
    }
}

void TweenSequence::GoBack(double to) {
    // From the last part to the first, so where parts change the same value, the earlier one has
    // the last word.
    for (size_t i = _parts.size(); i-- > 0 && !_ended;) {
        Part& part = _parts[i];
        if (Ref<Tween> inner = part.Inner) {
            if (inner->_ended || !inner->_started || to >= part.At + inner->TotalLength()) continue;
            if (inner->CanGoOn())
                inner->MoveTo(to - part.At, _quiet);
            else
                inner->Finish(false);
            // A part that begins with the sequence has no moment before its start to be moved to.
            if (to <= part.At) inner->_started = inner->_arrived = false;
        } else if (part.At >= to && !part.Done) {
            // PrepareParts cleared this at the turn, so a step runs once more on the way back.
            part.Done = true;
            if (!_quiet) Callback<void()>(part.Step)();
        }
    }
}

void TweenSequence::EnterCycle(int32_t cycle) {
    // One cycle at a time: going from 0 to 2 first finishes cycle 0, then all of cycle 1, so that
    // no step is lost.
    while (_cycle < cycle && !_ended) {
        // What one long frame passed over runs all the same.
        ShowAt(1);
        if (_ended) return;
        // A sequence that turns round leaves its inner tweens at their ends, to be moved back from
        // there.
        PrepareParts(/*rewind=*/!_backAndForth);
        ++_cycle;
        _position = _backAndForth && _cycle % 2 == 1 ? _duration : 0;
    }
    _cycle = cycle;
}

void TweenSequence::PrepareParts(bool rewind) {
    // Backwards, so that of several tweens on one value the earliest shows its start last and
    // prevails.
    for (size_t i = _parts.size(); i-- > 0;) {
        _parts[i].Done = false;
        const Ref<Tween> inner = _parts[i].Inner;
        if (!rewind || !inner || inner->_ended) continue;
        if (inner->CanGoOn())
            inner->Rewind();
        else
            inner->Finish(false);
    }
}

// Shows nothing of its own; the inner tweens show their starts as they are rewound.
void TweenSequence::Rewind() {
    PrepareParts(/*rewind=*/true);
    _cycle = 0;
    _position = 0;
    _started = _arrived = false;
    _time = 0;
}

void TweenSequence::EndInner() {
    for (size_t i = 0; i < _parts.size(); ++i) {
        // Inner tweens get their end callback but no completion; those that arrived have reported
        // it in MoveTo.
        if (Ref<Tween> inner = _parts[i].Inner) inner->Finish(false);
    }
    _parts.clear();
}

} // namespace orvanta
