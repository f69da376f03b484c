/*
 * Plays named clips on a scene object, one at a time. States are made from the clip list when
 * first asked for and kept until the clips change; queued clips get states of their own. Each
 * Advance moves the playing state, notes the events it passed, shows the pose and, at the end,
 * starts the next in the queue. The playing and last pointers refer to states owned by the two
 * lists, so they must be moved or cleared before those states are destroyed.
 */
#include "engine/motion/Animation.h"

#include "engine/base/tasks/Time.h"
#include "engine/motion/AnimationClip.h"
#include "engine/motion/ClipPose.h"
#include "engine/scene/Fields.h"

namespace orvanta {

static const Registered<Animation> registered;

AnimationState::AnimationState(Handle<AnimationClip> clip)
    : _clip(clip)
    , _name(clip ? clip->Name() : std::string())
    , _loop(clip && clip->Loop()) {}

float AnimationState::Length() const {
    return _clip ? _clip->Length() : 0;
}

void AnimationState::SetTime(float seconds) {
    _time = seconds;
    _moved = true;
}

float AnimationState::NormalizedTime() const {
    return Length() > 0 ? _time / Length() : 0;
}
void AnimationState::SetNormalizedTime(float share) {
    SetTime(share * Length());
}
float AnimationState::NormalizedSpeed() const {
    return Length() > 0 ? _speed / Length() : 0;
}
// With a clip of 4 seconds, 0.5 gives a speed of 2. A clip without length gives 0.
void AnimationState::SetNormalizedSpeed(float perSecond) {
    _speed = perSecond * Length();
}

Animation::Animation() = default;
Animation::~Animation() = default;

void Animation::SetClips(std::vector<Handle<AnimationClip>> clips) {
    _clips = std::move(clips);
    ForgetStates();
}

void Animation::SetDefaultClip(Handle<AnimationClip> clip) {
    if (_defaultClip == clip) return;
    _defaultClip = clip;
    ForgetStates();
}

void Animation::ForgetStates() {
    // Must come first, while the states it rewinds still exist.
    Stop();
    _pose.reset();
    _states.clear();
    _owned.clear();
    _last = nullptr;
    _statesFound = false;
}

// Empty handles and repeated clips are skipped: A, A, none, B with the default C gives states for
// A, B and C.
const std::vector<AnimationState*>& Animation::States() {
    if (_statesFound) return _states;
    _statesFound = true;
    auto add = [this](const Handle<AnimationClip>& clip) {
        bool isKnown =
            std::any_of(_owned.begin(), _owned.end(), [&](const auto& state) { return state->_clip == clip; });
        if (clip && !isKnown) _owned.push_back(std::make_unique<AnimationState>(clip));
    };
    for (const Handle<AnimationClip>& clip : _clips) add(clip);
    // The default clip may be missing in the list.
    add(_defaultClip);
    for (const auto& state : _owned) _states.push_back(state.get());
    return _states;
}

AnimationState* Animation::State(std::string_view name) {
    for (AnimationState* state : States()) {
        if (state->_name == name) return state;
    }
    return nullptr;
}

AnimationState* Animation::Current() {
    if (_playing) return _playing;
    if (_last) return _last;
    return _defaultClip ? State(_defaultClip->Name()) : nullptr;
}

bool Animation::Play() {
    return _defaultClip && Play(_defaultClip->Name());
}

bool Animation::Play(std::string_view name) {
    AnimationState* state = name.empty() ? nullptr : State(name);
    // On an inactive object nothing would ever end it, and whoever waits for the end would wait for ever.
    if (!state || !GetSceneObject().ActiveInHierarchy()) return false;
    if (_playing != state) {
        DropEvents();
        Start(*state);
    }
    // Start has already moved both pointers off any queued state, so clearing the queue leaves
    // neither dangling. A clip that was already playing goes on without a restart, but still loses
    // its queue.
    _queue.clear();
    _next = 0;
    return true;
}

AnimationState* Animation::Queue(std::string_view name) {
    AnimationState* named = name.empty() ? nullptr : State(name);
    if (!named || !GetSceneObject().ActiveInHierarchy()) return nullptr;
    // A copy of the speed and loop as they are now; later changes to the named state do not reach
    // it.
    AnimationState& state = *_queue.emplace_back(std::make_unique<AnimationState>(named->_clip));
    state._speed = named->_speed;
    state._loop = named->_loop;
    if (!_playing) StartNext();
    return &state;
}

void Animation::Start(AnimationState& state) {
    for (const auto& other : _owned) {
        if (other.get() == &state) continue;
        other->_time = 0;
        other->_moved = false;
    }
    // From its first moment, unless it stands elsewhere: there it goes on, or where it was put by hand.
    float first = state._speed < 0 ? state.Length() : 0, last = state.Length() - first;
    // A 2 second clip that ran out stands at 2 and starts again from 0; played backwards, it goes
    // from 0 to 2. If 2 was set by hand, it stays there.
    if (!state._moved && state._time == last) state._time = first;
    state._shown = state._time;
    state._moved = false;
    state._fresh = true;
    _playing = _last = &state;
}

void Animation::StartNext() {
    if (_next < _queue.size()) Start(*_queue[_next++]);
}

void Animation::Stop() {
    DropEvents();
    _playing = nullptr;
    for (const auto& state : _owned) {
        state->_time = 0;
        state->_moved = false;
    }
    // A queued state is about to be destroyed, so only a state from the clip list may be
    // remembered.
    if (std::find(_states.begin(), _states.end(), _last) == _states.end()) _last = nullptr;
    _queue.clear();
    _next = 0;
}

bool Animation::IsPlaying(std::string_view name) const {
    return _playing && _playing->_name == name;
}

void Animation::EngineSwitched(bool on) {
    SwitchPlayer(on);
    uint32_t activation = GetSceneObject().Activations();
    if (!on) {
        // Switching off the component alone keeps the clip and its time; the object must be
        // inactive for it to stop.
        if (!IsEnding() && !GetSceneObject().ActiveInHierarchy()) Stop();
    } else if (std::exchange(_activation, activation) != activation && _playOnEnable && !_playing) {
        // At most once for each activation of the object, so switching only the component off and
        // on does not start the clip again.
        Play();
    }
}

ClipPose& Animation::BoundPose() {
    if (!_pose) {
        std::vector<Handle<AnimationClip>> clips;
        // The plan has the order of the owned states, which is what makes ClipIndex valid for it.
        for (const auto& state : _owned) clips.push_back(state->_clip);
        _pose = std::make_unique<ClipPose>(GetSceneObject(), std::make_shared<PosePlan>(clips));
    }
    return *_pose;
}

// Compares clips, not states, because a queued state is not among the owned ones.
size_t Animation::ClipIndex(const AnimationState& state) const {
    for (size_t i = 0; i < _owned.size(); ++i) {
        if (_owned[i]->_clip == state._clip) return i;
    }
    return 0;
}

void Animation::Advance() {
    if (!_playing) return;
    AnimationState& state = *_playing;
    // The clip was unloaded.
    if (!state._clip) return Stop();
    float length = state.Length();
    bool loop = state._loop && length > 0, backwards = state._speed < 0;
    float from = state._shown;
    // The first pass adds no time, so the starting pose is shown. Later passes build on the set
    // time but begin at the shown one: shown at 1, set to 1.5 and advanced by 0.1, it covers 1 to
    // 1.6.
    float to = state._time + (state._fresh ? 0 : Time::Delta() * state._speed);
    if (!loop) to = std::clamp(to, 0.0f, length);
    bool ended = !loop && (backwards ? to <= 0 : to >= length);

    // A jump against the direction is a new beginning, not a pass of all that lies between.
    bool jumped = backwards ? to > from : to < from;
    bool withStart = jumped || (state._fresh && from == (backwards ? length : 0));
    size_t mark = MarkEvents();
    // Gets the end before wrapping, so a loop's pass across its end still runs in one direction.
    NoteEvents(state._clip, {jumped ? to : from, to, withStart, loop, backwards ? -1.0 : 1.0, 0});
    SortEvents(mark);

    // In a 2 second loop, 2.1 becomes 0.1, and -0.1 becomes 1.9 when playing backwards.
    if (loop) to -= std::floor(to / length) * length;
    state._time = state._shown = to;
    state._fresh = state._moved = false;
    BoundPose().Show(ClipIndex(state), to);
    if (!ended) return;
    // The last events see it ended, and may play the next clip.
    _playing = nullptr;
    // Time beyond the end is not carried over; the next clip shows its first pose on the following
    // Advance.
    StartNext();
}

} // namespace orvanta
