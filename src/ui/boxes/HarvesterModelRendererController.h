#pragma once

#include "engine/base/Callback.h"
#include "engine/base/Maths.h"
#include "engine/base/tasks/Routine.h"
#include "engine/scene/Component.h"

namespace orvanta {

class Animator;
class Renderer;
class UniversalContainerPropHolder;

// A drone that carries a container, shown in the interface: it flies in, turns towards the player and opens.
class HarvesterModelRendererController : public Component {
public:
    static constexpr float RESTORE_SPEED_DELAY = 0.5f; // until a hurried opening goes on at its own pace
    ~HarvesterModelRendererController() override;
    void OnDisable() override;

    float AnimationsSpeed = 1;
    Handle<Animator> ModelAnimatior; // with the triggers "Idle", "Open" and "Loop"

    void StartModelJob(int32_t harvester, Callback<void()> completedCallback, float delay); // it flies in
    void GoToOpenState(float delay, Callback<void()> rotatedCallback);
    void GoToIdleState() { SetState("Idle"); }
    void GoToLoopState() { SetState("Loop"); }
    void ControlAnimationSpeed(); // the animator follows AnimationsSpeed from now on
    void SetupMaterials(int32_t inContainerIndex, int32_t inTagIndex);
    void OnCardStartFlying() {}

    // Where each kind of harvester comes from, and how long it takes; for a number without an entry, the nearest
    Vector3 GetHarvesterModelPosition(int32_t index) const;
    Vector3 GetHarvesterModelRotation(int32_t index) const;
    float GetTime(int32_t index) const;

private:
    struct Pose {
        Vector3 Position;
        Quaternion Rotation;
    };
    bool IsAnimatorUsable() const;
    void SetState(std::string_view trigger);
    void Start(const Pose& from, const Pose& to, float seconds, float delay, Callback<void()> completed);
    Routine Move(Pose from, Pose to, float seconds, float delay, Callback<void()> completed);
    void Open(const Callback<void()>& rotatedCallback);
    Routine RestoreSpeed();

    Vector3 TargetHarvesterModelPositionSetup, TargetHarvesterModelRotationSetup; // where it arrives
    Vector3 OpenHarvesterModelPositionSetup, OpenHarvesterModelRotationSetup;     // and where it opens
    float GoToOpenSetupTime = 0.3f;
    std::vector<Vector3> HarvesterModelPositionSetups, HarvesterModelRotationSetups;
    std::vector<float> AnimationTime;
    Handle<UniversalContainerPropHolder> UniversalContainerHolder;
    Handle<Renderer> ContainerRenderer, TagRenderer;
    RoutineHandle _modelJob, _resoreAnimatorSpeedJob;
    BOOST_DESCRIBE_CLASS(HarvesterModelRendererController, (Component), (ModelAnimatior), (),
                         (TargetHarvesterModelPositionSetup, TargetHarvesterModelRotationSetup,
                          OpenHarvesterModelPositionSetup, OpenHarvesterModelRotationSetup, GoToOpenSetupTime,
                          HarvesterModelPositionSetups, HarvesterModelRotationSetups, AnimationTime,
                          UniversalContainerHolder, ContainerRenderer, TagRenderer))
};

} // namespace orvanta
