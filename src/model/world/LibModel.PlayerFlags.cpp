/*
 * Reads switches and ids that steer the client from the player's world, afresh on each call, and
 * changes nothing. Most answers compare one leaf under the user section with a fixed number
 * through FlagIs. The shop filters work differently: they look for a key in a table, through
 * IsOffered.
 */
#include "model/world/LibModel.h"
#include "config/Names.h"
#include "core/settings/PlatformHelper.h"

// The server, the rules and the scripts steer the client by leaves of the player's world.
namespace orvanta {

// Tests for equality, not for non-zero: a leaf of 2 fails a flag that expects 1.
bool LibModel::FlagIs(int32_t value, std::string_view object, std::string_view key) {
    return Get(WorldSections::User, object, key) == value;
}

bool LibModel::CampaignEnabled() {
    // The leaf says disabled, so 0 means enabled.
    return FlagIs(0, "disable_campaign", "value");
}
int32_t LibModel::GetSendClearOnComplete() {
    return Get(WorldSections::User, "replay", "send_clear_on_complete");
}
int32_t LibModel::ShouldExecuteQuest() {
    return Get(WorldSections::User, "execute_quest_on_start", "quest_id");
}
bool LibModel::ShouldExecuteQuestOnStart() {
    // Reversed as well: the leaf forbids execution, and 0 allows it.
    return FlagIs(0, "execute_quest_on_start", "dont_exec_on_quest_start");
}
bool LibModel::ShowBlurScreenForExecuteQuestOnStart() {
    return FlagIs(1, "execute_quest_on_start", "show_blur_screen");
}
bool LibModel::ShouldResetCamera() {
    return FlagIs(1, "camera", "reset");
}
bool LibModel::CameraLock() {
    return FlagIs(1, "camera", "lock");
}
bool LibModel::DoNotLockGUI() {
    return FlagIs(1, "camera", "do_not_lock_gui");
}
bool LibModel::CameraCutSceneControl() {
    return FlagIs(1, "camera", "cut_scene_control");
}
int32_t LibModel::ShowCutScene() {
    return Get(WorldSections::User, "show_cut_scene", "value");
}
bool LibModel::CutSceneInBuilder() {
    return FlagIs(0, "show_cut_scene", "not_builder");
}

bool LibModel::FlyOnStart() {
    if (PlatformHelper::IsReplayChecker) return false;
    // Unlike the other camera flags, any non-zero value turns this one on, but only while the
    // tutorial step is 0.
    return !FlagIs(0, "camera", "fly") && Get("client_values", "start_tutor", "step") == 0;
}

bool LibModel::CategoryEnabled(std::string_view shopCategory) {
    return IsOffered("shop_categories_enabled", shopCategory);
}
bool LibModel::ItemEnabled(std::string_view itemCode) {
    return IsOffered("shop_items_enabled", itemCode);
}

// Without a table all is on offer; "None" in it takes everything away.
bool LibModel::IsOffered(std::string_view filter, std::string_view key) {
    const Ref<Dictionary> offered = GetPartWorld("user", filter);
    // Only the presence of a key counts, not its value. An empty table therefore offers nothing,
    // and "None" wins even when the wanted key stands beside it.
    return !offered || (!offered->Contains("None") && offered->Contains(key));
}

} // namespace orvanta
