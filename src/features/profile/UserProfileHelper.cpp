/*
 * Fetches the profiles of players, keeps them by key and turns a player's raw world into the flat
 * record that the profile window shows. A request is answered through ProfileReceivedEvent: at
 * once if a valid profile is kept, otherwise when OnQueueResponse has read the server's response.
 * GetUserProfileData makes the received world the one in use while a callback runs, and the static
 * readers such as Stat, CodeOf and MedalsOf depend on it: outside that callback they would read
 * some other world. Our own profile is also dropped early, when the unlockers change or the queue
 * waits for a world.
 */
#include "features/profile/UserProfileHelper.h"

#include "app/signals/EconomySignals.h"
#include "app/signals/SyncSignals.h"
#include "config/ClassIds.h"
#include "config/ConfigLoader.h"
#include "config/ConfigQueryHelpers.h"
#include "config/Icons.h"
#include "config/Names.h"
#include "config/texts/GuiButtons.h"
#include "config/texts/UIFormUserProfileConstants.h"
#include "core/collections/DictionaryUtils.h"
#include "core/log/zoLog.h"
#include "core/services/StaticDependenciesHolder.h"
#include "engine/base/DateTime.h"
#include "engine/base/SignalBus.h"
#include "engine/base/text/Format.h"
#include "engine/base/text/Strings.h"
#include "features/army/AllUnits.h"
#include "features/profile/ProfileArmyData.h"
#include "features/quests/TasksHelper.h"
#include "features/quests/UnlockersHelper.h"
#include "features/skins/SkinsHelper.h"
#include "localisation/L10N.h"
#include "localisation/TextHelper.h"
#include "model/rules/LibProcessor.h"
#include "model/world/LibModel.h"
#include "platform/account/UserInfo.h"
#include "sync/commands/PlayerActions.h"
#include "sync/queue/SyncQueue.h"
#include "sync/records/SquadInfo.h"
#include "sync/records/SyncData.h"
#include "sync/records/TVAttack.h"
#include "tools/quests/QuestDetails.h"
#include "ui/skins/UIHeroSkinItemWidget.h"

namespace orvanta {

using Texts = GlobalConstants::UIFormUserProfileConstants;
using namespace GlobalConstants;

static constexpr std::string_view tag = "UserProfileHelper";

// The unlockers' state is baked into the army items when a profile is built, so a change of it
// makes our kept profile stale before its time is up.
UserProfileHelper::UserProfileHelper(SignalBus& signalBus, UnlockersHelper&) : _signalBus(signalBus) {
    _signalBus.Subscribe<UnlockersActivityChangedSignal>(this, &UserProfileHelper::OnUnlockersActivityChanged);
}

// This goes through Holder::SyncQueue, which must therefore be set before the call.
void UserProfileHelper::Initialize() {
    _signalBus.Subscribe<QueueResponseSignal>(this, &UserProfileHelper::OnQueueResponse);
    Holder::SyncQueue->WaitingForWorld.Add(this, &UserProfileHelper::ForgetOurs);
}

void UserProfileHelper::Dispose() {
    _signalBus.TryUnsubscribe<QueueResponseSignal>(this, &UserProfileHelper::OnQueueResponse);
}

// ---- Asking

bool UserProfileHelper::IsProfileValid(const std::string& key) const {
    // The last second still counts: a profile received at 1000 has at = 1600, is valid at 1600 and
    // is asked for again at 1601.
    const Ref<UserProfileData> profile = ProfileOf(key);
    return profile && profile->at >= Holder::SyncQueue->ServerTimeSec();
}

// It does not look at the age, so an expired profile is still returned until a request or a reset
// removes it.
Ref<UserProfileData> UserProfileHelper::ProfileOf(const std::string& key) const {
    const Ref<UserProfileData>* profile = _profiles.Find(key);
    return profile ? *profile : nullptr;
}

// The event can fire before this returns, for a kept profile or a failure, so a caller must
// subscribe first. When the action is accepted, the event comes later from OnQueueResponse.
void UserProfileHelper::RequestUserProfile(const std::string& userName, const std::string& userUid) {
    const std::string key = FetchKey(userName, userUid);
    if (key.empty()) {
        zoLog::Error(tag, "RequestUserProfile -> key is null !!!");
        return ProfileReceivedEvent("");
    }
    if (IsProfileValid(key)) return ProfileReceivedEvent(key);
    // The expired profile goes before the action starts, so that ProfileOf gives none rather than
    // old data while the answer is awaited.
    _profiles.Remove(key);
    if (!New<GetUserProfileAction>(userName, userUid)->ExecuteAction()) ProfileReceivedEvent("");
}

// A profile is kept under the name or under the id, depending on which FetchKey chose, so both are
// removed.
void UserProfileHelper::ResetProfile(const std::string& userName, const std::string& userUid) {
    _profiles.Remove(userName);
    _profiles.Remove(userUid);
}

void UserProfileHelper::ForgetOurs() {
    ResetProfile(Holder::UserInfo->userName(), Holder::UserInfo->uniqueIdentifier());
}

// Handles the profiles of any queue response, whether or not RequestUserProfile asked for them. A
// response without profiles is ignored.
void UserProfileHelper::OnQueueResponse(const QueueResponseSignal& signal) {
    if (!signal.Response || !signal.Response->profiles) return;
    const Ref<Dictionary> received = signal.Response->profiles;
    for (const auto& [key, world] : *received) {
        const Ref<UserProfileData> profile = GetUserProfileData(key, Ref<Dictionary>(world.AsDictionary()));
        // An entry without a world stores nothing, but its key is still announced below, so
        // listeners must be ready for ProfileOf to give none.
        if (!profile) continue;
        // The validity counts from the moment of receipt, in server time, the same clock that
        // IsProfileValid compares with.
        profile->at = Holder::SyncQueue->ServerTimeSec() + PROFILE_VALID_CASH_INTERVAL;
        _profiles[key] = profile;
    }
    // A second loop, so that the whole response is stored before any listener runs and a listener
    // may look up the other profiles of the same response. The local Ref keeps the dictionary
    // alive meanwhile.
    for (const auto& [key, world] : *received) ProfileReceivedEvent(key);
}

// ---- Reading a profile. All this reads the world in use, which is the profile's meanwhile.

static int32_t Stat(std::string_view key) {
    return Holder::LibModel->Get(WorldSections::User, "stats", key);
}

// The code of the level reached in a class. The callers here take 0 to mean that the player does
// not have it.
static int32_t CodeOf(int32_t classId) {
    return Holder::LibModel->Get(WorldSections::User, "upgrades", IntKey(classId));
}

// On the map it has the code of its next level as soon as the upgrade begins.
static int32_t CommandCenterLevel() {
    const int32_t reached = CodeOf(ObjectsClassIds::CommandCenter);
    // Only without an entry in the upgrades is the code taken from object "1" of the map, for the
    // reason above: during an upgrade the map would show a level not yet reached.
    const int32_t code = reached != 0 ? reached : Holder::LibModel->Get(WorldSections::Map, "1", "code");
    return ConfigLoader::GetValueFromConfig<int32_t>(Holder::ConfigQueryHelpers->GetConfigItemByCode(code), "level");
}

// Lists the skin cards of a ship or hero, including those the player does not own, which keep the
// default level. The levels come from the world in use, hence from the profile's owner.
static std::vector<Ref<SkinItem>> GetSkinsInfo(int32_t classId) {
    const bool isShip = classId == ObjectsClassIds::Ship;
    std::vector<Ref<SkinItem>> skins;
    for (const int32_t card :
         isShip ? SkinsHelper::CardsClassIdsForShipsSorted(classId) : SkinsHelper::CardsClassIdsForHero(classId)) {
        const auto skin = New<SkinItem>();
        skin->ClassId = card;
        skin->Ship = isShip;
        skin->HeroSkin = !isShip;
        // The level is asked for only once the card's first level is activated.
        if (SkinsHelper::SkinFirstLevelActivatedFromCurrentWorld(card))
            skin->Level = SkinsHelper::GetSkinLevelFromCurrentWorld(card);
        skins.push_back(skin);
    }
    return skins;
}

// Joins the classes that the given buildings can make at their present level. A factory that the
// player has not built adds nothing. The result holds class ids as text, which is why
// GetProfileArmyItems compares with a string key.
static std::vector<std::string> GetAvailableItems(std::initializer_list<int32_t> factories) {
    std::vector<std::string> classes;
    for (const int32_t factory : factories) {
        if (Holder::LibModel->Get(WorldSections::User, "buildings", IntKey(factory)) < 1) continue;
        // The list belongs to the code of the building's level, so a higher level may name more
        // classes than a lower one.
        const Dictionary* item = Holder::ConfigLoader->GetFromConfigItems(IntKey(CodeOf(factory)));
        const auto made = ConfigLoader::GetValueFromConfig<std::vector<std::string>>(item, "CanBuildClasses");
        classes.insert(classes.end(), made.begin(), made.end());
    }
    return classes;
}

// Makes the items for those of the classes that the player has, in the order of classIds. With
// available none, the test against the factories is left out, as for heroes and the ship, and only
// the code decides.
static UserProfileData::Army GetProfileArmyItems(std::span<const int32_t> classIds,
                                                 const std::vector<std::string>* available, bool isOurs) {
    const UnlockersHelper& unlockers = *Holder::UnlockersHelper;
    UserProfileData::Army army;
    for (const int32_t classId : classIds) {
        const int32_t code = CodeOf(classId);
        const std::string key = std::to_string(classId);
        if (code == 0 || (available && std::ranges::count(*available, key) == 0)) continue;
        // A code is the class id plus the level, so the difference is the level: class 1000 with
        // code 1007 is at level 7, and ProfileArmyData::Code() adds them up to 1007 again.
        const auto item = New<ProfileArmyData>(classId, code - classId);
        item->Skins = GetSkinsInfo(classId);
        const Ref<UnitDetails>* unit = AllUnits::GetAllUnits().Find(key);
        if (unit && (*unit)->UnlockerCode > 0) {
            // A unit tied to an unlocker may be hidden altogether, and then no item is added,
            // although the player has a code for it.
            if (!unlockers.CanShowUnit(code, classId)) continue;
            item->UnlockerCode = (*unit)->UnlockerCode;
            // The timer is shown only in our own profile; whether the unlocker is active is filled
            // in for others too.
            item->ShowUnlockerTimer = isOurs;
            item->IsActiveUnlockerTimer = unlockers.CheckUnitUnlocked(code).Success;
        }
        army.push_back(item);
    }
    return army;
}

// Unlike the army, this lists drones the player lacks as well, marked as locked. It reads the
// world in use, so for another player's drones it must be called while his world is the one in
// use.
std::vector<Ref<ProfileArmyData>> UserProfileHelper::GetProfileDronesItems() {
    std::vector<Ref<ProfileArmyData>> drones;
    for (const int32_t classId : HeroDronesClassIds::IdsList) {
        const int32_t code = CodeOf(classId);
        const Dictionary* drone = Holder::ConfigQueryHelpers->GetConfigUnitByCode(code);
        // The level is read from the config of the code, not worked out by subtraction, and a
        // level of 0 is what marks the drone as locked.
        drones.push_back(New<ProfileArmyData>(classId, ConfigLoader::GetValueFromConfig<int32_t>(drone, "level")));
        drones.back()->IsLocked = drones.back()->Level == 0;
    }
    return drones;
}

// Builds the medals in the order of display, leaving out those not earned. The rank passed in is
// used as it is; None means that it is to be found from the world in use.
static std::vector<Ref<ProfileMedal>> MedalsOf(DiplomacyRanks rank) {
    std::vector<Ref<ProfileMedal>> medals;
    const auto digits = [](int32_t number) { return TextHelper::ToDigitNumber(number); };
    // The arguments are built before isEarned is looked at, so the texts must be harmless for zero
    // or negative numbers too. The icon is matched by the enumerator's name, so renaming an
    // enumerator without its mapping leaves IconId empty.
    const auto add = [&](UserProfileRewardType type, bool isEarned, std::string below, std::string factor = "",
                         std::string onIt = "") {
        if (!isEarned) return;
        const auto medal = New<ProfileMedal>();
        medal->RewardType = type;
        const std::string_view name = boost::describe::enum_to_string(type, "");
        for (const IconName& icon : UserProfileRewardTypeIconsMapping)
            if (icon.Key == name) medal->IconId = icon.Sprite;
        medal->XCount = std::move(factor);
        medal->LowerIconCounter = std::move(onIt);
        medal->BottomCounter = std::move(below);
        medals.push_back(medal);
    };
    const auto counted = [&](const auto& text, int32_t number) {
        return L10N::GetPluralized(text, {std::to_string(number)});
    };
    using Type = UserProfileRewardType;
    const int32_t fame = Stat("fame"), maxFame = Stat("max_fame"), score = Stat("tournament_highscore");
    const int32_t place = Stat("max_top_place"), tournamentPlace = Stat("tournament_user_top_place");
    const int32_t seasons = Stat("tournament_rewarded_place_count"), wins = Stat("win_attacks");
    const int32_t warStars = Stat("war_stars");
    const auto now = DateTime::FromUnixSeconds(Holder::SyncQueue->ServerTimeSec()),
               first = DateTime::FromUnixSeconds(Stat("first_run_at"));
    // Comparing month and day tells whether this year's anniversary is still to come. First run on
    // 15 June 2020 and now 10 June 2024: (6, 10) is less than (6, 15), so 2024 - 2020 - 1 = 3
    // years; from 15 June it is 4.
    const bool isBeforeTheDay = std::pair(now.Month(), now.Day()) < std::pair(first.Month(), first.Day());
    const int32_t years = now.Year() - first.Year() - (isBeforeTheDay ? 1 : 0);
    // Without a record only the present fame is shown; with one, both, as in present/record.
    add(Type::Fame, fame > 0 || maxFame > 0,
        maxFame == 0 ? digits(fame) : Format("{0}/{1}", digits(fame), digits(maxFame)));
    add(Type::TournamentScore, score != 0, digits(score));
    add(Type::BestPlace, place > 0, Texts::BestPlaceLabel, "", std::to_string(place));
    add(Type::TopTournamentPlace, tournamentPlace > 0, Texts::BestPlaceTourLabel, "", std::to_string(tournamentPlace));
    add(Type::SeasonMedals, seasons > 0, Texts::SeasonMedalsCount, digits(seasons));
    // The second test is needed because a missing first run of 0 would count as 1970 and give
    // decades in the game.
    add(Type::YearsInGame, years > 0 && Stat("first_run_at") > 0, counted(Texts::YearsInGameCount, years));
    add(Type::WinsCount, wins > 0, counted(Texts::BattlesCount, wins));
    add(Type::WarsCount, warStars > 0, Texts::War, digits(warStars));
    if (rank == DiplomacyRanks::None) rank = UserProfileHelper::GetDiplomacyRank();
    add(Type::DiplomacyStatus, rank != DiplomacyRanks::None, UserProfileHelper::GetDiplomacyRankName(rank));
    // The icon depends on the rank, not on the medal's type. back() is the diplomacy medal only
    // because the line above has just added it under the same condition, so the two must stay
    // together.
    if (rank != DiplomacyRanks::None) medals.back()->IconId = UserProfileHelper::GetDiplomacyRanksIconId(rank);
    return medals;
}

// Gives none when the key is missing or holds no dictionary, so that, for example, squad_info
// stays none for a player without a squad.
template <class Record> static Ref<Record> RecordIn(const Dictionary& from, std::string_view key) {
    const Dictionary* found = from[key].AsDictionary();
    if (!found) return nullptr;
    const auto record = New<Record>();
    ReadFields(*found, *record);
    return record;
}

static void FillHeroesFullInfo(const Dictionary& world, UserProfileData& profile) {
    const Dictionary* heroes = world["heroes"].AsDictionary();
    if (!heroes) return;
    for (const auto& [id, value] : *heroes) {
        const Dictionary* entry = value.AsDictionary();
        if (!entry) continue;
        const auto hero = New<HeroData>();
        // An id that is not a number becomes 0, and the hero is still listed.
        hero->hero_id = Strings::ParseInt(id).value_or(0);
        hero->code = ConfigLoader::GetValueFromConfig<int32_t>(entry, "code");
        hero->skin = ConfigLoader::GetValueFromConfig<int32_t>(entry, "skin");
        profile.HeroesFullInfo.push_back(hero);
    }
}

// Of each group the tier that he has reached.
static void FillAchievements(const Dictionary& world, UserProfileData& profile) {
    const Dictionary* known = world["quests"].AsDictionary();
    const Dictionary* configured = DictionaryUtils::GetSection(Holder::ConfigQueryHelpers->GetConfigs(), {"quests"});
    // Without either section the lists stay empty and both star counts stay 0.
    if (!known || !configured) return;
    std::map<std::string, TasksHelper::Quests_t> groups;
    for (const auto& [code, quest] : *configured) {
        const auto number = Strings::ParseInt(code);
        if (!number || DictionaryUtils::GetStringOrEmpty(quest.AsDictionary(), "type") != "achievement") continue;
        const Dictionary* entry = (*known)[code].AsDictionary();
        const Ref<QuestDetails> details = Holder::TasksHelper->CreateQuestDetails(
            *number, TasksHelper::IsQuestRewarded(entry), TasksHelper::GetQuestStatus(entry),
            TasksHelper::IsQuestSeen(entry));
        // Tiers belong together when they share a title, so the title is the group's key. A quest
        // that the rules filter out is left out before the active tier is chosen.
        if (details && Holder::LibProcessor->FilterQuest(*number)) groups[details->Title].push_back(details);
    }
    for (auto& [title, group] : groups) {
        const Ref<QuestDetails> tier = TasksHelper::GetActiveAchievement(group);
        if (!tier) continue;
        profile.achievements_info.push_back(tier);
        profile.TotalAchievementsStars += tier->MaxStars;
        // An unfinished tier counts only the stars of the tiers before it. With PreviousStars 1,
        // Stars 2 and MaxStars 3 it adds 1, once finished 2, and the total grows by 3 either way.
        profile.CurrentAchievementsStars += tier->Status == QuestStatus::Finished ? tier->Stars : tier->PreviousStars;
    }
    TasksHelper::SortAchievementsGlobal(profile.achievements_info);
}

// Builds a profile from a world, or gives none without one. It does not store it; at stays 0 until
// OnQueueResponse sets it.
Ref<UserProfileData> UserProfileHelper::GetUserProfileData(const std::string& key, const Ref<Dictionary>& world) {
    if (!world) return nullptr;
    const UserInfo& us = *Holder::UserInfo;
    const auto profile = New<UserProfileData>();
    UserProfileData& p = *profile;
    const bool isUid = key == us.uniqueIdentifier();
    p.is_local_player = !key.empty() && (key == us.userName() || isUid);
    // Our own rank is worked out before the switch, from the world in use at the time of the call,
    // not from the copy that was sent. For others None is passed on, and MedalsOf finds the rank
    // inside their world.
    const DiplomacyRanks rank = p.is_local_player ? GetDiplomacyRank() : DiplomacyRanks::None;
    // The profile shares the world rather than copying its content, so it lives as long as the
    // profile.
    p.Data = world;
    // The callback works on locals by reference and must have finished before this function
    // returns.
    Holder::LibModel->ExecuteOnWorld(world, [&] {
        p.squad_info = RecordIn<SquadBasicInfo>(*world, "squad");
        p.user_params = RecordIn<UserParams>(*world, "user_params");
        // Our own id is never shown as a name; the text for a nameless player takes its place.
        p.name = key.empty() || isUid ? std::string(GuiButtons::NoNameText) : key;
        p.current_fame = Stat("fame");
        p.level = Stat("level");
        p.cc_level = CommandCenterLevel();
        p.elite_fame = Stat("elite_fame");
        p.elite_old_fame = Stat("elite_old_fame");
        p.elite_fame_last_added = Stat("elite_fame_last_added");
        p.elite_fame_place = Stat("elite_fame_place");
        p.best_fame = Stat("max_fame");
        p.current_rank = Stat("top_place");
        p.best_rank = Stat("max_top_place");
        p.last_activity = Stat("last_activity");
        p.TournamentData = MedalsOf(rank);
        // These are building classes. Units and perks appear only if one of their two buildings
        // can make them at its present level.
        const std::vector<std::string> units = GetAvailableItems({50100, 50200});
        const std::vector<std::string> perks = GetAvailableItems({90100, 90300});
        const int32_t ship[] = {ObjectsClassIds::Ship};
        p.army_info = GetProfileArmyItems(UnitCLassIds::IdsList, &units, p.is_local_player);
        p.perks_info = GetProfileArmyItems(PerksClassIds::IdsList, &perks, p.is_local_player);
        p.heroes_info = GetProfileArmyItems(HeroesClassIds::IdsList, nullptr, p.is_local_player);
        p.ship_info = GetProfileArmyItems(ship, nullptr, p.is_local_player);
        FillHeroesFullInfo(*world, p);
        FillAchievements(*world, p);
        // Without this section squadStats stays empty, which differs from a member whose numbers
        // are all 0.
        if (const Dictionary* stats = (*world)["squad_stats"].AsDictionary()) {
            p.squadStats = SquadStats{ConfigLoader::GetValueFromConfig<bool>(stats, "loyalty_enabled"),
                                      ConfigLoader::GetValueFromConfig<int32_t>(stats, "loyalty"),
                                      ConfigLoader::GetValueFromConfig<int32_t>(stats, "fame_investment")};
        }
    });
    return profile;
}

// ---- Tournaments and medals

std::string UserProfileHelper::GetTournamentPlaceIconId(int32_t place) {
    return Format("ui_icon_place_big_{0}", place);
}

// Ids count from 0 but the text keys from 1: id 0 reads tournament_name_1.
std::string UserProfileHelper::GetTournamentName(int32_t tournamentId) {
    return L10N::GetLocalizedOrInputValue(Format("tournament_name_{0}", tournamentId + 1));
}

std::string UserProfileHelper::GetTournamentRewardDescription(UserProfileRewardType type) {
    return L10N::GetLocalizedOrInputValue(
        Format("tournament_reward_description_{0}", boost::describe::enum_to_string(type, "")));
}

Vector4 UserProfileHelper::GetMedalIconOffset(std::string_view iconId) {
    const auto found = std::ranges::find(UserProfileMedalIconsOffsets, iconId, &MedalOffset::Sprite);
    // An icon without an entry of its own gets the common offset.
    return found == UserProfileMedalIconsOffsets.end() ? Vector4{5.5f, 4, 4.5f, 6} : found->Offset;
}

} // namespace orvanta
