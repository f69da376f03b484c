#pragma once
// The simple player: named clips, one at a time.
#include "engine/base/Ref.h"
#include "engine/motion/ClipPlayer.h"

namespace orvanta {

class AnimationClip;
class ClipPose;

class AnimationState {
public:
    explicit AnimationState(Handle<AnimationClip> clip);

    const std::string& Name() const { return _name; }
    Handle<AnimationClip> Clip() const { return _clip; }
    float Length() const;
    float Time() const { return _time; }
    // While it plays, this shows that pose, raises the events between, and perhaps ends the clip.
    void SetTime(float seconds);
    float NormalizedTime() const;
    void SetNormalizedTime(float share);
    float Speed() const { return _speed; }
    // A speed below 0 plays backwards.
    void SetSpeed(float speed) { _speed = speed; }
    float NormalizedSpeed() const;
    // Takes Speed / Length.
    void SetNormalizedSpeed(float perSecond);
    bool Loop() const { return _loop; }
    void SetLoop(bool loop) { _loop = loop; }

private:
    friend class Animation;
    Handle<AnimationClip> _clip;
    std::string _name;
    float _time = 0;
    // Keeps the time of the last pose.
    float _shown = 0;
    float _speed = 1;
    bool _loop;
    bool _moved = false;
    bool _fresh = true;
};

class Animation : public ClipPlayer {
public:
    Animation();
    ~Animation() override;

    // Plays the default clip.
    bool Play();
    // Stops all others, and gives false when there is no such clip.
    bool Play(std::string_view name);
    // Plays after the last one, with a state of its own that is good until Play.
    AnimationState* Queue(std::string_view name);
    void Stop();
    bool IsPlaying() const { return _playing != nullptr; }
    bool IsPlaying(std::string_view name) const;
    Handle<AnimationClip> Clip() const { return _defaultClip; }
    // Gives the one playing now, else the one played last, else the default clip's. There may be none.
    AnimationState* Current();
    // Gives none when it is missing.
    AnimationState* State(std::string_view name);
    // Gives them in the order of Clips.
    const std::vector<AnimationState*>& States();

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
    std::vector<std::unique_ptr<AnimationState>> _owned;
    std::vector<AnimationState*> _states;
    std::vector<std::unique_ptr<AnimationState>> _queue;
    size_t _next = 0;
    AnimationState* _playing = nullptr;
    AnimationState* _last = nullptr;
    std::unique_ptr<ClipPose> _pose;
    uint32_t _activation = 0;
};

} // namespace orvanta
