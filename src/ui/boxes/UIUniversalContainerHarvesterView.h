#pragma once

#include "engine/base/Maths.h"
#include "engine/base/tasks/Task.h"
#include "engine/scene/Component.h"
#include "ui/motion/ILocalAnimationSpeedChangable.h"

namespace orvanta {

class HarvesterModelRendererController;
class TweenSequence;
class UniversalBoxHelper;

// The model of a box, among elements of the interface: it flies in and opens. Beside it stand a UIRenderer3D and a
// CanvasGroup.
class UIUniversalContainerHarvesterView : public Component, public ILocalAnimationSpeedChangable {
public:
    ~UIUniversalContainerHarvesterView() override;
    void Construct(UniversalBoxHelper& universalBoxHelper) { _universalBoxHelper = &universalBoxHelper; }
    void OnRemoved() override { KillSequence(); }

    Vector3 openHarvesterModelRotationSetup{10, 165, 0}; // degrees; at the start of the flight

    Task<> SetupHarvesterToRenderer(int32_t containerIndex, int32_t tagIndex, CancellationToken cancellation);
    Task<Handle<HarvesterModelRendererController>> GetHarvesterView(CancellationToken cancellation);
    Task<> MoveFromTo(Vector3 from, Vector3 to, float duration, float startAlpha, CancellationToken cancellation);
    void StartOpenAnimation();
    void ChangeSpeed(float speed) override;
    void KillSequence();

private:
    UniversalBoxHelper* _universalBoxHelper = nullptr;
    Handle<HarvesterModelRendererController> _harvester; // once it is loaded
    Ref<TweenSequence> _sequence;
    float _localAnimationsSpeed = 1;
    BOOST_DESCRIBE_CLASS(UIUniversalContainerHarvesterView, (Component), (openHarvesterModelRotationSetup), (), ())
};

} // namespace orvanta
