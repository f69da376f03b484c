/*
 * Declares the steps of the hive's tour as a small hierarchy. The common base decides whether a
 * step can start and offers the means to speak, point and fly; a second base adds finding a
 * building in the hive and explaining it. Each concrete step passes its number up and supplies
 * Show, which has to lead to completion in the end, at once or through the last line, since the
 * tour moves on only then.
 */
#pragma once

#include "engine/base/tasks/Task.h"
#include "tools/story/Guide.h"

namespace orvanta {

class Transform;
class ZergBaseTutorial;
enum class BuilderMode : int32_t;
enum class ZergBaseObjectPlaceType : int32_t;

class ZergBaseTutorialStep : public ShownStep { // It can be taken only on the map that it shows.
public:
    // One progress record serves all the steps, which differ in it by their id; the tour's own
    // state is kept through it as well.
    static constexpr GuideProgress Progress{"zergbase_tutorial"};
    // The map is tested first; on the wrong map the step can't start, whatever its progress says.
    bool CanStart() const override { return IsOnItsMap() && ShownStep::CanStart(); }

protected:
    // The id is the step's number in the progress record, and the mode is the map on which it may
    // play. The owner's forced flag is read here, so it must be set before the steps are built.
    ZergBaseTutorialStep(ZergBaseTutorial& owner, int32_t id, BuilderMode mode);
    static Ref<DialogData> LineOf(int32_t number);
    void PointAt(DialogData& line, Transform& target, float height, float cameraSpeed); // The camera flies there first.
    void PlayDialogs(std::vector<Ref<DialogData>> lines, bool staysAfterwards); // The last one completes the step.

    // The tour holds its steps and is used by them through this reference, so a step must not be
    // used after its tour is gone.
    ZergBaseTutorial& _owner;

private:
    bool IsOnItsMap() const;
    // False when the player has left. A tour that is stopped lets go of its steps: none of them may count as seen then.
    static Task<bool> MoveCameraToObject(Handle<ZergBaseTutorialStep> self, Handle<Transform> target, float speed);

    const BuilderMode _mode;
};

class ZergBaseTutorialStep1 : public ZergBaseTutorialStep { // on the home base: the ship that leads to the hive
public:
    explicit ZergBaseTutorialStep1(ZergBaseTutorial& owner);

protected:
    void Show() override;
};

// Fixes the map to the hive for steps 2 to 9. Its constructor is protected, so it serves only as a
// base.
class ZergBaseTutorialStepZergBaseMode : public ZergBaseTutorialStep {
protected:
    ZergBaseTutorialStepZergBaseMode(ZergBaseTutorial& owner, int32_t id);
    // Null if the building or its model is missing.
    Transform* GetTarget(ZergBaseObjectPlaceType place) const;
    // Needs at least one line number when there is a target, because the first line carries the
    // pointer. A null target completes the step without a word.
    void Explain(Transform* target, float pointerHeight, std::initializer_list<int32_t> lines);
};

// Speaks without pointing at anything, so it needs no target and moves no camera.
class ZergBaseTutorialStep2 : public ZergBaseTutorialStepZergBaseMode {
public:
    explicit ZergBaseTutorialStep2(ZergBaseTutorial& owner) : ZergBaseTutorialStepZergBaseMode(owner, 2) {}

protected:
    void Show() override;
};

class ZergBaseTutorialStep3 : public ZergBaseTutorialStepZergBaseMode {
public:
    explicit ZergBaseTutorialStep3(ZergBaseTutorial& owner) : ZergBaseTutorialStepZergBaseMode(owner, 3) {}

protected:
    void Show() override;
};

class ZergBaseTutorialStep4 : public ZergBaseTutorialStepZergBaseMode {
public:
    explicit ZergBaseTutorialStep4(ZergBaseTutorial& owner) : ZergBaseTutorialStepZergBaseMode(owner, 4) {}

protected:
    void Show() override;
};

// Prefers the place of the incubator's bubbles to the building as its target.
class ZergBaseTutorialStep5 : public ZergBaseTutorialStepZergBaseMode {
public:
    explicit ZergBaseTutorialStep5(ZergBaseTutorial& owner) : ZergBaseTutorialStepZergBaseMode(owner, 5) {}

protected:
    void Show() override;
};

class ZergBaseTutorialStep6 : public ZergBaseTutorialStepZergBaseMode {
public:
    explicit ZergBaseTutorialStep6(ZergBaseTutorial& owner) : ZergBaseTutorialStepZergBaseMode(owner, 6) {}

protected:
    void Show() override;
};

class ZergBaseTutorialStep7 : public ZergBaseTutorialStepZergBaseMode {
public:
    explicit ZergBaseTutorialStep7(ZergBaseTutorial& owner) : ZergBaseTutorialStepZergBaseMode(owner, 7) {}

protected:
    void Show() override;
};

class ZergBaseTutorialStep8 : public ZergBaseTutorialStepZergBaseMode {
public:
    explicit ZergBaseTutorialStep8(ZergBaseTutorial& owner) : ZergBaseTutorialStepZergBaseMode(owner, 8) {}

protected:
    void Show() override;
};

class ZergBaseTutorialStep9 : public ZergBaseTutorialStepZergBaseMode {
public:
    explicit ZergBaseTutorialStep9(ZergBaseTutorial& owner) : ZergBaseTutorialStepZergBaseMode(owner, 9) {}

protected:
    void Show() override;
};

} // namespace orvanta
