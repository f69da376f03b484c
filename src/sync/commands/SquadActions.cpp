/*
 * Builds the squad commands whose parameters need converting or depend on the player's present
 * state. Badges, types and lists of uids become values a command can carry, and two constructors
 * look into the configuration or the war's state to decide what else to send. ChangeTasksAction
 * waits until its real run to add the tasks on offer, so they are those of that moment and not of
 * construction. The lookups go through the shared services in Holder, which have to be set up
 * before such a command is built.
 */
#include "sync/commands/SquadActions.h"

#include "config/ConfigConstants.h"
#include "config/ConfigQueryHelpers.h"
#include "config/Names.h"
#include "core/collections/DictionaryUtils.h"
#include "core/services/StaticDependenciesHolder.h"
#include "features/squadevents/SquadTasksHelper.h"
#include "features/squadwar/SquadWarHelper.h"
#include "model/world/CostValueType.h"
#include "model/world/LibModel.h"
#include "platform/account/UserInfo.h"
#include "sync/records/Badge.h"
#include "sync/records/SquadInfo.h"
#include "sync/records/SquadType.h"
#include "sync/records/SyncData.h"
#include "ui/squadevents/SquadTaskItemData.h"

namespace orvanta {

// The type travels as its plain number, so renumbering SquadType changes what is sent. The badge
// is copied into a new record, so the caller's own need not live on.
SquadCreateAction::SquadCreateAction(int32_t code, int32_t state, int32_t objectId, std::string_view name,
                                     std::string_view description, int32_t min_fame, const SquadBadge& badge,
                                     SquadType type)
    : ObjectCommand(code, state, objectId, 0,
                    {{"name", name},
                     {"description", description},
                     {"min_fame", min_fame},
                     {"badge", ToValue(New<Badge>(badge))},
                     {"type", static_cast<int32_t>(type)}}) {}

Ref<CostValueType> SquadCreateAction::CreateCost() const {
    // Only these three resources are asked about; a price in another one would have to be added
    // here.
    return SpentFromWorld({ResourceType::minerals, ResourceType::uranium, ResourceType::gold_ore});
}

// The name is not among the settings, so this command cannot rename a squad.
SquadChangeSettingsAction::SquadChangeSettingsAction(int32_t code, int32_t state, int32_t objectId,
                                                     std::string_view description, int32_t min_fame, SquadType type,
                                                     const Ref<Badge>& badge)
    : ObjectCommand(code, state, objectId, 0,
                    {{"description", description},
                     {"min_fame", min_fame},
                     {"type", static_cast<int32_t>(type)},
                     {"badge", ToValue(badge)}}) {}

static Ref<List> ListOf(const std::vector<std::string>& texts) {
    // The kind is given up front, so even an empty list is known to hold texts. Order and
    // duplicates stay as the caller gave them.
    auto list = New<List>(ValueKind::Text);
    for (const std::string& text : texts) list->Add(text);
    return list;
}

SquadAcceptInviteAction::SquadAcceptInviteAction(int32_t code, int32_t state, int32_t objectId,
                                                 const std::vector<std::string>& uids)
    : ObjectCommand(code, state, objectId, 0, {{"uids", ListOf(uids)}}) {}

SquadRejectInviteAction::SquadRejectInviteAction(int32_t code, int32_t state, int32_t objectId,
                                                 const std::vector<std::string>& uids)
    : ObjectCommand(code, state, objectId, 0, {{"uids", ListOf(uids)}}) {}

bool SquadsGetInfoAction::NeedsSquadWarWorld() {
    // Outside version 2 or the preparing stage the war's world is not needed, whatever has been
    // loaded.
    if (ConfigConstants::squad_war_version != 2 ||
        Holder::SquadWarHelper->CurrentSquadWarVisualStateNoOverride() != SquadWarVisualStates::Preparing) {
        return false;
    }
    const Ref<SquadWarResponse>& war = Holder::LibModel->SquadWar();
    // Once a response with our_world is there, later requests no longer ask for it.
    return !war || !war->our_world;
}

SquadsGetInfoAction::SquadsGetInfoAction(int32_t code, int32_t state, int32_t objectId, int32_t squadId,
                                         std::optional<int32_t> squadTournamentId, bool tournament_place_all)
    : SquadIdCommand(code, state, objectId, squadId) {
    // Presence decides, not the value, so a tournament id of 0 is sent too.
    if (squadTournamentId) AddParameter("tournament_id", *squadTournamentId);
    if (tournament_place_all) AddParameter("hall_of_fame", 1);
    // Asked at construction, so a command kept for later does not notice that the world has
    // arrived meanwhile.
    if (NeedsSquadWarWorld()) AddParameter("need_sw_world", 1);
}

SetSquadLevelAction::SetSquadLevelAction(int32_t level) : GlobalCommand({{"squad_level", level}}) {
    const Dictionary* levels = Holder::ConfigQueryHelpers->GetConfigSquadLevels();
    // Without the configuration the command goes out with squad_level alone; the same happens when
    // no record matches.
    if (!levels) return;
    for (const auto& [key, entry] : *levels) {
        const Dictionary* record = entry.AsDictionary();
        // A record without a level counts as level 0. The first match ends the search, so only one
        // code is added.
        if (!record || DictionaryUtils::GetIntOrDefault(record, "level", 0) != level) continue;
        AddParameter("squad_level_code", DictionaryUtils::GetIntOrDefault(record, "code", 0));
        return;
    }
}

void SetSquadLevelAction::ExecuteAction(int32_t level) {
    New<SetSquadLevelAction>(level)->ExecuteImmediatelyIfChanges();
}

static Ref<List> TasksOffered() { // three tasks each of the first three groups
    std::vector<SquadTasksTool::TasksGlobal> groups;
    SquadTasksHelper::FillTasks(groups, Holder::UserInfo->userName());
    // Sorting has to come before the cut below, because the order decides which groups remain.
    SquadTasksHelper::SortEventTasks(
        Holder::LibModel->GetFromOurWorldNoDry(WorldSections::User, "stats", "event_tasks_seed"), groups);
    // The minimum keeps the list from growing: two groups stay two, where a plain resize to 3
    // would append an empty one.
    groups.resize(std::min<size_t>(groups.size(), 3));
    auto codes = New<List>(ValueKind::Int);
    // A missing task is sent as 0 to keep its place, so two groups always give six codes, each as
    // easy, normal, hard.
    for (const auto& group : groups)
        for (const auto* task : {&group.Easy, &group.Normal, &group.Hard}) codes->Add(*task ? (*task)->Code : 0);
    return codes;
}

std::string ChangeTasksAction::Execute(bool dry, bool sendAndCommit, bool doNotLogGets, bool clearDryWorld) {
    // Added before the base call so that it goes out with the real run; a dry run does without it.
    if (!dry) AddParameter("tasks_was", TasksOffered());
    return ActionBase::Execute(dry, sendAndCommit, doNotLogGets, clearDryWorld);
}

} // namespace orvanta
