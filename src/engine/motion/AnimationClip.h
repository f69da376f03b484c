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
    // Joins the names below the animated object by "/", and is empty for the object itself.
    std::string Path;
    // Is "Transform", "SceneObject", "Material" or a component's class name.
    std::string Component;
    // Is such as "LocalPosition.x", "LocalEuler.z", "Active", "Enabled", "_TintColor.a" or "LiftValue".
    std::string Member;
    AnimationCurve Curve;
};
struct ClipParameterCurve {
    std::string Parameter;
    AnimationCurve Curve;
};
struct ClipEvent {
    float Time = 0;
    std::string Method;
    // Holds none, text, bool or a number.
    Value Argument;
};
BOOST_DESCRIBE_STRUCT(ClipCurve, (), (Path, Component, Member, Curve))
BOOST_DESCRIBE_STRUCT(ClipParameterCurve, (), (Parameter, Curve))
BOOST_DESCRIBE_STRUCT(ClipEvent, (), (Time, Method, Argument))

class AnimationClip : public Object {
public:
    AnimationClip();
    ~AnimationClip() override;

    // Counts seconds.
    float Length() const { return _length; }
    void SetLength(float seconds) { _length = seconds; }
    bool Loop() const { return _loop; }
    void SetLoop(bool loop) { _loop = loop; }
    const std::vector<ClipCurve>& Curves() const { return _curves; }
    void SetCurves(std::vector<ClipCurve> curves);
    const std::vector<ClipParameterCurve>& ParameterCurves() const { return _parameterCurves; }
    void SetParameterCurves(std::vector<ClipParameterCurve> curves) { _parameterCurves = std::move(curves); }
    // They stand in order of time.
    const std::vector<ClipEvent>& Events() const { return _events; }
    void SetEvents(std::vector<ClipEvent> events);

    // Writes the pose without events, and needs no player.
    void Sample(SceneObject& object, float time) const;

    const std::shared_ptr<const ClipPlan>& Plan() const;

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
    mutable std::shared_ptr<const PosePlan> _alone;
};

} // namespace orvanta
