#pragma once

#include "engine/base/tasks/Cancellation.h"
#include "tools/story/Guide.h"

namespace orvanta {

class RuzozBaseHelper;
class TargetWatcher;
class ZergBaseTutorialStep;
class ZergBaseTutorialTool;

// The engineer leads through the hive, from the broken ship on the home base to the ship that flies again. The player
// goes on where he has left off. In a forced run he sees all of it, and nothing is kept.
class ZergBaseTutorial {
public:
    ZergBaseTutorial(ZergBaseTutorialTool& tool, RuzozBaseHelper& ruzozBaseHelper, TargetWatcher& targetWatcher);
    ~ZergBaseTutorial();
    static bool IsTutorialCompleted();
    void SetForce(bool force) { _force = force; }
    void Start(); // Without a step that can be taken here it waits for the next visit.
    void Stop();

private:
    friend class ZergBaseTutorialStep;
    friend class ZergBaseTutorialStep1;
    friend class ZergBaseTutorialStepZergBaseMode;
    void InitSteps();
    void PlayCurrentStep();
    void PlayNextStep();
    void TryCompleteTutor();

    ZergBaseTutorialTool& _tool;
    RuzozBaseHelper& _ruzozBaseHelper;
    TargetWatcher& _targetWatcher;
    RunSlot _flight; // of the camera, to what the present step points at
    bool _force = false;
    size_t _currentStepIndex = 0;
    std::vector<Ref<ZergBaseTutorialStep>> _steps;
};

} // namespace orvanta
