#pragma once
// The tween that most others are: it reads a value of its target when it begins and writes it until the end is reached.
#include "engine/motion/Tween.h"
#include "engine/scene/Object.h"

namespace orvanta {

template <class U, class T, class Get, class Set> class ValueTween final : public Tween {
public:
    ValueTween(U& target, const T& end, float seconds, Get get, Set set)
        : Tween(seconds)
        , _handle(&target)
        , _end(end)
        , _get(get)
        , _set(set) {
        Follow(target);
    }

protected:
    void Begin() override { _start = _get(*_handle.Get()); }
    void Show(float way) override { _set(*_handle.Get(), way == 1 ? _end : _start + (_end - _start) * way); }

private:
    Handle<U> _handle;
    T _start{}, _end;
    Get _get;
    Set _set;
};

// get(target) gives the value, set(target, value) writes it.
template <class T, class U, class Get, class Set>
Ref<Tween> TweenOf(U& target, const T& end, float seconds, Get get, Set set) {
    Ref<Tween> tween(new ValueTween<U, T, Get, Set>(target, end, seconds, get, set), false);
    Tween::StartLater(tween);
    return tween;
}

} // namespace orvanta
