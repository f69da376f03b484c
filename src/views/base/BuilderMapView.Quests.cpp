// Quests that the base watches: the star bonus, and those that end by the clock.
#include "views/base/BuilderMapView.h"

#include "config/ConfigConstants.h"
#include "config/ConfigQueryHelpers.h"
#include "config/Names.h"
#include "core/collections/DictionaryUtils.h"
#include "core/services/StaticDependenciesHolder.h"
#include "features/common/TimerManager.h"
#include "features/quests/QuestType.h"
#include "model/world/LibModel.h"
#include "sync/commands/QuestActions.h"
#include "sync/queue/ActionBase.h"
#include "sync/queue/SyncQueue.h"
#include "tools/chain/ToolForms.h"
#include "tools/quests/RecommendedAchDialogsTool.h"
#include "tools/shop/ShopTool.h"
#include "views/map/MapLists.h"

namespace orvanta {
namespace {

int32_t StarBonusValue(std::string_view key) {
    return StaticDependenciesHolder::LibModel->GetFromOurWorldNoDry(WorldSections::Quests,
                                                                    IntKey(BuilderMapView::STAR_BONUS_QUEST_CODE), key);
}

QuestStatus StarBonusStatus() {
    return static_cast<QuestStatus>(StarBonusValue("status"));
}

bool TryReward(GetQuestRewardAction& action) {
    // A dry run that returns an empty text means the reward could be given. It also leaves its
    // findings in the action's parameters, which GetAvailableRewards reads afterwards, so the run
    // has to come first.
    action.AddParameter("check_limit", false);
    return action.DryRun().empty();
}

} // namespace

void BuilderMapView::CheckStarBonus() {
    // A quest that is started or finished is left alone; only one not available gets a job that
    // waits for its time.
    if (StarBonusStatus() == QuestStatus::NotAvailable) TryToStartStarBonusQuest();
}

void BuilderMapView::TryToStartStarBonusQuest() {
    RunInstead(_starBonusJob, ControlStarBonusQuestBeginning(StarBonusValue("last_started_at")));
}

Routine BuilderMapView::ControlStarBonusQuestBeginning(int32_t lastStartedAt) {
    while (_syncQueue->ServerTimeSec() - lastStartedAt < ConfigConstants::star_bonus_period) co_yield Step();
    // The start time is fixed when the job is made, while the clock and the period are read anew
    // at each step. With a last start at 1000 and a period of 500, the quest begins once the
    // server's clock shows 1500.
    StartBonusQuest();
}

void BuilderMapView::StartBonusQuest() {
    // If the action is refused, the count of stars stays, nothing is sent and no event is raised.
    if (!New<StartQuestAction>(STAR_BONUS_QUEST_CODE, _syncQueue->ServerTimeSec())->ExecuteAction()) return;
    LastBonusStarsCount = 0;
    SendActions(/*notifyNow=*/true);
    StarBonusQuestStartedEvent();
}

int32_t BuilderMapView::NextStarBonusAt() {
    const Dictionary* quest = StaticDependenciesHolder::ConfigQueryHelpers->GetConfigQuestByCode(STAR_BONUS_QUEST_CODE);
    // Without a cooldown in the config this is the time of the last start itself.
    return StarBonusValue("last_started_at") + DictionaryUtils::GetIntOrDefault(quest, "cooldown", 0);
}

bool BuilderMapView::StarBonusQuestStarted() const {
    return StarBonusStatus() == QuestStatus::Started;
}

bool BuilderMapView::StarBonusQuestCompleted() const {
    return StarBonusStatus() == QuestStatus::Finished;
}

int32_t BuilderMapView::GetStarsCurrentBonusProgress(int32_t& currentProgress, int32_t& totalProgressValue) {
    const auto question = New<QuestProgress>(STAR_BONUS_QUEST_CODE);
    question->DryRun();
    totalProgressValue = question->target();
    const int32_t stars = std::min(question->progress(), totalProgressValue);
    currentProgress = std::max(stars, 0);
    // The result is the gain since the last call, and asking changes it. With a target of 5,
    // progress 7 and 3 stars counted before, stars is 5 and the result 2; asked again at once, it
    // is 0. Progress beyond the target is cut off.
    return std::max(stars - std::exchange(LastBonusStarsCount, stars), 0);
}

std::optional<MapView::ListOf<CostValueType>> BuilderMapView::GetAvailableRewards(GetQuestRewardAction& action) {
    // No value means that the reward can't be had or that the dry run listed no resources; an
    // empty list means that none of those listed passed.
    if (!TryReward(action) || !(*action.Parameters)["_available_resources"].AsList()) return {};
    ListOf<CostValueType> rewards;
    for (const std::string& name : DictionaryUtils::GetListOrEmpty(action.Parameters.get(), "_available_resources")) {
        // Each resource is tried with an action of its own, so the caller's action keeps what its
        // own dry run found.
        const auto choice = New<GetQuestRewardAction>(STAR_BONUS_QUEST_CODE);
        choice->AddParameter("reward_resource", name);
        const std::optional<ResourceType> resource = EnumNamed<ResourceType>(name);
        if (!TryReward(*choice) || !resource) continue;
        rewards.push_back(
            New<CostValueType>(DictionaryUtils::GetIntOrDefault(choice->Parameters.get(), "_reward", 0), *resource));
    }
    return rewards;
}

void BuilderMapView::QuestStarteddHandler(int32_t questId) {
    const Dictionary* quest = _configQueryHelpers->GetConfigQuestByCode(questId);
    const std::vector<std::string> path = DictionaryUtils::GetListOrEmpty(quest, "path_at_finish_mgr");
    // The path leads to the finishing time in the world and needs its three parts; a time below 1
    // sets no timer.
    if (!DictionaryUtils::GetBoolOrDefault(quest, "add_to_finish_manager", false) || path.size() < 3) return;
    const int32_t at = _libModel->GetFromOurWorldNoDry(path[0], path[1], path[2]);
    if (at < 1) return;
    // The timer may outlive the view, so it holds only a handle. The quest is finished even if the
    // view has gone; just the sending is left out.
    const auto finish = [view = Handle(this), questId, at] {
        New<FinishQuestAction>(questId, at)->RealRun();
        if (view) view->SendActions(/*notifyNow=*/true);
    };
    TimerManager::Instance().Register(questId, at, finish, TimerManager::TimerDataType::quest);
}

void BuilderMapView::QuestFinishedHandler(int32_t questId) {
    _libModel->CheckAndAddBonusDeduvaMessageToInbox();
    _libModel->CheckAndAddSpecialDeduvaMessageToInbox();
    const auto type = EnumNamed<QuestType>(
        DictionaryUtils::GetStringOrEmpty(_configQueryHelpers->GetConfigQuestByCode(questId), "type"));
    if (!type) return;
    // The shop's prices change.
    if (const Ref<ToolBase> tool = ActiveTool(); tool && type == QuestType::bonus_deduva) {
        if (tool->FindToolInHierarchy<RecommendedAchDialogsTool>()) tool->RemoveChildTool(/*stopAllJobs=*/false);
        tool->ClearShopItems();
        ShopTool::RefreshOpenShop(tool.get());
        TryToCallZav();
    }
    // This takes away the timer that QuestStarteddHandler registered under the same id.
    TimerManager::Instance().Unregister(questId);
}

} // namespace orvanta
