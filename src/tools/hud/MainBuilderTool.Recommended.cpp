// What the player should do next: recommended quests, and lessons that wait for him.
#include "tools/hud/MainBuilderTool.h"

#include "app/root/AppGlobalState.h"
#include "battle/buildings/FactoryBuilderMapObject.h"
#include "config/ClassIds.h"
#include "config/ConfigConstants.h"
#include "config/ConfigQueryHelpers.h"
#include "config/Names.h"
#include "core/collections/DictionaryUtils.h"
#include "core/log/zoLog.h"
#include "core/services/StaticDependenciesHolder.h"
#include "engine/base/Container.h"
#include "engine/base/tasks/Frame.h"
#include "engine/base/text/Strings.h"
#include "features/quests/TasksHelper.h"
#include "model/world/LibModel.h"
#include "platform/prefs/PlayerPrefsManager.h"
#include "render/pools/MasterAudioConstants.h"
#include "render/pools/MasterAudioHelper.h"
#include "scripting/tutorial/LuaTutorials.h"
#include "sync/commands/BuildingActions.h"
#include "tools/chain/ToolForms.h"
#include "tools/chat/FullScreenChatTool.h"
#include "tools/quests/QuestDetails.h"
#include "ui/hud/HudButtons.h"
#include "ui/hud/UIFormPlayer.h"
#include "ui/shop/ShopItemDetails.h"
#include "views/base/HomeMapView.h"

namespace orvanta {

using Read = DictionaryUtils;

// ---- Recommended quests

static const Dictionary* DialogOf(int32_t questId) {
    return Holder::ConfigQueryHelpers->GetConfigRecommendedAchievmentDialogByCode(questId);
}

static bool WaitsForASale(int32_t questId) { // While a sale runs, the shop tells of these itself.
    return questId == LibModel::SPECIAL_DEDUVA_QUEST_ID || questId == LibModel::BONUS_DEDUVA_QUEST_ID;
}

// Forced ids from the config win, in the order they are written there; with 7 and 9 listed, 9 is
// tried only if 7 is skipped or turned down. After them comes the first started quest marked as
// recommended, and null means there is nothing to point at.
Ref<QuestDetails> MainBuilderTool::GetRecommendedAchievement() {
    const Dictionary* dialogs = Read::GetSection(Holder::ConfigQueryHelpers->GetConfigs(), {"recommended_ach_dialogs"});
    const List* first = dialogs ? (*dialogs)["force_recommended_ids"].AsList() : nullptr;
    const bool isSale = !Holder::AppGlobalState->GetSaleType().empty();
    for (const Value& written : first ? *first : List()) {
        const int32_t id = written.ToInt();
        if (isSale && WaitsForASale(id)) continue;
        if (const auto quest = FindRecommendedAchievementById(id, /*dontCheckQuestStatus=*/false)) return quest;
    }
    for (const Ref<QuestDetails>& quest : _tasksHelper->Quests())
        if (quest->IsRecommended && quest->Status == QuestStatus::Started) return quest;
    return nullptr;
}

// Finds the quest by id, and returns null if it does not count right now. Setting
// dontCheckQuestStatus waives both the status test and the final test of the action, but not the
// show_once rule. With check_if_not_rewarded in the dialog, a quest that is no longer started
// still counts until its reward is taken.
Ref<QuestDetails> MainBuilderTool::FindRecommendedAchievementById(int32_t id, bool dontCheckQuestStatus) {
    const bool untilRewarded = Read::GetBoolOrDefault(DialogOf(id), "check_if_not_rewarded", false);
    const auto counts = [&](const Ref<QuestDetails>& quest) {
        return quest->Id == id && (dontCheckQuestStatus || quest->Status == QuestStatus::Started ||
                                   (untilRewarded && quest->IsUnrewarded()));
    };
    const auto& quests = _tasksHelper->AllQuests();
    const auto found = std::ranges::find_if(quests, counts);
    if (found == quests.end()) return nullptr;
    const Ref<QuestDetails> quest = *found;
    // A show_once quest is dropped as soon as its key is stored; for id 412 that key is "rec_412".
    if (quest->show_once && Holder::StoredPrefsManager->HasKey(Format("rec_{0}", id))) return nullptr;
    // The condition groups as (can be done or dontCheckQuestStatus), so the action is tested first
    // even when the flag makes its result irrelevant.
    return RecommendedActionCanBeDone(id) || dontCheckQuestStatus ? quest : nullptr;
}

static bool IsAllowed(ActionBase& command) {
    return command.DryRun().empty();
}

// Tells whether the step the dialog points at could be taken now, so that the player is not sent
// to something he would be refused. Only building and upgrading are tried out; other actions pass
// untested. A recommendation without a dialog is refused.
bool MainBuilderTool::RecommendedActionCanBeDone(int32_t recommendedId) {
    if (!View()) {
        zoLog::Error(this, "View is NULL");
        return false;
    }
    const Dictionary* dialog = DialogOf(recommendedId);
    if (!dialog) return false;
    const int32_t classId = Read::GetIntOrDefault(dialog, "arrow_class_id", -1);
    const std::string action = Read::GetStringOrEmpty(dialog, "arrow_action");
    // Building one of these two classes is not tested against the shop: the action then fails the
    // Upgrade comparison below and passes as possible.
    const bool comesWithAFactory = classId == GlobalConstants::ObjectsClassIds::FactoryResearchCenter ||
                                   classId == GlobalConstants::ObjectsClassIds::ZergFactoryResearchCenter;
    if (action == ActionNames::Build && !comesWithAFactory) return CanBuildRecommended(classId);
    // An upgrade whose dialog sets move_to_obj to false passes as well; if the entry is absent it
    // counts as true and the upgrade is tested.
    if (action != ActionNames::Upgrade || !Read::GetBoolOrDefault(dialog, "move_to_obj", true)) return true;
    return CanUpgradeRecommended(classId, Read::GetBoolOrDefault(dialog, "max_level", false));
}

// Tries the build command on the first shop item of this class. A class the shop does not list
// counts as buildable, so only a refused command holds the recommendation back.
bool MainBuilderTool::CanBuildRecommended(int32_t classId) {
    // Has to come before the loop, which reads ShopItems.
    InitShopForm();
    for (const auto& [category, items] : ShopItems) {
        const auto item = std::ranges::find(items, classId, [](const auto& offered) { return offered->ItemClass; });
        if (item == items.end()) continue;
        // The trial needs an unused id, so it takes the one after the last: 58 if the last is 57.
        // The command is only run dry and then dropped, which is why a placeholder position of 0,
        // 0 is enough.
        const int32_t newId = View()->LastObjectId() + 1;
        return IsAllowed(*New<BuildAction>((*item)->ItemCode, newId, /*x=*/0, /*y=*/0, newId));
    }
    return true;
}

// The view looks for the object; what it pointed at before is put back.
bool MainBuilderTool::CanUpgradeRecommended(int32_t classId, bool maxLevel) {
    // The search below reports its result through these two fields of the view, so both are kept
    // here to be restored.
    const Ref<MapObject> before = View()->TargetMapObj;
    const Handle<SceneObject> shownBefore = View()->TargetObj;
    View()->SearchObjectToHighlight(classId, "upgrade", /*force=*/true, maxLevel, /*objCode=*/-1, /*anyState=*/false);
    // Must be read before the old target is put back, or the test would run on whatever was
    // highlighted earlier.
    const Ref<MapObject> found = View()->TargetMapObj;
    View()->SetHighlightObj(shownBefore.Get(), before.get());
    // With no object to upgrade there is nothing to refuse, so the recommendation stands.
    if (!found) return true;
    const auto* factory = dynamic_cast<const FactoryBuilderMapObject*>(found.get());
    // For a factory that has a research center, the upgrade is tried on the center and not on the
    // factory itself.
    const MapObject& object = factory && factory->ResearchCenter() ? *factory->ResearchCenter() : *found;
    return IsAllowed(*New<UpgradeAction>(object.Code(), object.State(), object.ObjectId()));
}

// ---- A lesson that waits for him

Task<> MainBuilderTool::TryShowTutorialNotification(CancellationToken cancellationToken) {
    // Benchmark results on screen rule the notification out. After that come a configured delay
    // and a wait for the chat to close, and a true result from either wait ends the task before
    // any form is touched.
    if (HasBenchmarkResults()) co_return;
    if (co_await Frame::Delay(float(ConfigConstants::zav_call_delay), TimeKind::Game, cancellationToken).Quietly())
        co_return;
    // A missing view or chat tool counts as a closed chat, so the wait cannot hang on a chat that
    // does not exist.
    const auto chatIsAway = [this] { return !View() || !View()->ChatTool || View()->ChatTool->ChatFormIsHidden(); };
    if (co_await Frame::Until(chatIsAway, cancellationToken).Quietly()) co_return;
    // Asked only after both waits, because the lesson may have been finished in the meantime; then
    // the button is hidden instead of shown.
    if (!Holder::LuaTutorials->HasInboxTutorial()) co_return HideInboxTutorialsNotification();
    ShowUIForm<UIFormRecommendAchButton>("MainCanvas");
    MasterAudioHelper::Play2DSound("gui", MasterAudioConstants::NewRecommendedAchievement);
}

void MainBuilderTool::UpdateInboxTutorialsNotification() {
    // The task outlives this call, so it gets the tool's own token, and it is not started at all
    // once the tool is being destroyed.
    if (!IsDestroying() && !ToolCancellationToken().IsCancelled())
        TryShowTutorialNotification(ToolCancellationToken()).Forget();
}

void MainBuilderTool::HideInboxTutorialsNotification() {
    HideUIForm<UIFormRecommendAchButton>();
}

void MainBuilderTool::SetupFormRecommendAchButton(UIFormRecommendAchButton& form) {
    Subscribe(form.Clicked, &MainBuilderTool::OnRecommendAchButtonClickedHandler);
    RefreshFormRecommendAchButton();
}

void MainBuilderTool::RefreshFormRecommendAchButton() {
    SetupUIForm<UIFormRecommendAchButton>([this](UIFormRecommendAchButton& form) {
        // Without a player form the offset is zero.
        const auto* player = GetForm<UIFormPlayer>();
        form.UpdatePosition(player ? player->GetTopOffset() : Vector2{});
    });
}

} // namespace orvanta
