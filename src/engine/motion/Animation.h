#pragma once
// The simple player: named clips, one at a time.
#include "engine/base/Ref.h"
#include "engine/motion/ClipPlayer.h"

namespace orvanta {

class AnimationClip;
class ClipPose;

class AnimationState { // one named clip of one player
public:
    explicit AnimationState(Handle<AnimationClip> clip);

    const std::string& Name() const { return _name; }
    Handle<AnimationClip> Clip() const { return _clip; }
    float Length() const;
    float Time() const { return _time; }
    void SetTime(float seconds); // while it plays: shows that pose, raises the events between, perhaps ends
    float NormalizedTime() const;
    void SetNormalizedTime(float share);
    float Speed() const { return _speed; }
    void SetSpeed(float speed) { _speed = speed; } // below 0 plays backwards
    float NormalizedSpeed() const;
    void SetNormalizedSpeed(float perSecond); // Speed / Length
    bool Loop() const { return _loop; }
    void SetLoop(bool loop) { _loop = loop; }

private:
    friend class Animation;
    Handle<AnimationClip> _clip;
    std::string _name;
    float _time = 0;
    float _shown = 0; // the time of the last pose
    float _speed = 1;
    bool _loop;
    bool _moved = false; // the time was set by hand
    bool _fresh = true;  // nothing of this run was shown yet
};

class Animation : public ClipPlayer {
public:
    Animation();
    ~Animation() override;

    bool Play();                                  // the default clip
    bool Play(std::string_view name);             // stops all others; false when there is no such clip
    AnimationState* Queue(std::string_view name); // plays after the last one, with a state of its own, good until Play
    void Stop();
    bool IsPlaying() const { return _playing != nullptr; }
    bool IsPlaying(std::string_view name) const;
    Handle<AnimationClip> Clip() const { return _defaultClip; }
    AnimationState* Current();                    // playing now, else played last, else the default clip's; may be none
    AnimationState* State(std::string_view name); // none when missing
    const std::vector<AnimationState*>& States(); // in the order of Clips

    const std::vector<Handle<AnimationClip>>& Clips() const { return _clips; }
    void SetClips(std::vector<Handle<AnimationClip>> clips);
    Handle<AnimationClip> DefaultClip() const { return _defaultClip; }
    void SetDefaultClip(Handle<AnimationClip> clip);
    bool PlayOnEnable() const { return _playOnEnable; }
    void SetPlayOnEnable(bool play) { _playOnEnable = play; }

    void EngineSwitched(bool on) override;

protected:
    void Advance() override;

private:
    BOOST_DESCRIBE_CLASS(Animation, (ClipPlayer),
                         (Clips, SetClips, DefaultClip, SetDefaultClip, PlayOnEnable, SetPlayOnEnable), (), ())
    void ForgetStates();
    void Start(AnimationState& state);
    void StartNext();
    ClipPose& BoundPose();
    size_t ClipIndex(const AnimationState& state) const;

    std::vector<Handle<AnimationClip>> _clips;
    Handle<AnimationClip> _defaultClip;
    bool _playOnEnable = true;
    bool _statesFound = false;
    std::vector<std::unique_ptr<AnimationState>> _owned; // one for each clip
    std::vector<AnimationState*> _states;                // the same, as callers see them
    std::vector<std::unique_ptr<AnimationState>> _queue; // since the last Play
    size_t _next = 0;                                    // in the queue
    AnimationState* _playing = nullptr;
    AnimationState* _last = nullptr;
    std::unique_ptr<ClipPose> _pose;
    uint32_t _activation = 0;
};

} // namespace orvanta
