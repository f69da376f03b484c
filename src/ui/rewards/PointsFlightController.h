#pragma once

#include "engine/base/Event.h"
#include "engine/base/Maths.h"
#include "engine/scene/Component.h"

namespace orvanta {

class CounterSpriteAnimation;
class Image;
class StarFlightController;

// Flies points from anywhere on the screen to its own place, where each one's arrival makes a pulse.
class PointsFlightController : public Component {
public:
    // These two reach every live controller.
    static void NeedToStartAnimation(Transform& from, bool uiCamera) { _needToStartAnimationEvent(from, uiCamera); }
    static void ReleaseAnimations() { _releaseAnimationsEvent(); }

    ~PointsFlightController() override;
    void OnCreate() override;
    void OnStart() override;
    void OnDisable() override { Release(); }

    Handle<Image> StarIcon;
    Handle<StarFlightController> StarGroup;           // the stars' template and their target
    Handle<CounterSpriteAnimation> TargetInAnimation; // the pulses' template
    float MaxYDeviation = 5;

private:
    static inline Event<Transform&, bool> _needToStartAnimationEvent;
    static inline Event<> _releaseAnimationsEvent;

    void StartFlight(Transform& from, bool uiCamera);
    void OnArrived(StarFlightController& star);
    void Release();

    std::optional<Vector3> _flyToViewportPoint; // The target stays here when the screen changes.
    std::vector<Handle<StarFlightController>> _starsList;
    std::deque<Handle<CounterSpriteAnimation>> _targetAnimations; // The oldest comes first.
    BOOST_DESCRIBE_CLASS(PointsFlightController, (Component), (StarIcon, StarGroup, TargetInAnimation, MaxYDeviation),
                         (), ())
};

} // namespace orvanta
