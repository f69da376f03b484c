#pragma once
// Plays an AnimatorController on an object: one state at a time, with blends between them.
#include "engine/base/Ref.h"
#include "engine/motion/ClipPlayer.h"

namespace orvanta {

class AnimatorController;
struct AnimatorParameter;
struct AnimatorRun;

struct CurrentAnimatorState {
    int32_t Id = 0;           // of its name
    float NormalizedTime = 0; // grows past 1
    float Length = 0;         // seconds of the clip at speed 1
    bool Loop = false;
    bool Is(std::string_view name) const;
};

class Animator : public ClipPlayer {
public:
    Animator();
    ~Animator() override;

    static int32_t Id(std::string_view name); // the hash by which states and parameters are addressed

    Handle<AnimatorController> Controller() const { return _controller; }
    void SetController(Handle<AnimatorController> controller);
    bool IsInitialized() const;
    float Speed() const { return _speed; }
    void SetSpeed(float speed) { _speed = speed; }
    bool UnscaledTime() const { return _unscaledTime; }
    void SetUnscaledTime(bool unscaled) { _unscaledTime = unscaled; }

    void SetTrigger(int32_t id);
    void SetTrigger(std::string_view name) { SetTrigger(Id(name)); }
    void ResetTrigger(int32_t id);
    void ResetTrigger(std::string_view name) { ResetTrigger(Id(name)); }
    int32_t Int(int32_t id) const;
    int32_t Int(std::string_view name) const { return Int(Id(name)); }
    void SetInt(int32_t id, int32_t value);
    void SetInt(std::string_view name, int32_t value) { SetInt(Id(name), value); }
    float Float(int32_t id) const;
    float Float(std::string_view name) const { return Float(Id(name)); }
    void SetFloat(int32_t id, float value);
    void SetFloat(std::string_view name, float value) { SetFloat(Id(name), value); }
    bool Bool(int32_t id) const;
    bool Bool(std::string_view name) const { return Bool(Id(name)); }
    void SetBool(int32_t id, bool value);
    void SetBool(std::string_view name, bool value) { SetBool(Id(name), value); }
    const std::vector<AnimatorParameter>& Parameters() const;
    bool HasParameter(int32_t id) const;
    bool HasParameter(std::string_view name) const { return HasParameter(Id(name)); }

    bool HasState(int32_t id) const;
    bool HasState(std::string_view name) const { return HasState(Id(name)); }
    void Play(int32_t state, float normalizedTime = 0);
    void Play(std::string_view state, float normalizedTime = 0);
    void BlendTo(int32_t state, float normalizedDuration); // as a share of the present state's length
    void BlendTo(std::string_view state, float normalizedDuration) { BlendTo(Id(state), normalizedDuration); }
    CurrentAnimatorState State() const;
    bool IsBlending() const;

    void Evaluate(float seconds); // now: advance, write the pose, raise the events passed
    void Reset();                 // look the nodes up anew, back to the defaults

    void EngineSwitched(bool on) override;

protected:
    void Advance() override;

private:
    BOOST_DESCRIBE_CLASS(Animator, (ClipPlayer),
                         (Controller, SetController, Speed, SetSpeed, UnscaledTime, SetUnscaledTime), (), ())
    friend struct AnimatorRun;
    std::shared_ptr<AnimatorRun> Running() const; // none on an inactive object or without controller
    void Forget(bool restorePose);

    Handle<AnimatorController> _controller;
    float _speed = 1;
    bool _unscaledTime = false;
    mutable std::shared_ptr<AnimatorRun> _run; // made when something asks for it; readable until the next activation
};

} // namespace orvanta
