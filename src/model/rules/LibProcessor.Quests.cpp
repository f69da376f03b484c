/*
 * Finds quests that can start or finish, and carries out level-ups and production restarts when
 * the world changes. A quest check tries actions in dry runs, notes which values each quest read
 * in _questsGetHash, and puts those that pass at the head of the command queue. Later checks use
 * that table to retry just the quests whose values changed. _questsInQueue keeps a quest from
 * being queued twice, and a quest stays in it until DequeueQuest is called. Level-ups and restarts
 * bypass the queue and run at once after a passing dry run.
 */
#include "model/rules/LibProcessor.h"
#include "app/root/AppGlobalState.h"
#include "config/ConfigLoader.h"
#include "config/ConfigQueryHelpers.h"
#include "config/Names.h"
#include "core/collections/DictionaryUtils.h"
#include "core/log/Guarded.h"
#include "core/services/StaticDependenciesHolder.h"
#include "engine/base/text/Strings.h"
#include "model/modifiers/ModifierValues.h"
#include "model/world/LibModel.h"
#include "platform/statistics/StatSender.h"
#include "sync/commands/BuildingActions.h"
#include "sync/commands/ProductionActions.h"
#include "sync/commands/QuestActions.h"

// Quests and level-ups happen by themselves. Whether they do is the configuration's business: the processor asks by a
// dry run, after every command that changed something that an earlier dry run of the quest has read.
namespace orvanta {
namespace {

// Running means a status of exactly 1. A missing quest, or no quests at all, counts as not
// running.
bool IsRunning(const Dictionary* quests, std::string_view id) {
    const Dictionary* quest = quests != nullptr ? (*quests)[id].AsDictionary() : nullptr;
    return quest != nullptr && (*quest)["status"].AsInt() == 1;
}

// In a dry run of its own; true when the rules let it through.
bool Passes(ActionBase& action) {
    return action.DryRun().empty();
}

} // namespace

void LibProcessor::CheckQuests(const Changes* changes, int32_t at, bool sendRequestAndCommit) {
    const AppState state = Holder::AppGlobalState->AppState;
    if (Holder::LibModel->PreviewMode || (state != AppState::Builder && state != AppState::Battle)) return;
    // With an empty table no change could be matched to a quest, so everything is checked, just as
    // when the caller passes no changes.
    if (changes == nullptr || _questsGetHash.Count() == 0)
        CheckAllQuests(at, sendRequestAndCommit);
    else
        CheckChangedQuests(*changes, at, sendRequestAndCommit);

    // At the head of the queue: starts, then finishes, each in the order in which they were found.
    const auto queue = [this](const std::vector<Ref<ActionBase>>& found) {
        // Each action goes on top of the one before, so the list is walked backwards to keep its
        // order.
        for (auto action = found.rbegin(); action != found.rend(); ++action) EnqueueToTop(*action);
    };
    // Finishes go in first, so that the starts land above them. With starts A, B and finishes C, D
    // the calls run D, C, B, A and the queue reads A, B, C, D. The exchange also leaves the lists
    // empty for the next check.
    queue(std::exchange(_finishQuestActions, {}));
    queue(std::exchange(_startQuestActions, {}));
}

// Rebuilds the table from nothing. Quests that aren't running are tried for a start, running ones
// for a finish. A quest held back by FilterQuest gets no dry run here and so no new entries, which
// means that changes may not bring it up again before the next full check.
void LibProcessor::CheckAllQuests(int32_t at, bool sendRequestAndCommit) {
    _questsGetHash.Clear();
    const Ref<Dictionary> running = Holder::LibModel->GetPartWorld("quests");
    const Ref<Dictionary> configured = Holder::ConfigLoader->Section({"quests"});
    if (configured) {
        for (const auto& [id, quest] : *configured) {
            if (IsRunning(running.get(), id)) continue;
            Guarded(this, id, [&] {
                const int32_t questId = rules::Int(id);
                if (!IsQueued(questId) && FilterQuest(questId)) TryStartQuest(questId, at, sendRequestAndCommit);
            });
        }
    }
    if (!running) return;
    for (const auto& [id, quest] : *running) {
        if (!IsRunning(running.get(), id)) continue;
        Guarded(this, id, [&] {
            const int32_t questId = rules::Int(id);
            if (!IsQueued(questId) && FilterQuest(questId)) TryFinishQuest(questId, at, sendRequestAndCommit);
        });
    }
}

// Retries the quests that once read a changed value. FilterQuest isn't asked again.
void LibProcessor::CheckChangedQuests(const Changes& changes, int32_t at, bool sendRequestAndCommit) {
    const Ref<Dictionary> running = Holder::LibModel->GetPartWorld("quests");
    std::unordered_set<int32_t> checked;
    for (const auto& change : changes) {
        // The key must have the same form as the paths in UniqueGets, such as user/stats/exp, or
        // no reader is found.
        const auto* readers = _questsGetHash.Find(change->Class + "/" + change->Object + "/" + change->Name);
        if (readers == nullptr) continue;
        // The list is copied, as dry runs add to the table.
        const std::vector<int32_t> quests = *readers;
        for (int32_t id : quests) {
            // One quest may have read several of the changed values. If quest 7 read both exp and
            // level and both changed, it is still tried once.
            if (IsQueued(id) || !checked.insert(id).second) continue;
            const bool moved = IsRunning(running.get(), IntKey(id)) ? TryFinishQuest(id, at, sendRequestAndCommit)
                                                                    : TryStartQuest(id, at, sendRequestAndCommit);
            // Reached just by quests that were tried and can't move yet. One that passed is
            // waiting in the queue instead.
            if (!moved) OnQuestChecked(id);
        }
    }
}

bool LibProcessor::TryQuest(std::vector<Ref<ActionBase>>& found, int32_t questId, Ref<ActionBase> action,
                            bool sendRequestAndCommit) {
    // The reads must be logged even though the run is dry, because FillHash takes them from the
    // action afterwards.
    const bool passes =
        action->Execute(/*dry=*/true, /*sendAndCommit=*/false, /*doNotLogGets=*/false, /*clearDryWorld=*/true).empty();
    // Recorded before the result is looked at. A quest that fails now is the very one to retry
    // when something it read changes.
    FillHash(questId, *action);
    if (!passes) return false;
    // Set after the dry run, which must not send anything. It applies to the real run from the
    // queue.
    action->SendAndCommit = sendRequestAndCommit;
    found.push_back(std::move(action));
    _questsInQueue.push_back(questId);
    return true;
}

bool LibProcessor::TryStartQuest(int32_t questId, int32_t at, bool sendRequestAndCommit) {
    return TryQuest(_startQuestActions, questId, New<StartQuestAction>(questId, at), sendRequestAndCommit);
}

bool LibProcessor::TryFinishQuest(int32_t questId, int32_t at, bool sendRequestAndCommit) {
    return TryQuest(_finishQuestActions, questId, New<FinishQuestAction>(questId, at), sendRequestAndCommit);
}

// Lets a quest through when the filter passes or when its sole error is nodata. A second error
// next to nodata is enough to hold the quest back.
bool LibProcessor::FilterQuest(int32_t questCode) {
    const auto filter = New<FilterQuestAction>(questCode);
    if (Passes(*filter)) return true;
    return filter->errors && filter->errors->Count() == 1 &&
           ActionBase::ErrorCode(filter->GetFirstError().get()) == "nodata";
}

// Adds readers without removing old ones, so a quest may stay listed under a path its latest dry
// run didn't read. That costs a needless retry at most, and the next full check clears the table.
void LibProcessor::FillHash(int32_t questId, const ActionBase& action) {
    for (const std::string& path : action.UniqueGets) {
        std::vector<int32_t>& quests = _questsGetHash[path];
        if (std::ranges::find(quests, questId) == quests.end()) quests.push_back(questId);
    }
}

bool LibProcessor::IsQueued(int32_t questId) const {
    return std::ranges::find(_questsInQueue, questId) != _questsInQueue.end();
}

// Until this is called, the checks pass over the quest. Calling it for a quest that isn't queued
// does nothing.
void LibProcessor::DequeueQuest(int32_t questId) {
    const auto found = std::ranges::find(_questsInQueue, questId);
    if (found != _questsInQueue.end()) _questsInQueue.erase(found);
}

void LibProcessor::OnQuestStarted(int32_t questId, int32_t at, bool sendAndCommit) {
    SendQuestStat(questId, true);
    QuestStartedCallback(questId);
    // The conditions for finishing may already hold at the start. A quest still marked as queued
    // is skipped, so DequeueQuest has to come first for this to take effect. A finish that passes
    // waits in _finishQuestActions until a later CheckQuests moves it to the queue.
    if (!IsQueued(questId)) TryFinishQuest(questId, at, sendAndCommit);
}

void LibProcessor::OnQuestFinished(int32_t questId) {
    SendQuestStat(questId, false);
    QuestFinishedCallback(questId);
}

void LibProcessor::SendQuestStat(int32_t questId, bool started) {
    // Sent whatever the quest's type, and even if it isn't configured, as the check for tutorials
    // comes after it.
    if (started && (questId == 3301 || questId == 3201)) Holder::StatSender->StatPresentOffer(questId);
    const Dictionary* quest = Holder::ConfigQueryHelpers->GetConfigQuestByCode(questId);
    if (quest == nullptr || DictionaryUtils::GetStringOrEmpty(quest, "type") != "tutorial") return;
    Holder::StatSender->SendTutorialStep(questId, "", DictionaryUtils::GetStringOrEmpty(quest, "name"), false, true);
}

// Tries a single level per call and does nothing when the rules refuse it.
void LibProcessor::LevelUp(int32_t at) {
    const auto action = New<LevelUpAction>(at);
    if (!Passes(*action)) return;
    action->RealRun();
    Holder::StatSender->StatLevelUp(Holder::LibModel->GetFromOurWorldNoDry(WorldSections::User, "stats", "level") + 1);
}

// A change of level counts as well as one of exp, so passing in the changes of a level-up leads to
// another try, and several levels can follow one another.
void LibProcessor::TryLevelUpForChanges(const Changes& changes, int32_t at) {
    const bool grown = std::ranges::any_of(changes, [](const Ref<ChangeValue>& change) {
        return change->Class == "user" && change->Object == "stats" &&
               (change->Name == "exp" || change->Name == "level");
    });
    if (grown) LevelUp(at);
}

// Acts when the unit limit or its last time changed, then goes through the map for factories with
// stopped set to 1. Whether a factory may really resume is left to the dry run of its action.
void LibProcessor::TryResumeProduction(const Changes& changes, int32_t at) {
    const bool hasRoom = std::ranges::any_of(changes, [](const Ref<ChangeValue>& change) {
        return change->Class == "user" && ((change->Object == "limits" && change->Name == "units") ||
                                           (change->Object == "other" && change->Name == "units_limit_last_at"));
    });
    if (!hasRoom) return;
    LibModel& model = *Holder::LibModel;
    for (const std::string& id : model.GetKeys(WorldSections::Map)) {
        const int32_t code = model.Get(WorldSections::Map, id, "code");
        const Dictionary* item = Holder::ConfigQueryHelpers->GetConfigItemByCode(code);
        if (item == nullptr || !rules::Lists((*item)["classes"], "factory") ||
            model.Get(WorldSections::Map, id, "stopped") != 1) {
            continue;
        }
        const auto resume =
            New<ResumeProductionAction>(code, model.Get(WorldSections::Map, id, "state"), rules::Int(id), at);
        // Each dry run comes right before its own real run, so it sees what the factories resumed
        // earlier in the loop have changed. Testing them together first would judge them by an
        // outdated world.
        if (Passes(*resume)) resume->RealRun();
    }
}

} // namespace orvanta
