#include "sync/commands/QuestActions.h"

#include "app/StaticDependenciesHolder.h"
#include "config/ConfigQueryHelpers.h"
#include "core/DictionaryUtils.h"
#include "model/LibModel.h"
#include "model/LibProcessor.h"
#include "platform/PlayerPrefsManager.h"
#include "platform/Stat.h"
#include "platform/StatSender.h"
#include "visuals/ZoAudioManager.h"

namespace orvanta {

using Holder = StaticDependenciesHolder;

StartQuestAction::StartQuestAction(int32_t questId, int32_t at)
    : ActionBase(GlobalCode, AnyState, GlobalObjectId, at)
    , _questId(questId) {
    AddParameter("quest_id", questId);
}

Ref<Dictionary> StartQuestAction::ExecuteImmediate() {
    const bool dry = Holder::LibModel->DryMode;
    if (!dry) Holder::LibProcessor->DequeueQuest(_questId);
    const Ref<Dictionary> result = ActionBase::ExecuteImmediate();
    if (dry || (result && result->Count() > 0)) return result;
    const Dictionary* quest = Holder::ConfigQueryHelpers->GetConfigQuestByCode(_questId);
    if (DictionaryUtils::GetBoolOrDefault(quest, "show_once", false)) {
        Holder::StoredPrefsManager->DeleteKey("rec_" + std::to_string(_questId));
    }
    Holder::LibProcessor->OnQuestStarted(_questId, At, SendAndCommit);
    return result;
}

FinishQuestAction::FinishQuestAction(int32_t questId, int32_t at)
    : ActionBase(GlobalCode, AnyState, GlobalObjectId, at)
    , _questId(questId) {
    AddParameter("quest_id", questId);
}

Ref<Dictionary> FinishQuestAction::ExecuteImmediate() {
    const bool dry = Holder::LibModel->DryMode;
    if (!dry) Holder::LibProcessor->DequeueQuest(_questId);
    const Ref<Dictionary> result = ActionBase::ExecuteImmediate();
    if (dry || (result && result->Count() > 0)) return result;
    Holder::LibProcessor->OnQuestFinished(_questId);
    Holder::StatSender->SendOne({"user", "quests", "finished", std::to_string(_questId), 1});
    return result;
}

FilterQuestAction::FilterQuestAction(int32_t questId) : ActionBase(GlobalCode, AnyState, GlobalObjectId, 0) {
    AddParameter("quest_id", questId);
}

std::string LevelUpAction::Execute(bool dry, bool sendAndCommit, bool doNotLogGets, bool clearDryWorld) {
    std::string result = ActionBase::Execute(dry, sendAndCommit, doNotLogGets, clearDryWorld);
    if (!dry && result.empty()) Holder::AudioManager->PlaySound2D("level_up", "gui");
    return result;
}

} // namespace orvanta
