/*
 * Reports the start tutorial to the shared TutorialStatTracker: a start with the first quest, a
 * step when a tracked quest finishes and a finish at the end. It waits until the user's world is
 * available and then, unless the tutorial is already completed, listens to executed quests and to
 * model changes. A quest of the start tutorial is kept in _quests with its start time and its own
 * frame rate recorder, and a later model change looks it up there by id. The destructor takes off
 * the handlers, since they are bound to this object.
 */
#include "scripting/tutorial/StartTutorialStatTracker.h"

#include "app/root/App.h"
#include "app/signals/EconomySignals.h"
#include "config/ConfigQueryHelpers.h"
#include "core/collections/DictionaryUtils.h"
#include "engine/base/Container.h"
#include "engine/base/SignalBus.h"
#include "engine/base/tasks/Time.h"
#include "engine/base/text/Strings.h"
#include "model/world/ChangeValue.h"
#include "model/world/LibModel.h"
#include "platform/AnalyticsEvents.h"
#include "scripting/tutorial/TutorialStatTracker.h"

namespace orvanta {

using Tracker = StartTutorialStatTracker;
using TutorialType = AnalyticsEventTutorialProgressTutorialType;

static constexpr int32_t questIsFinished = 2;

std::string StartTutorialStatTracker::QuestInfo::ToString() const {
    return Format("Start tutorial, questId: {0}, {1}", QuestId, Description);
}

StartTutorialStatTracker::StartTutorialStatTracker(SignalBus& signalBus, LibModel& libModel,
                                                   ConfigQueryHelpers& queries, TutorialStatTracker& tracker)
    : _signalBus(signalBus)
    , _libModel(libModel)
    , _queries(queries)
    , _tracker(tracker) {
    App::OnUserWorldBecameAvailable.Add(this, &Tracker::OnWorldAvailable);
}

StartTutorialStatTracker::~StartTutorialStatTracker() {
    App::OnUserWorldBecameAvailable.Remove(this, &Tracker::OnWorldAvailable);
    Unsubscribe();
}

void StartTutorialStatTracker::OnWorldAvailable() {
    // The handler removes itself, so a second call of this kind does not subscribe the two others
    // again.
    App::OnUserWorldBecameAvailable.Remove(this, &Tracker::OnWorldAvailable);
    if (_libModel.TutorialCompleted()) return;
    _signalBus.Subscribe<QuestExecutedSignal>(this, &Tracker::OnQuestExecuted);
    _libModel.ModelChangedCallback.Add(this, &Tracker::OnModelChanged);
}

void StartTutorialStatTracker::Unsubscribe() {
    _signalBus.TryUnsubscribe<QuestExecutedSignal>(this, &Tracker::OnQuestExecuted);
    _libModel.ModelChangedCallback.Remove(this, &Tracker::OnModelChanged);
}

// Does not empty _quests, because OnTutorialCompleted calls this first and then still reads the
// last quest and its average frame rate.
void StartTutorialStatTracker::Clear() {
    Unsubscribe();
    for (const auto& quest : _quests) quest->Recorder.Stop();
}

void StartTutorialStatTracker::OnQuestExecuted(const QuestExecutedSignal& signal) {
    if (_queries.GetConfigQuestAnalyticsTutorialTypeByCode(signal.QuestId) != TutorialType::StartTutorial) return;
    const Dictionary* config = _queries.GetConfigQuestByCode(signal.QuestId);
    const auto text = [config](std::string_view key) { return DictionaryUtils::GetStringOrEmpty(config, key); };
    auto quest = std::make_unique<QuestInfo>();
    quest->QuestId = signal.QuestId;
    // Text that is no number gives step 0. The quest needs a configuration here, as config is
    // dereferenced.
    quest->Step = Strings::ParseInt((*config)["step_id"].ToText()).value_or(0);
    quest->Description = text("name");
    quest->TutorialId = text("analytics_tutorial_type");
    // The list is empty only before the first tracked quest, so the start goes out once. With
    // since at 0 the length is the full reading of Time::Real(), not a duration of this quest.
    if (_quests.empty()) Report(*quest, Phase::Start, quest->Description, /*since=*/0);
    quest->ExecuteStartTime = signal.QuestExecuteStartTime;
    quest->Recorder.Start();
    _quests.push_back(std::move(quest));
}

void StartTutorialStatTracker::OnModelChanged(const Changes& changes) {
    for (const auto& change : changes) {
        if (change->Class == "user" && change->Object == "tutor" && change->Name == "completed" && change->Value == 1)
            OnTutorialCompleted();
        else if (change->Class == "quests" && change->Name == "status" && change->Value == questIsFinished)
            OnQuestFinished(Strings::ParseInt(change->Object).value_or(-1));
    }
}

void StartTutorialStatTracker::OnTutorialCompleted() {
    Clear();
    if (_quests.empty()) return;
    const QuestInfo& last = *_quests.back();
    Report(last, Phase::Finish, last.ToString(), last.ExecuteStartTime);
}

void StartTutorialStatTracker::OnQuestFinished(int32_t questId) {
    const auto found = std::ranges::find(_quests, questId, [](const auto& quest) { return quest->QuestId; });
    // A quest that is not of the start tutorial was never stored, so its end is ignored here.
    if (found == _quests.end()) return;
    QuestInfo& quest = **found;
    quest.Recorder.Stop();
    Report(quest, Phase::Step, quest.ToString(), quest.ExecuteStartTime);
}

void StartTutorialStatTracker::Report(const QuestInfo& quest, Phase phase, const std::string& description,
                                      float since) {
    // A quest begun at 40 and reported at 65 gets a length of 25, so since must come from the same
    // clock as Time::Real().
    _tracker.Send({.TutorialId = quest.TutorialId,
                   .StepDescription = description,
                   .Phase = phase,
                   .TutorialType = TutorialType::StartTutorial,
                   .Step = quest.Step,
                   .Length = Time::Real() - since,
                   .AverageFps = quest.Recorder.AverageFps()});
}

} // namespace orvanta
