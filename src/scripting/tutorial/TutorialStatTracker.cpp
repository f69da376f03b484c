/*
 * Sends tutorial progress to the analytics and adds values read at the moment of sending: memory
 * use, player level, world data and the app state. SendEvent is the short way in and ends in Send,
 * like the full reports.
 */
#include "scripting/tutorial/TutorialStatTracker.h"

#include "app/root/AppGlobalState.h"
#include "core/services/StaticDependenciesHolder.h"
#include "engine/base/tasks/Time.h"
#include "model/rules/LibProcessor.h"
#include "model/world/LibModel.h"
#include "platform/AnalyticsEvents.h"
#include "platform/account/UserInfo.h"
#include "render/quality/FpsCounter.h"
#include "render/quality/MemoryManagement.h"

namespace orvanta {

// Length is the plain clock reading and AverageFps the current value of FpsCounter, since no start
// time or recorder is given. The description stays empty.
void TutorialStatTracker::SendEvent(const std::string& id, Phase phase, TutorialType tutorialType, int32_t stepIndex) {
    Send({.TutorialId = id,
          .Phase = phase,
          .TutorialType = tutorialType,
          .Step = stepIndex,
          .Length = Time::Real(),
          .AverageFps = FpsCounter::FPS()});
}

void TutorialStatTracker::Send(const Report& report) {
    // Nobody waits for the result, so callers can't tell whether the event was sent.
    _analyticsEvents
        .SendTutorialProgress(
            report.Length, Time::Real(), report.AverageFps, double(_memory.CurrentStat().GetMemoryMb()), report.Step,
            report.Phase, report.TutorialType, Holder::UserInfo->level,
            Holder::LibProcessor->cc_level(/*ourWorld=*/true), Holder::LibModel->GetFirstRunAt(/*fromOurWorld=*/true),
            report.StepDescription, AppStateExtensions::GetAppStateAsString(Holder::AppGlobalState->AppState),
            report.TutorialId)
        .Forget();
}

} // namespace orvanta
