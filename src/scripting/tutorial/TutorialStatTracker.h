/*
 * Declares the sender of tutorial progress: callers fill a Report, or give its main values to
 * SendEvent, and both reach the same analytics call.
 */
#pragma once

namespace orvanta {

class AnalyticsEvents;
class MemoryManagement;
enum class AnalyticsEventTutorialProgressPhase : int32_t;
enum class AnalyticsEventTutorialProgressTutorialType : int32_t;

class TutorialStatTracker { // tells how players get through tutorials
public:
    using Phase = AnalyticsEventTutorialProgressPhase;
    using TutorialType = AnalyticsEventTutorialProgressTutorialType;
    // Every field has a default, so a caller may name just those it has, as SendEvent does.
    struct Report {
        std::string TutorialId, StepDescription;
        Phase Phase{};
        TutorialType TutorialType{};
        int32_t Step = 0;
        float Length = 0, AverageFps = 0; // seconds
    };

    // Both references are kept, so the two objects must outlive the tracker.
    TutorialStatTracker(AnalyticsEvents& analyticsEvents, MemoryManagement& memory)
        : _analyticsEvents(analyticsEvents)
        , _memory(memory) {}
    void SendEvent(const std::string& id, Phase phase, TutorialType tutorialType, int32_t stepIndex);
    void Send(const Report& report);

private:
    AnalyticsEvents& _analyticsEvents;
    MemoryManagement& _memory;
};

} // namespace orvanta
