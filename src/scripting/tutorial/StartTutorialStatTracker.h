#pragma once

#include "render/quality/FpsCounter.h"

namespace orvanta {

class Changes;
class ConfigQueryHelpers;
class LibModel;
class QuestExecutedSignal;
class SignalBus;
class TutorialStatTracker;
enum class AnalyticsEventTutorialProgressPhase : int32_t;

// Tells how players get through the start tutorial, as far as quests of the configuration lead it.
class StartTutorialStatTracker {
public:
    struct QuestInfo {
        int32_t QuestId = 0, Step = 0;
        std::string Description, TutorialId;
        float ExecuteStartTime = 0; // real time
        AverageFpsRecorder Recorder;
        std::string ToString() const;
    };

    StartTutorialStatTracker(SignalBus& signalBus, LibModel& libModel, ConfigQueryHelpers& queries,
                             TutorialStatTracker& tracker);
    ~StartTutorialStatTracker();
    void Clear();

private:
    using Phase = AnalyticsEventTutorialProgressPhase;
    void OnWorldAvailable();
    void Unsubscribe();
    void OnQuestExecuted(const QuestExecutedSignal& signal);
    void OnModelChanged(const Changes& changes);
    void OnTutorialCompleted();
    void OnQuestFinished(int32_t questId);
    void Report(const QuestInfo& quest, Phase phase, const std::string& description, float since);

    SignalBus& _signalBus;
    LibModel& _libModel;
    ConfigQueryHelpers& _queries;
    TutorialStatTracker& _tracker;
    std::vector<std::unique_ptr<QuestInfo>> _quests; // in the order in which they began
};

} // namespace orvanta
