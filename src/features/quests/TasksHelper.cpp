/*
 * Builds the quest lists by joining each configured quest with its entry in the player's world,
 * then works out its progress and reward through dry runs. InitTasks drives this: it clears the
 * old state, sorts every quest into a list or a group by title, picks one tier of each group to
 * show, sorts the results and counts the stars. The group choice in GetActiveAchievement also
 * writes star data into the tiers, which the counting relies on. The lists stay cached until the
 * filter changes or a rebuild is forced, and the sorting and choosing steps are used again for
 * single updates.
 */
#include "features/quests/TasksHelper.h"

#include "config/ConfigLoader.h"
#include "config/ConfigQueryHelpers.h"
#include "config/Names.h"
#include "core/collections/DictionaryUtils.h"
#include "core/log/zoLog.h"
#include "core/services/StaticDependenciesHolder.h"
#include "engine/base/Enums.h"
#include "engine/base/text/Format.h"
#include "engine/base/text/Strings.h"
#include "features/common/TimerManager.h"
#include "features/events/SpecialEventsHelper.h"
#include "features/pass/GrowthFundHelper.h"
#include "localisation/L10N.h"
#include "model/rules/LibProcessor.h"
#include "model/world/LibModel.h"
#include "sync/commands/QuestActions.h"

namespace orvanta {

using Read = DictionaryUtils;

static constexpr int32_t BehindAllOthers = 0xFFDFFF; // What is done, or has no place of its own, sorts by this plus id.
static constexpr std::string_view Tag = "MainBuilderTool";

// ---- Building the lists

void TasksHelper::Clear() {
    // Drops the references but leaves _filter and _isBuilt to InitTasks, which sets them right
    // after this.
    for (Quests_t* list : {&_allQuests, &_quests, &_campaignQuests, &_socialAchievementQuests, &_inviteFriendsQuests})
        list->clear();
    _achievements.Clear();
    _growthFundData = nullptr;
    // This is a position in _campaignQuests, so it must be reset together with that list.
    _campaignQuestIndex = -1;
    TotalAchievementsStars = CurrentTotalAchievementsStarsVisual = 0;
}

void TasksHelper::InitTasks(bool force, FilterTypes filter) {
    if (_isBuilt && _filter == filter && !force) return;
    Clear();
    // Must be set before quests are added, since SkipQuestByFilter reads it.
    _filter = filter;
    _isBuilt = true;
    const int32_t eventCode = SpecialEventsHelper::GetCurrentSpecialEventCode();
    const Dictionary* configured = Read::GetSection(Holder::ConfigQueryHelpers->GetConfigs(), {"quests"});
    // Without a world section or config, the list holds just the info entry, and the build still
    // counts as done for this filter.
    if (!Holder::LibModel->GetPartWorld("quests") || !configured) return AddCompleteInfo();

    for (const auto& [code, quest] : *configured)
        if (const auto number = Strings::ParseInt(code)) AddQuest(*number, eventCode);
    // Waits until every quest is read, because the highest stars and the tier to show depend on
    // the complete group.
    for (auto& [title, group] : _achievements) AddShownTier(group);
    SortAchievements();
    SortSocialAchievements();
    _growthFundData = GrowthFundHelper::GetGrowthFundData();
    AddCompleteInfo();
    // Comes last because it copies the totals into the info entry that AddCompleteInfo has just
    // put in front.
    CountStars();
}

void TasksHelper::AddQuest(int32_t code, int32_t eventCode) {
    const Ref<Dictionary> entry = Holder::LibModel->GetPartWorld("quests", IntKey(code));
    const Ref<QuestDetails> quest =
        CreateQuestDetails(code, IsQuestRewarded(entry.get()), GetQuestStatus(entry.get()), IsQuestSeen(entry.get()));
    if (!quest || SkipQuestByFilter(*quest, eventCode)) return;
    // Done before the checks below, so a running quest gets its finish timer even if no list takes
    // it.
    RegisterFinish(*quest);
    if (quest->Type == QuestType::tutorial || quest->Type == QuestType::star_bonus) return;
    // What the rules reject stays out of _allQuests too, so later events about it find nothing.
    if (!Holder::LibProcessor->FilterQuest(code)) return;

    _allQuests.push_back(quest);
    switch (quest->Type) {
    case QuestType::earn_deduva:
    case QuestType::achievement:
        _achievements[quest->Title].push_back(quest);
        break;
    case QuestType::quest:
        // Shown only once the world has an entry for it, whereas campaign quests are listed either
        // way and the entry just affects the current index.
        if (entry) _quests.push_back(quest);
        break;
    case QuestType::campaign:
        AddCampaignQuest(quest, entry != nullptr);
        break;
    case QuestType::friend_invite:
        _inviteFriendsQuests.push_back(quest);
        break;
    default:
        break;
    }
}

bool TasksHelper::SkipQuestByFilter(const QuestDetails& quest, int32_t eventCode) const {
    // The normal lists leave event quests out. With the event filter, a quest stays only if it
    // names the running event: code 12 keeps a quest listing "7" and "12", and code 0 keeps none.
    if (_filter == FilterTypes::None) return quest.IsSpecialEventQuest();
    return eventCode == 0 ||
           std::ranges::find(quest.special_events, std::to_string(eventCode)) == quest.special_events.end();
}

void TasksHelper::RegisterFinish(const QuestDetails& quest) {
    const auto& path = quest.path_at_finish_mgr;
    // The path names the section, object and key in the world that hold the finish time, so fewer
    // than three parts cannot be used.
    if (!quest.add_to_finish_manager || quest.Status != QuestStatus::Started || path.size() < 3) return;
    const int32_t at = Holder::LibModel->GetFromOurWorldNoDry(path[0], path[1], path[2]);
    if (at <= 0) return;
    // The code and time are captured by value, because the details may be gone after a rebuild by
    // the time the timer fires.
    const auto finish = [code = quest.Id, at] {
        New<FinishQuestAction>(code, at)->RealRun();
        Holder::LibProcessor->ProcessRequests(/*applyChanges=*/true);
    };
    TimerManager::Instance().Register(quest.Id, at, finish, TimerManager::TimerDataType::quest);
}

void TasksHelper::AddCampaignQuest(const Ref<QuestDetails>& quest, bool isInWorld) {
    const auto isLaterThan = [&](int32_t index) {
        return index < 0 || quest->Mission > _campaignQuests[size_t(index)]->Mission;
    };
    // Taken before the push, so the size is the position the quest is about to get: with three
    // listed, it is 3. Only quests with a world entry can become current.
    if (isInWorld && isLaterThan(_campaignQuestIndex)) _campaignQuestIndex = int32_t(_campaignQuests.size());
    _campaignQuests.push_back(quest);
}

void TasksHelper::AddShownTier(Quests_t& group) {
    // Null if every tier is unavailable and none is repeatable; the group then shows nothing.
    const Ref<QuestDetails> tier = GetActiveAchievement(group);
    if (!tier) return;
    if (tier->Type == QuestType::achievement) {
        _quests.push_back(tier);
    } else if (tier->Repeatable || !tier->Rewarded || tier->always_visible) {
        _socialAchievementQuests.push_back(tier);
        // A repeatable task may be added and taken out again at once, for example when it is
        // finished, rewarded and not waiting. This keeps the rule for hiding it in one place.
        RemoveAchievementAfterRewardRepeatableNotAlwaysVisible(*tier);
    }
}

void TasksHelper::AddCompleteInfo() {
    // The flag marks the entry that sorting and counting expect in front, and this check prevents
    // a second one.
    if (!_quests.empty() && _quests.front()->isAchievementsCompleteInfo) return;
    const auto info = New<QuestDetails>();
    info->Type = QuestType::special;
    info->isAchievementsCompleteInfo = true;
    _quests.insert(_quests.begin(), info);
}

// They are counted anew each time, so that a session ends with what the next one begins with.
void TasksHelper::CountStars() {
    TotalAchievementsStars = CurrentTotalAchievementsStarsVisual = 0;
    for (auto& [title, group] : _achievements) {
        // Must run before the stars are read, since it fills PreviousStars and MaxStars.
        const Ref<QuestDetails> tier = GetActiveAchievement(group);
        if (!tier || tier->Type != QuestType::achievement) continue;
        // Stars of a tier include those below it, so the highest is taken, not the sum. With tiers
        // of 1, 2 and 3 stars, the first claimed, the second finished and seen but unclaimed, this
        // gives 2 of 3; while the second is unseen, 1 of 3.
        int32_t reached = tier->PreviousStars;
        for (const Ref<QuestDetails>& done : group) // The shown one may be an earlier one, whose reward still waits.
            if (done->Status == QuestStatus::Finished && (done->Seen || done->Rewarded))
                reached = std::max(reached, done->Stars);
        CurrentTotalAchievementsStarsVisual += reached;
        TotalAchievementsStars += tier->MaxStars;
    }
    if (_quests.empty() || !_quests.front()->isAchievementsCompleteInfo) return;
    _quests.front()->TotalAchievementsStars = TotalAchievementsStars;
    _quests.front()->CurrentTotalAchievementsStars = CurrentTotalAchievementsStarsVisual;
}

// ---- One quest

bool TasksHelper::IsQuestRewarded(const Dictionary* quest) {
    return Read::GetIntOrDefault(quest, "reward", 0) > 0;
}

QuestStatus TasksHelper::GetQuestStatus(const Dictionary* quest) {
    const int32_t status = Read::GetIntOrDefault(quest, "status", 0);
    // Any other number, such as 3, is read as NotAvailable.
    return status == 1 ? QuestStatus::Started : status == 2 ? QuestStatus::Finished : QuestStatus::NotAvailable;
}

bool TasksHelper::IsQuestSeen(const Dictionary* quest) {
    return Read::GetIntOrDefault(quest, "seen", 0) > 0;
}

static int32_t LootLeft(const Dictionary* config, int32_t mission, std::string_view resource) {
    const int32_t taken = Holder::LibModel->Get(WorldSections::Pve, IntKey(mission), resource);
    // With 500 configured, 200 taken leaves 300, and 620 taken leaves 0 rather than a negative
    // amount.
    return std::max(Read::GetIntOrDefault(config, resource, 0) - taken, 0);
}

static void ReadSpecialEvents(QuestDetails& quest, const Dictionary* config) {
    quest.special_events = Read::GetListOrEmpty(config, "special_events");
    quest.special_event_reward = Read::GetIntOrDefault(config, "special_event_reward", 0);
    // The resource is that of the event running now, whichever events the quest itself lists.
    if (quest.IsSpecialEventQuest())
        quest.current_special_event_resource_type =
            SpecialEventsHelper::GetSpecialEventResourceType(SpecialEventsHelper::GetCurrentSpecialEventCode());
}

static void ReadMission(QuestDetails& quest, const Dictionary* config) {
    quest.Mission = Read::GetIntOrDefault(config, "mission", 0);
    quest.MissionIdx = Read::GetIntOrDefault(config, "mission_idx", 0);
    quest.available_loot_minerals = LootLeft(config, quest.Mission, "minerals");
    quest.available_loot_uranium = LootLeft(config, quest.Mission, "uranium");
    if (Read::GetBoolOrDefault(config, "has_crystal", false))
        quest.available_loot_crystal =
            EnumNamed<CrystalType>(Read::GetStringOrEmpty(config, "crystal")).value_or(CrystalType::none);
    // For campaigns, the stars earned in the mission replace the configured ones, so this must run
    // after the general fields are filled.
    if (quest.Type != QuestType::campaign) return;
    quest.Stars = Holder::LibModel->Get(WorldSections::Pve, IntKey(quest.Mission), "stars");
    const auto take = [&](std::string& text, std::string_view key) {
        // A missing text leaves the earlier name or description in place.
        if (L10N::Contains(key)) text = L10N::GetLocalizedL10NInfo(key);
    };
    take(quest.QuestName, Format("name_mission_{0}", quest.Id));
    take(quest.Description, Format("descr_mission_{0}", quest.Id));
}

Ref<QuestDetails> TasksHelper::CreateQuestDetails(int32_t questCode, bool rewarded, QuestStatus status,
                                                  bool seen) const {
    // Adds the quest to no list, so it can serve a single quest as well. The result is null if the
    // config is missing or its type is unknown, and callers must check for that.
    const Dictionary* config = Holder::ConfigQueryHelpers->GetConfigQuestByCode(questCode);
    if (!config) {
        zoLog::Error(Tag, Format("Quest doesn't have config {0}", questCode));
        return nullptr;
    }
    const std::string typeName = Read::GetStringOrEmpty(config, "type");
    const auto type = EnumNamed<QuestType>(typeName);
    if (!type) {
        zoLog::Warn(Tag,
                    Format("Can not recognize quest type. Quest Id is {0}. type value is {1}", questCode, typeName));
        return nullptr;
    }
    const auto flag = [&](std::string_view key, bool missing = false) {
        return Read::GetBoolOrDefault(config, key, missing);
    };
    const auto number = [&](std::string_view key) { return Read::GetIntOrDefault(config, key, 0); };
    const auto text = [&](std::string_view key, std::string_view missing = "") {
        return L10N::GetLocalizedOrInputValue(Read::GetStringOrDefault(config, key, missing));
    };

    auto quest = New<QuestDetails>(questCode);
    quest->QuestName = Format("quest_{0}", questCode);
    quest->Type = *type;
    quest->Status = status;
    quest->Seen = seen;
    quest->Rewarded = rewarded;
    // Both start from the same number but treat 0 differently: RecommendedId gets a fallback
    // below, while SortId stays 0 and SortSocialAchievements then uses the id.
    quest->SortId = quest->RecommendedId = number("sort_id");
    quest->Title = text("name");
    quest->Description = text("description");
    quest->Picture = Read::GetStringOrEmpty(config, "picture");
    quest->button_name = text("button_name", "GO");
    quest->optional_step = flag("optional_step");
    quest->offer_challenge = flag("offer_challenge", true);
    quest->always_visible = flag("always_visible");
    quest->has_progress = flag("has_progress");
    quest->Repeatable = number("repeatable") > 0;
    quest->countdown = number("countdown") > 0;
    quest->StartAfter = number("_start_after");
    quest->optional_btn_check_method = Read::GetStringOrEmpty(config, "optional_btn_check_method");
    quest->add_to_finish_manager = flag("add_to_finish_manager");
    quest->path_at_finish_mgr = Read::GetListOrEmpty(config, "path_at_finish_mgr");
    quest->show_once = flag("show_once");
    quest->DontShowFinished = flag("dont_show_finished");
    quest->hide_if_not_available = flag("hide_if_not_available");
    quest->keep_progress = flag("keep_progress");
    quest->reward_res_if_no_changes = Read::GetStringOrDefault(config, "reward_res_if_no_changes", "spice");
    quest->Stars = number("stars");
    ReadMission(*quest, config);
    // Needs the status, the reward flag, keep_progress and the fallback resource, so those are
    // filled above.
    SetProgress(*quest);
    // Quest 40 without a sort id gets 16769063 and so lines up behind those with ordinary ones.
    if (quest->RecommendedId == 0) quest->RecommendedId = questCode + BehindAllOthers;
    ReadSpecialEvents(*quest, config);
    return quest;
}

void TasksHelper::SetProgress(QuestDetails& quest) {
    const auto asked = New<QuestProgress>(quest.Id);
    asked->DryRun();
    quest.value_target = asked->target();
    // Kept between 0 and the target: 12 of 10 becomes 10, and -1 becomes 0.
    quest.value_progress = std::max(std::min(asked->progress(), asked->target()), 0);
    // A finished quest shows as complete until claimed, even if the measured value has dropped
    // since, unless keep_progress asks for the real one.
    if (quest.IsUnrewarded() && !quest.keep_progress) quest.value_progress = quest.value_target;
    ResetRewardAction(quest);
}

void TasksHelper::ResetRewardAction(QuestDetails& quest) {
    const auto claim = New<GetQuestRewardAction>(quest.Id);
    // The claim is only tried, neither sent nor committed; the changes it would make are read from
    // DryChanges below.
    claim->Execute(/*dry=*/true, /*sendAndCommit=*/false, /*doNotLogGets=*/true, /*clearDryWorld=*/true);
    quest.reward.Clear();
    const auto take = [&](std::string_view object, const std::string& name) {
        if (const auto change = claim->DryChanges.FindChange(WorldSections::User, object, name))
            quest.reward[name] = change->Value - change->OldValue;
    };
    for (const ResourceType resource : MembersOf<ResourceType>()) take("resources", NameOf(resource));
    take("stats", "exp");
    // Must be decided before the next line, which adds a zero entry so that the reward still names
    // a resource.
    quest.no_changes_reward = quest.reward.Count() == 0;
    if (quest.no_changes_reward) quest.reward[quest.reward_res_if_no_changes] = 0;
}

// ---- Which tier of a group shows, and where

// It is the last finished tier whose reward waits; else the first running one behind the claimed ones; else the highest
// claimed one.
Ref<QuestDetails> TasksHelper::GetActiveAchievement(Quests_t& group) {
    if (group.empty()) return nullptr;
    // Reorders the caller's group itself, from fewest stars to most; the steps below depend on
    // that order.
    std::ranges::stable_sort(group, {}, [](const auto& tier) { return tier->Stars; });
    const int32_t most = group.back()->Stars;
    Ref<QuestDetails> shown;
    bool isSettled = false;
    int32_t previous = 0;
    for (const Ref<QuestDetails>& tier : group) {
        // Tiers of 1, 3 and 5 stars get 0, 1 and 3 here. This stands before the skip below, so
        // unavailable tiers are filled in too.
        tier->PreviousStars = std::exchange(previous, tier->Stars);
        tier->MaxStars = most;
        tier->AchievementsCount = int32_t(group.size());
        if (tier->Status == QuestStatus::NotAvailable && !tier->Repeatable) continue;
        if (!shown) {
            shown = tier;
            // The first usable tier is provisional unless its reward waits. With claimed, claimed
            // and running tiers, the second replaces the first and the third then settles it; if
            // the second were unclaimed, it would settle the choice and the running one would be
            // passed over.
            isSettled = tier->IsUnrewarded();
        } else if (tier->Status == QuestStatus::Finished) {
            if (isSettled || !tier->Rewarded) {
                if (!tier->Rewarded) shown = tier;
                isSettled = true;
            } else if (tier->Stars > shown->Stars) {
                shown = tier;
            }
        } else if (!isSettled && tier->Status == QuestStatus::Started) {
            shown = tier;
            isSettled = true;
        }
    }
    return shown;
}

void TasksHelper::SortAchievementsGlobal(Quests_t& quests) {
    // The info entry keeps its place in front and takes no part in the sorting.
    const size_t first = !quests.empty() && quests.front()->isAchievementsCompleteInfo ? 1 : 0;
    if (first >= quests.size()) return;
    const auto begin = quests.begin() + int64_t(first);
    std::stable_sort(begin, quests.end(), [](const auto& a, const auto& b) {
        const auto place = [](const QuestDetails& quest) {
            // Claimed quests move behind the rest, so they are not recommended while an unclaimed
            // one has an ordinary place.
            return quest.Rewarded ? quest.Id + BehindAllOthers : quest.RecommendedId;
        };
        return place(*a) < place(*b);
    });
    const bool hasRecommended = (*begin)->Type == QuestType::achievement && !(*begin)->Rewarded;
    if (hasRecommended) (*begin)->IsRecommended = true;
    // The first sort serves to find the recommended achievement; the others then go by id. Ids 10,
    // 20 and 30 with places 9, 5 and 2 end as 30, 10, 20.
    std::stable_sort(begin + (hasRecommended ? 1 : 0), quests.end(),
                     [](const auto& a, const auto& b) { return a->Id < b->Id; });
}

void TasksHelper::SortSocialAchievements() {
    std::ranges::stable_sort(_socialAchievementQuests, {}, [](const auto& quest) {
        if (quest->IsVideoAds()) return 0;
        const int32_t place = quest->SortId != 0 ? quest->SortId : quest->Id;
        // Tasks with a waiting reward come before running and claimed ones: with sort id 5 the
        // place is 5 while it waits, otherwise 16769028. Video ads stay at 0.
        return place + (quest->IsUnrewarded() ? 0 : BehindAllOthers);
    });
}

// A repeatable task that is over, or not yet there, leaves until its next round.
void TasksHelper::RemoveAchievementAfterRewardRepeatableNotAlwaysVisible(const QuestDetails& quest) {
    if (quest.Type != QuestType::earn_deduva || !quest.Repeatable || quest.always_visible) return;
    // A nonzero "waiting" value in the world keeps the task listed, whatever its status.
    if (Holder::LibModel->GetFromOurWorldNoDry(WorldSections::Quests, IntKey(quest.Id), "waiting") != 0) return;
    const bool isOver = quest.Status == QuestStatus::Finished && quest.Rewarded;
    // Matches by address, so other tiers of the same title stay.
    if (isOver || (quest.Status == QuestStatus::NotAvailable && quest.hide_if_not_available))
        std::erase_if(_socialAchievementQuests, [&](const auto& listed) { return listed.get() == &quest; });
}

} // namespace orvanta
