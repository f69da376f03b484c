/*
 * Builds the tweens that move transforms and run free values. The plain moves and scales hand a
 * getter and a setter to TweenOf; values behind callbacks, jumps, turns and swings have tween
 * types of their own here. Those read the start in Begin, not when made, so that in a sequence
 * they start from where earlier parts left the target. Show then computes from that start, not
 * from the last step.
 */
#include "engine/motion/Tweens.h"

#include "engine/base/Maths.h"
#include "engine/base/Random.h"
#include "engine/motion/ValueTween.h"
#include "engine/scene/Transform.h"

namespace orvanta {

namespace {

// Queues the tween for the next step and hands it back at once, which leaves the caller time to
// set eases and delays or to put it into a sequence.
template <class Made, class... Args> Ref<Tween> Started(Args&&... args) {
    Ref<Tween> tween = New<Made>(std::forward<Args>(args)...);
    Tween::StartLater(tween);
    return tween;
}

// Of anything that two callbacks read and write; it ends with their receiver.
template <class T> class CallbackTween final : public Tween {
public:
    CallbackTween(Callback<T()> get, Callback<void(T)> set, T end, float seconds)
        : Tween(seconds)
        , _get(std::move(get))
        , _set(std::move(set))
        , _end(end) {
        // If the setter has an Object as receiver, the tween ends with it. Otherwise nothing is
        // followed here, and SetOwner can tie the tween to a scene object.
        if (Object* receiver = As<Object>(_set.Receiver())) Follow(*receiver);
    }

protected:
    bool CanGoOn() const override { return _set && Tween::CanGoOn(); }
    void Begin() override {
        if (_get) _start = _get();
    }
    void Show(float way) override {
        // Whole numbers go through double, so the difference can't overflow int32_t, and are
        // rounded: from 0 to 10 at 0.26 of the way gives 3.
        if constexpr (std::is_integral_v<T>) {
            _set(Maths::RoundToInt(_start + (double(_end) - _start) * way));
        } else {
            // start + (end - start) may miss the end by a rounding error, so way 1 sets the end
            // itself.
            _set(way == 1 ? _end : _start + (_end - _start) * way);
        }
    }
    // Drops the callbacks and with them what they captured, as the tween itself may be held for
    // longer. CanGoOn is false from then on.
    void EndInner() override {
        _get = {};
        _set = {};
    }

private:
    Callback<T()> _get;
    Callback<void(T)> _set;
    T _start{}, _end;
};

// Moves in a straight line and adds equal arcs along the world's y axis. Show uses the handle
// without a check and relies on Follow to end the tween with its target.
class JumpTween final : public Tween {
public:
    JumpTween(Transform& target, const Vector3& end, float height, int32_t jumps, float seconds)
        : Tween(seconds)
        , _target(&target)
        , _end(end)
        , _height(height)
        , _jumps(std::max(1, jumps)) {
        Follow(target);
    }

protected:
    void Begin() override { _start = _target->Position(); }
    void Show(float way) override {
        float jump = way * float(_jumps);
        // Share of the current jump, kept within 0 to 1 by floor even where an ease goes below 0.
        // With 2 jumps, way 0.25 gives 0.5, the top of the first.
        float share = jump - std::floor(jump);
        Vector3 place = way == 1 ? _end : _start + (_end - _start) * way;
        // A parabola: 0 at both ends of a jump, the full height at share 0.5. At way 1 the share
        // is 0, so the end isn't lifted.
        place.y += 4 * _height * share * (1 - share);
        _target->SetPosition(place);
    }

private:
    Handle<Transform> _target;
    Vector3 _start, _end;
    float _height;
    int32_t _jumps;
};

class TurnTween final : public Tween {
public:
    TurnTween(Transform& target, const Vector3& end, float seconds, TurnMode mode)
        : Tween(seconds)
        , _target(&target)
        , _end(end)
        , _mode(mode) {
        Follow(target);
    }

protected:
    void Begin() override {
        _start = _target->LocalEuler();
        _turn = _end - _start;
        if (_mode == TurnMode::Shortest) _turn = {ShortWay(_turn.x), ShortWay(_turn.y), ShortWay(_turn.z)};
    }
    void Show(float way) override { _target->SetLocalEuler(way == 1 ? _end : _start + _turn * way); }

private:
    // Brings a difference into -180 to 180: 270 becomes -90, and so does -450, as fmod keeps the
    // sign. Exactly 180 or -180 stays, so a half turn keeps its direction.
    static float ShortWay(float degrees) {
        float rest = std::fmod(degrees, 360.0f);
        if (rest > 180) return rest - 360;
        return rest < -180 ? rest + 360 : rest;
    }
    Handle<Transform> _target;
    Vector3 _start, _end, _turn;
    TurnMode _mode;
};

// Swings through a row of offsets and comes back to where it began.
class SwingTween final : public Tween {
public:
    using Read = Vector3 (Transform::*)() const;
    using Write = void (Transform::*)(const Vector3&);

    SwingTween(Transform& target, float seconds, Read read, Write write, std::function<std::vector<Vector3>()> offsets)
        : Tween(seconds)
        , _target(&target)
        , _read(read)
        , _write(write)
        , _makeOffsets(std::move(offsets)) {
        Follow(target);
        // Show eases each swing by itself, so the time between them runs evenly. A caller's
        // SetEase still replaces this.
        SetEase(Ease::Linear);
    }

protected:
    void Begin() override {
        _start = (_target.Get()->*_read)();
        // Made anew at each Begin, so a shake draws new random swings. The zero offset added at
        // the end is the way home and keeps the row from being empty.
        _offsets = _makeOffsets();
        _offsets.push_back({});
    }
    void Show(float way) override {
        // Each offset gets the same share of time. With 4 of them, way 0.6 is place 2.4: from
        // offset 1 to offset 2, 0.4 of it done. The min keeps way 1 on the last one.
        float place = std::clamp(way, 0.0f, 1.0f) * float(_offsets.size());
        size_t next = std::min(size_t(place), _offsets.size() - 1);
        Vector3 from = next == 0 ? Vector3{} : _offsets[next - 1];
        float share = Eased(Ease::InOutSine, place - float(next));
        Vector3 offset = from + (_offsets[next] - from) * share;
        (_target.Get()->*_write)(way <= 0 || way >= 1 ? _start : _start + offset);
    }

private:
    Handle<Transform> _target;
    Read _read;
    Write _write;
    std::function<std::vector<Vector3>()> _makeOffsets;
    std::vector<Vector3> _offsets;
    Vector3 _start;
};

std::vector<Vector3> ShakeOffsets(const Vector3& strength, int32_t vibrato, float randomness, bool wholeUnits,
                                  bool fadeOut) {
    std::vector<Vector3> offsets;
    float reach = std::hypot(strength.x, strength.y);
    float angle = std::atan2(strength.y, strength.x) * Maths::ToDegrees;
    int32_t count = std::max(1, vibrato);
    for (int32_t i = 0; i < count; ++i) {
        // The new angle lies off the opposite of the last swing.
        angle += 180 + Random::Range(-randomness, randomness);
        float radians = angle * Maths::ToRadians;
        float fade = fadeOut ? 1 - float(i) / float(count) : 1;
        // The limits hold x and y within their own strength: with (10, 0, 0) the random angle
        // can't move y. Both need abs, as clamp wants its low bound first; z takes no part in the
        // angle and just changes sign with each swing.
        Vector3 limit{std::abs(strength.x), std::abs(strength.y), strength.z};
        Vector3 offset{std::clamp(std::cos(radians) * reach, -limit.x, limit.x),
                       std::clamp(std::sin(radians) * reach, -limit.y, limit.y), i % 2 ? -limit.z : limit.z};
        offset = offset * fade;
        // Rounded after the fade, which would break the whole numbers again.
        if (wholeUnits) offset = {std::nearbyint(offset.x), std::nearbyint(offset.y), std::nearbyint(offset.z)};
        offsets.push_back(offset);
    }
    return offsets;
}

// Even swings go towards reach, odd ones away from it, weakened by elasticity. vibrato 3 and
// elasticity 0.5 give the factors 1, -1/3 and 1/3.
std::vector<Vector3> PunchOffsets(const Vector3& reach, int32_t vibrato, float elasticity) {
    std::vector<Vector3> offsets;
    int32_t count = std::max(1, vibrato);
    for (int32_t i = 0; i < count; ++i) {
        float fade = 1 - float(i) / float(count);
        offsets.push_back(reach * (i % 2 ? -std::clamp(elasticity, 0.0f, 1.0f) * fade : fade));
    }
    return offsets;
}

} // namespace

Ref<Tween> Tweens::To(Callback<float()> get, Callback<void(float)> set, float end, float seconds) {
    return Started<CallbackTween<float>>(std::move(get), std::move(set), end, seconds);
}

Ref<Tween> Tweens::ToInt(Callback<int32_t()> get, Callback<void(int32_t)> set, int32_t end, float seconds) {
    return Started<CallbackTween<int32_t>>(std::move(get), std::move(set), end, seconds);
}

Ref<Tween> Tweens::Run(float from, float to, float seconds, Callback<void(float)> step) {
    return To([from] { return from; }, std::move(step), to, seconds);
}

Ref<Tween> Tweens::Move(Transform& target, const Vector3& end, float seconds) {
    return TweenOf(
        target, end, seconds, [](Transform& t) { return t.Position(); },
        [](Transform& t, const Vector3& place) { t.SetPosition(place); });
}

// x and z are read anew at each write, so another tween may move them meanwhile.
Ref<Tween> Tweens::MoveY(Transform& target, float end, float seconds) {
    return TweenOf(
        target, end, seconds, [](Transform& t) { return t.Position().y; },
        [](Transform& t, float y) {
            t.SetPosition({t.Position().x, y, t.Position().z});
        });
}

Ref<Tween> Tweens::LocalMove(Transform& target, const Vector3& end, float seconds) {
    return TweenOf(
        target, end, seconds, [](Transform& t) { return t.LocalPosition(); },
        [](Transform& t, const Vector3& place) { t.SetLocalPosition(place); });
}

Ref<Tween> Tweens::LocalMoveX(Transform& target, float end, float seconds) {
    return TweenOf(
        target, end, seconds, [](Transform& t) { return t.LocalPosition().x; },
        [](Transform& t, float x) {
            t.SetLocalPosition({x, t.LocalPosition().y, t.LocalPosition().z});
        });
}

Ref<Tween> Tweens::LocalMoveY(Transform& target, float end, float seconds) {
    return TweenOf(
        target, end, seconds, [](Transform& t) { return t.LocalPosition().y; },
        [](Transform& t, float y) {
            t.SetLocalPosition({t.LocalPosition().x, y, t.LocalPosition().z});
        });
}

Ref<Tween> Tweens::Jump(Transform& target, const Vector3& end, float height, int32_t jumps, float seconds) {
    return Started<JumpTween>(target, end, height, jumps, seconds);
}

Ref<Tween> Tweens::Scale(Transform& target, const Vector3& end, float seconds) {
    return TweenOf(
        target, end, seconds, [](Transform& t) { return t.LocalScale(); },
        [](Transform& t, const Vector3& scale) { t.SetLocalScale(scale); });
}

Ref<Tween> Tweens::Scale(Transform& target, float end, float seconds) {
    return Scale(target, Vector3{end, end, end}, seconds);
}

Ref<Tween> Tweens::LocalTurn(Transform& target, const Vector3& euler, float seconds, TurnMode mode) {
    return Started<TurnTween>(target, euler, seconds, mode);
}

// The [=] copies strength itself, as the reference may be gone by the time Begin asks for the
// offsets. While the shake runs, the whole local position is written from the remembered start,
// which overrides other moves of the target.
Ref<Tween> Tweens::Shake(Transform& target, float seconds, const Vector3& strength, int32_t vibrato, float randomness,
                         bool wholeUnits, bool fadeOut) {
    return Started<SwingTween>(target, seconds, &Transform::LocalPosition, &Transform::SetLocalPosition,
                               [=] { return ShakeOffsets(strength, vibrato, randomness, wholeUnits, fadeOut); });
}

// The offsets are added to the scale found at Begin, not multiplied: 0.5 on a scale of 2 swings to
// 2.5.
Ref<Tween> Tweens::Punch(Transform& target, const Vector3& scale, float seconds, int32_t vibrato, float elasticity) {
    return Started<SwingTween>(target, seconds, &Transform::LocalScale, &Transform::SetLocalScale,
                               [=] { return PunchOffsets(scale, vibrato, elasticity); });
}

void Tweens::KillAll(const Object& target) {
    Tween::KillAll(target);
}

} // namespace orvanta
