#pragma once
// A recorded motion: curves that drive named values below an object, and calls at moments of it. Shared by all players.
#include "engine/base/Value.h"
#include "engine/motion/AnimationCurve.h"
#include "engine/scene/Object.h"

namespace orvanta {

class SceneObject;
struct ClipPlan;
struct PosePlan;

struct ClipCurve {
    std::string Path;      // names below the animated object joined by "/", "" = itself
    std::string Component; // "Transform", "SceneObject", "Material" or a component's class name
    std::string Member;    // "LocalPosition.x", "LocalEuler.z", "Active", "Enabled", "_TintColor.a", "LiftValue"
    AnimationCurve Curve;
};
struct ClipParameterCurve {
    std::string Parameter;
    AnimationCurve Curve;
};
struct ClipEvent {
    float Time = 0;
    std::string Method;
    Value Argument; // none, text, bool or number
};
BOOST_DESCRIBE_STRUCT(ClipCurve, (), (Path, Component, Member, Curve))
BOOST_DESCRIBE_STRUCT(ClipParameterCurve, (), (Parameter, Curve))
BOOST_DESCRIBE_STRUCT(ClipEvent, (), (Time, Method, Argument))

class AnimationClip : public Object {
public:
    AnimationClip();
    ~AnimationClip() override;

    float Length() const { return _length; } // seconds
    void SetLength(float seconds) { _length = seconds; }
    bool Loop() const { return _loop; }
    void SetLoop(bool loop) { _loop = loop; }
    const std::vector<ClipCurve>& Curves() const { return _curves; }
    void SetCurves(std::vector<ClipCurve> curves);
    const std::vector<ClipParameterCurve>& ParameterCurves() const { return _parameterCurves; }
    void SetParameterCurves(std::vector<ClipParameterCurve> curves) { _parameterCurves = std::move(curves); }
    const std::vector<ClipEvent>& Events() const { return _events; } // in order of time
    void SetEvents(std::vector<ClipEvent> events);

    void Sample(SceneObject& object, float time) const; // writes the pose, no events, no player needed

    const std::shared_ptr<const ClipPlan>& Plan() const; // for the players: the curves sorted by what they drive

private:
    BOOST_DESCRIBE_CLASS(AnimationClip, (Object),
                         (Length, SetLength, Loop, SetLoop, Curves, SetCurves, ParameterCurves, SetParameterCurves,
                          Events, SetEvents),
                         (), ())
    float _length = 0;
    bool _loop = false;
    std::vector<ClipCurve> _curves;
    std::vector<ClipParameterCurve> _parameterCurves;
    std::vector<ClipEvent> _events;
    mutable std::shared_ptr<const ClipPlan> _plan;
    mutable std::shared_ptr<const PosePlan> _alone; // for Sample
};

} // namespace orvanta
