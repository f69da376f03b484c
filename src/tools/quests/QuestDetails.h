#pragma once

#include "core/collections/IScrollItemData.h"
#include "engine/base/OrderedMap.h"
#include "features/quests/QuestType.h"
#include "model/world/CrystalType.h"
#include "model/world/ResourceType.h"

namespace orvanta {

// A task as the lists show it. TasksHelper fills it from the configuration and the world.
class QuestDetails : public RefCounted, public IScrollItemData {
public:
    explicit QuestDetails(int32_t id = 0) : Id(id) {}

    std::string Name() const override { return QuestName; }
    bool IsSpecialEventQuest() const { return !special_events.empty(); }
    bool IsVideoAds() const;
    bool IsUnrewarded() const { return Status == QuestStatus::Finished && !Rewarded; }
    std::string GetRewardString() const;
    std::string GetRewardSound() const;
    std::string ToString() const;

    int32_t Id;
    std::string QuestName, Title, Description, Picture, HeaderCustomText, button_name, optional_btn_check_method;
    QuestStatus Status = QuestStatus::NotAvailable;
    QuestType Type = QuestType::earn_deduva;
    bool Seen = false, Rewarded = false, Repeatable = false, DontShowFinished = false, IsRecommended = false;
    int32_t Mission = 0, MissionIdx = 0;
    int32_t MaxStars = 0, PreviousStars = 0, Stars = 0; // of its group, of the tier before, its own
    int32_t AchievementsCount = 0;                      // in its group
    int32_t RecommendedId = 0, SortId = 0, StartAfter = 0;
    int32_t value_progress = 0, value_target = 0;
    int32_t available_loot_minerals = 0, available_loot_uranium = 0;
    CrystalType available_loot_crystal = CrystalType::none;
    bool add_to_finish_manager = false; // by the client, when the time at the path below has come
    std::vector<std::string> path_at_finish_mgr;
    bool offer_challenge = false, show_once = false, countdown = false, optional_step = false, has_progress = false,
         always_visible = false, hide_if_not_available = false, keep_progress = false;
    bool isAchievementsCompleteInfo = false, last_item = false, last_finished_item = false,
         first_not_recommended_achievement = false;
    int32_t TotalAchievementsStars = 0, CurrentTotalAchievementsStars = 0; // on the complete-info entry alone
    std::vector<std::string> special_events;
    int32_t special_event_reward = 0;
    ResourceType current_special_event_resource_type = ResourceType::none;
    OrderedMap<std::string, int32_t> reward; // by the resource's name
    bool HasWay = false;                     // an adviser can show how to do it
    bool no_changes_reward = false;          // A claim would change nothing.
    std::string reward_res_if_no_changes;
};

} // namespace orvanta
