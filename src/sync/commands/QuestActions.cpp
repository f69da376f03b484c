/*
 * Starts and finishes quests, and tells the rest of the game when that really happened. Both
 * commands take the quest out of the processor's queue, run the base, and call the follow-up steps
 * if the run was real and its result is null or empty. Dry runs leave the queue and the follow-ups
 * alone.
 */
#include "sync/commands/QuestActions.h"

#include "config/ConfigQueryHelpers.h"
#include "core/collections/DictionaryUtils.h"
#include "core/services/StaticDependenciesHolder.h"
#include "model/rules/LibProcessor.h"
#include "model/world/LibModel.h"
#include "platform/prefs/PlayerPrefsManager.h"
#include "platform/statistics/StatSender.h"

namespace orvanta {

StartQuestAction::StartQuestAction(int32_t questId, int32_t at)
    : GlobalCommand({{"quest_id", questId}}, at)
    , _questId(questId) {}

Ref<Dictionary> StartQuestAction::ExecuteImmediate() {
    const bool dry = Holder::LibModel->DryMode;
    // Done before the base runs, so the quest leaves the queue even if the result below is not
    // empty.
    if (!dry) Holder::LibProcessor->DequeueQuest(_questId);
    const Ref<Dictionary> result = ActionBase::ExecuteImmediate();
    // A result with entries ends the method here, and the quest is not reported as started.
    if (dry || (result && result->Count() > 0)) return result;
    const Dictionary* quest = Holder::ConfigQueryHelpers->GetConfigQuestByCode(_questId);
    if (DictionaryUtils::GetBoolOrDefault(quest, "show_once", false)) {
        // For quest 12 the key is "rec_12".
        Holder::StoredPrefsManager->DeleteKey("rec_" + std::to_string(_questId));
    }
    Holder::LibProcessor->OnQuestStarted(_questId, At, SendAndCommit);
    return result;
}

FinishQuestAction::FinishQuestAction(int32_t questId, int32_t at)
    : GlobalCommand({{"quest_id", questId}}, at)
    , _questId(questId) {}

Ref<Dictionary> FinishQuestAction::ExecuteImmediate() {
    const bool dry = Holder::LibModel->DryMode;
    if (!dry) Holder::LibProcessor->DequeueQuest(_questId);
    const Ref<Dictionary> result = ActionBase::ExecuteImmediate();
    if (dry || (result && result->Count() > 0)) return result;
    // The processor is told first, then the statistics; a dry run or a result with entries reaches
    // neither.
    Holder::LibProcessor->OnQuestFinished(_questId);
    Holder::StatSender->SendQuestFinished(_questId);
    return result;
}

} // namespace orvanta
