#pragma once

#include "model/world/DialogData.h"
#include "scripting/tutorial/TutorialStep.h"

namespace orvanta {

class ToolBase;
enum class AvatarType : int32_t;

enum class GuideState : int32_t { NotStarted = 0, Started = 1, Finished = 2 };

class GuideProgress { // The world keeps how far the player has come in a tour.
public:
    using StepState = TutorialStep::StepState;
    explicit constexpr GuideProgress(std::string_view cacheKey) : _cacheKey(cacheKey) {}

    GuideState Tour() const { return GuideState(Saved("state")); }
    StepState Step(int32_t id) const { return StepState(Saved(std::to_string(id))); }
    void SaveTour(GuideState state) const { Save("state", int32_t(state)); }
    void SaveStep(int32_t id, StepState state) const { Save(std::to_string(id), int32_t(state)); }

private:
    int32_t Saved(std::string_view key) const;
    void Save(std::string_view key, int32_t state) const;

    std::string_view _cacheKey;
};

class GuideStep : public TutorialStep { // It can be taken when the one before it has been, and it has not.
public:
    // One that is forced can be taken at any time, and is not remembered.
    GuideStep(GuideProgress progress, int32_t id, bool force);
    const int32_t Id; // from 1
    virtual bool CanStart() const;
    StepState GetState(int32_t stepId) const { return _progress.Step(stepId); }
    void SaveState() const;
    void SetAndSaveState(StepState state);
    void TickEnd() override { SaveState(); }

private:
    const GuideProgress _progress;
    const bool _force;
};

class ShownStep : public GuideStep { // It shows something, and is complete when the player has seen that.
public:
    using GuideStep::GuideStep;
    void Start(Callback<void()> onComplete);
    void Complete();

protected:
    virtual void Show() = 0;

private:
    Callback<void()> _onComplete;
};

struct GuideLines {
    static Ref<DialogData> Line(AvatarType speaker, std::string_view textKey);
    // The lines follow those that the host's dialog still has to say.
    static void Play(ToolBase& host, std::vector<Ref<DialogData>> lines, bool staysAfterwards);
};

} // namespace orvanta
