#pragma once
// Names of this folder, for headers that only point at them.

namespace orvanta {

class ActorTrackGroup;
class AnimationClip;
class AnimationCurve;
class AnimationState;
class Animation;
class Animator;
class AnimatorController;
class CameraBrain;
class ComicLocalizer;
class ComicPlayer;
class Cutscene;
class FollowBody;
class Gradient;
class Spline;
class StateBehaviour;
class TargetGroup;
class TimelineItem;
class TimelineTrack;
class TrackGroup;
class Tween;
class TweenSequence;
class VirtualCamera;
enum class Ease : int32_t;

} // namespace orvanta
