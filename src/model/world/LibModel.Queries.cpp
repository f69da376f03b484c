/*
 * Answers questions about the player's progress by reading numbers out of the world trees and,
 * where such a number is an item code, looking that code up in the configuration. Methods built on
 * GetFromOurWorldNoDry read our_world and pass over dry runs, while those built on Get read the
 * current world and let dry values win. ExecuteOnWorld puts another tree in the place of the
 * current world for the length of a read. A missing path reads as 0, so several methods give 0 a
 * meaning of their own. The last two methods write: they bring a world's online section in line
 * with OnlineStateManager.
 */
#include "model/world/LibModel.h"
#include "app/root/AppGlobalState.h"
#include "app/root/AppViews.h"
#include "config/ConfigConstants.h"
#include "config/ConfigLoader.h"
#include "config/ConfigQueryHelpers.h"
#include "config/Names.h"
#include "core/collections/DictionaryUtils.h"
#include "core/services/StaticDependenciesHolder.h"
#include "core/values/MathUtil.h"
#include "engine/base/text/Strings.h"
#include "features/deploy/ZergDeployHelper.h"
#include "features/skins/LandSkinsHelper.h"
#include "features/squad/OnlineStateManager.h"
#include "model/modifiers/ModifierValues.h"
#include "model/world/CostValueType.h"
#include "model/world/ShownWorld.h"
#include "model/world/WorldReader.h"
#include "platform/ads/RewardedVideoManager.h"
#include "platform/prefs/PlayerPrefsManager.h"
#include "sync/queue/SyncQueue.h"
#include "views/battle/BattleMapView.h"

// Questions about the player's world, often together with a record of the configuration.
namespace orvanta {
namespace {

using Utils = DictionaryUtils;

// Key under user/upgrades. The value stored there, not this key, is the item code to look up:
// 40100 may hold 40103, whose record then gives the level and the scan radius.
constexpr std::string_view commandCenter = "40100";

Dictionary* Item(int32_t code) {
    return Holder::ConfigQueryHelpers->GetConfigItemByCode(code);
}

// The table still belongs to the world, so the pointer is good only while that tree holds it. A
// path that ends in something other than a table gives null, like a missing one.
Dictionary* Table(const Ref<Dictionary>& world, std::string_view p1, std::string_view p2) {
    const Value* found = FindPath(world.get(), {p1, p2});
    return found != nullptr ? found->AsDictionary() : nullptr;
}

// The rewards of each step of the quest, as numbers
std::vector<std::vector<int32_t>> VideoRewards() {
    std::vector<std::vector<int32_t>> steps;
    const Dictionary* quest = Holder::ConfigQueryHelpers->GetConfigQuestByCode(LibModel::VIDEO_REWARD_QUEST_ID);
    const List* names = quest != nullptr ? (*quest)["steps_rewards"].AsListOf(ValueKind::Text) : nullptr;
    // Without the quest, or when its step list is not a list of texts, the result is empty rather
    // than an error.
    if (names == nullptr) return steps;
    for (const Value& name : *names) {
        const List* rewards = (*quest)[*name.AsText()].AsList();
        // A step without a usable list is left out, so positions in the result can differ from
        // step numbers: steps 1, 2 and 3 with a plain number under "2" give two rows. An empty
        // list has no element kind to check and stays as an empty row.
        if (rewards == nullptr || (rewards->Count() > 0 && rewards->ElementKind() != ValueKind::Text)) continue;
        steps.emplace_back();
        for (const Value& reward : *rewards) steps.back().push_back(rules::Int(reward));
    }
    return steps;
}

} // namespace

bool LibModel::TutorialCompleted() {
    // A streaming replay counts as past the tutorial, whatever the worlds hold.
    if (StreamingReplay) return true;
    const ShownWorld::Pause ours;
    bool completed = false;
    // The current world stands in while our_world is null. An our_world that exists but is empty
    // is still the one asked, and gives false.
    ExecuteOnWorld(our_world ? our_world : world,
                   [&] { completed = Get(WorldSections::User, "tutor", "completed") != 0; });
    return completed;
}

// Status 1 is the one that counts as active; a quest the world does not know reads as 0 and so is
// not.
bool LibModel::IsQuestActive(std::string_view id) {
    return GetFromOurWorldNoDry(WorldSections::Quests, id, "status") == 1;
}
int32_t LibModel::GetBuildingsCount(std::string_view classId) {
    return GetFromOurWorldNoDry(WorldSections::User, "buildings", classId);
}

// A class without an entry, or with 0 stored, gets the number after its own: 1100 gives 1101. A
// stored code such as 1205 for class 1200 is returned as it is. With ourWorld false the read goes
// through Get, so a dry value counts.
int32_t LibModel::GetCodeFromUpgradesSectionByClass(int32_t unitClass, bool ourWorld) {
    const IntKey key(unitClass);
    const int32_t code = ourWorld ? GetFromOurWorldNoDry(WorldSections::User, "upgrades", key)
                                  : Get(WorldSections::User, "upgrades", key);
    return code != 0 ? code : unitClass + 1;
}

// Falls back to the class number plus one, as GetCodeFromUpgradesSectionByClass does, but both
// branches read a real tree and pass over dry values.
int32_t LibModel::GetUnitCodeByClassFromWorld(int32_t unitClass, bool opponentWorld) {
    const IntKey key(unitClass);
    const int32_t code = opponentWorld ? GetFromOpponentWorldNoDry(WorldSections::User, "upgrades", key)
                                       : GetFromOurWorldNoDry(WorldSections::User, "upgrades", key);
    return code != 0 ? code : unitClass + 1;
}

// Goes from the class key to the stored item code and from there to that item's level: 40100 holds
// 40103, whose level is 3. Until the configuration is loaded the answer is 0.
int32_t LibModel::GetCommandCenterLevel() {
    if (!Holder::ConfigLoader->ConfigLoaded()) return 0;
    return Utils::GetIntOrDefault(Item(GetFromOurWorldNoDry(WorldSections::User, "upgrades", commandCenter)), "level",
                                  0);
}

int32_t LibModel::GetSquadLevelInModel() {
    return GetFromOurWorldNoDry(WorldSections::User, "squad", "lvl");
}
int32_t LibModel::GetSquadLevelCodeInModel() {
    return GetFromOurWorldNoDry(WorldSections::User, "squad", "lvl_code");
}
// The two sources can differ: the current world may have been swapped by ExecuteOnWorld and is
// read with dry values, our_world is read plain.
int32_t LibModel::GetFirstRunAt(bool fromOurWorld) {
    return fromOurWorld ? GetFromOurWorldNoDry(WorldSections::User, "stats", "first_run_at")
                        : Get(WorldSections::User, "stats", "first_run_at");
}
int32_t LibModel::GetRestPoints() {
    return GetFromOurWorldNoDry(WorldSections::User, "rest_points", "count");
}
int32_t LibModel::GetNextRestPointsAt() {
    return GetFromOurWorldNoDry(WorldSections::User, "rest_points", "next_at");
}
bool LibModel::ClassIdSeen(std::string_view classId) {
    return GetFromOurWorldNoDry(WorldSections::User, "seen", classId) > 0;
}
int32_t LibModel::GetArmyBoost() {
    return Get(WorldSections::User, "resources", "army_boost");
}
int32_t LibModel::GetInventoryBoost(int32_t inventoryCode) {
    return Get(WorldSections::InventoryGeneral, "active", IntKey(inventoryCode));
}
int32_t LibModel::TimeBoost() {
    return GetFromOurWorldNoDry("other", "time_boost", "value");
}
int32_t LibModel::LootBoost() {
    return GetFromOurWorldNoDry("other", "loot_boost", "value");
}
int32_t LibModel::ExtraBuildersAvailable() {
    return GetFromOurWorldNoDry(WorldSections::User, "store_subscription", "extra_builder_available");
}
int32_t LibModel::ExtraBuildersFree() {
    return GetFromOurWorldNoDry(WorldSections::User, "store_subscription", "extra_builder_free");
}
int32_t LibModel::ExtraBuildersUsed() {
    return GetFromOurWorldNoDry(WorldSections::User, "store_subscription", "extra_builder_used");
}

// Every state but Visit means our_world, which may be null; callers have to allow for that.
Ref<Dictionary> LibModel::VisitOrOurWorld() const {
    return Holder::AppGlobalState->AppState == AppState::Visit ? visit_world : our_world;
}

int32_t LibModel::GetAsteroidScanRadius() {
    const Ref<Dictionary> shown = VisitOrOurWorld();
    if (!Holder::ConfigLoader->ConfigLoaded() || !shown) return 0;
    int32_t code = 0;
    // The command center is read from the world on show, so while visiting the radius is the
    // host's and not the player's own.
    ExecuteOnWorld(shown, [&] { code = Get(WorldSections::User, "upgrades", commandCenter); });
    return Utils::GetIntOrDefault(Item(code), "asteroid_radius", 0);
}

// Hands out the table inside the current world and not a copy, so a change made through the
// pointer changes the world.
Dictionary* LibModel::GetUnlockedBuildings() const {
    return Table(world, "buildings", "unlocked");
}
Dictionary* LibModel::GetSeenUnlockedBuildings() const {
    return Table(world, "buildings", "seen");
}
Dictionary* LibModel::GetGalacticPortItems() const {
    return Table(world, "galactic_port", "items");
}

// No value means that the section is missing, while an empty map means that it is there without
// items. The numbers are copied, so the result outlives the world.
std::optional<OrderedMap<std::string, int32_t>> LibModel::GetEmbassyItems() const {
    const Dictionary* items = Table(our_world, "embassy", "items");
    if (items == nullptr) return std::nullopt;
    OrderedMap<std::string, int32_t> numbers;
    for (const auto& [code, value] : *items) numbers.Set(code, value.ToInt());
    return numbers;
}

// The first entry of the cell that names a resource
Ref<CostValueType> LibModel::CellCost(std::string_view cellIndex) {
    const Dictionary* cell = Table(our_world, "ruzoz_cells", cellIndex);
    if (cell == nullptr) return nullptr;
    // Entries that name no resource are passed over: with "deployed" 5 and "larva" 30 the cost is
    // 30 larva. When several entries would fit, the first in the table's order wins.
    for (const auto& [name, value] : *cell) {
        std::optional<ResourceType> type = EnumNamed<ResourceType>(name);
        // A key may also be the resource's number written as text; the enum name is preferred when
        // both readings are possible.
        if (const auto number = Strings::ParseInt(name); !type && number) type = static_cast<ResourceType>(*number);
        const std::optional<int32_t> amount = rules::TryInt(value);
        if (type && amount) return New<CostValueType>(*amount, *type);
    }
    return nullptr;
}

Ref<CostValueType> LibModel::GetCellZergUnitBuildCost(std::string_view cellIndex) {
    return CellCost(cellIndex);
}

// The cell supplies just the type of resource here; the amount comes from ZergDeployHelper. A cell
// without a cost has no type to give, hence the null.
Ref<CostValueType> LibModel::GetCellZergUnitDeployCost(int32_t cellIndex) {
    const Ref<CostValueType> cost = CellCost(IntKey(cellIndex));
    if (!cost) return nullptr;
    return New<CostValueType>(ZergDeployHelper::ResourceRequired(*this, *Holder::ConfigQueryHelpers, cellIndex),
                              cost->Type);
}

std::string LibModel::GetLandIdFromWorld(const Dictionary* fromWorld) {
    return fromWorld != nullptr ? WorldReader::GetLandSkinId(*fromWorld) : std::string();
}

Ref<AsteroidSkinPrefabData> LibModel::GetLandDataFromWorld(Ref<Dictionary> fromWorld) {
    // A minimum level of 0 switches to the older way, where the Name of the active skin's item
    // serves as the path. Otherwise the skin id decides, and a world without one gives null.
    if (ConfigConstants::min_cc_level_land_skins != 0) {
        const std::string skin = GetLandIdFromWorld(fromWorld.get());
        return skin.empty() ? nullptr : Holder::LandSkinsHelper->GetAsteroidSkinPrefabPath(skin);
    }
    const auto land = New<AsteroidSkinPrefabData>();
    land->Path = GetLandNameFromWorldDefault(std::move(fromWorld));
    return land;
}

// Reads the active skin's code from the given world and answers with the Name of that item, not
// with the code.
std::string LibModel::GetLandNameFromWorldDefault(Ref<Dictionary> fromWorld) {
    int32_t code = 0;
    ExecuteOnWorld(std::move(fromWorld), [&] { code = Get(WorldSections::Skins, "active", "code"); });
    return Utils::GetStringOrEmpty(Item(code), "Name");
}

// Flags are stored under the item's Name and not under its code: 95401 is named "white", so its
// flag sits at skins/white/available. A code without an item in the configuration gives 0, which
// the callers take as not available or not enabled.
int32_t LibModel::SkinFlag(int32_t code, std::string_view flag) {
    const Dictionary* item = Item(code);
    if (item == nullptr) return 0;
    bool found = false;
    return GetFromWorld("skins", Utils::GetValueOrDefault(item, "Name").ToText(), flag, VisitOrOurWorld().get(), found);
}

bool LibModel::IsSkinAvailable(int32_t code) {
    return SkinFlag(code, "available") == 1;
}
bool LibModel::IsSkinEnabled(int32_t code) {
    return SkinFlag(code, "enabled") == 1;
}
bool LibModel::IsWhiteDragonSkinAvailable() {
    return IsSkinAvailable(WHITE_DRAGON_SKIN_CODE);
}
// Both flags must be 1; an enabled skin that is no longer available does not count.
bool LibModel::IsWhiteDragonSkinEnabled() {
    return IsWhiteDragonSkinAvailable() && IsSkinEnabled(WHITE_DRAGON_SKIN_CODE);
}

int32_t LibModel::GetDragonTextureIndex() {
    bool isWhite = false;
    BattleMapView* battle = Holder::AppGlobalState->BattleOrReplay() ? Holder::AppViews->BattleMapView() : nullptr;
    // In a battle or replay the attacker's ship decides, since the dragon on screen need not be
    // the player's own. Without a battle view the flags of the shown world decide, provided the
    // skin is configured.
    if (battle != nullptr)
        isWhite = battle->GetAttackerShipSkinCode() == WHITE_DRAGON_SKIN_CODE;
    else
        isWhite = Item(WHITE_DRAGON_SKIN_CODE) != nullptr && IsWhiteDragonSkinEnabled();
    return isWhite ? WHITE_DRAGON_TEXTURE_INDEX : DEFAULT_DRAGON_TEXTURE_INDEX;
}

int32_t LibModel::GetCurrentVideoAdStep() {
    return GetFromOurWorldNoDry(WorldSections::User, "ads", "watched_today");
}
bool LibModel::VideoQuestIsStarted() {
    return IsQuestActive(IntKey(VIDEO_REWARD_QUEST_ID));
}

// The order of the checks matters for cost: stored world values and the postponement in the
// preferences come first, and the ad manager is asked last, when the quest has started and its
// time "at" has come.
bool LibModel::VideoAdsQuestIsAvailable() {
    if (!VideoQuestIsStarted()) return false;
    const int32_t now = Holder::SyncQueue->ServerTimeSec();
    if (now < Holder::StoredPrefsManager->GetInt("dont_show_video")) return false;
    return now >= Get(WorldSections::Quests, IntKey(VIDEO_REWARD_QUEST_ID), "at") &&
           Holder::RewardedVideoManager->IsVideoAvailable();
}

std::vector<int32_t> LibModel::GetVideoRewardsMaxDeduvasCount() {
    std::vector<int32_t> largest;
    for (const auto& step : VideoRewards()) {
        largest.push_back(
            std::accumulate(step.begin(), step.end(), 0, [](int32_t a, int32_t b) { return std::max(a, b); }));
    }
    return largest;
}

std::vector<MinMax> LibModel::GetVideoRewardsMinMaxDeduvasCount() {
    std::vector<MinMax> ranges;
    // Rewards 5, 9 and 7 become the range 5 to 9. Rows match those of
    // GetVideoRewardsMaxDeduvasCount, since both walk the same list of steps.
    for (const auto& step : VideoRewards()) {
        int32_t least = std::numeric_limits<int32_t>::max(), most = 0;
        for (int32_t reward : step) {
            least = std::min(least, reward);
            most = std::max(most, reward);
        }
        ranges.push_back({static_cast<float>(least), static_cast<float>(most)});
    }
    return ranges;
}

int32_t LibModel::GetOnlineVersion(std::string_view, const Dictionary* worldToCheck) {
    const Dictionary* online = worldToCheck != nullptr ? (*worldToCheck)["online"].AsDictionary() : nullptr;
    return Utils::GetIntOrDefault(online, ONLINE_VERSION_KEY, 0);
}

int32_t LibModel::GetOurOnlineVersion() {
    return GetOnlineVersion({}, our_world.get());
}

void LibModel::CheckOnlineSection(std::string_view name, Dictionary* worldToCheck, bool force) {
    const Ref<Dictionary> online = worldToCheck != nullptr ? (*worldToCheck)["online"].AsDictionary() : nullptr;
    if (name.empty() || !online) return;
    OnlineStateManager& states = OnlineStateManager::Instance();
    // The manager is offered the world's section first and asked afterwards, so what the world
    // receives is whichever section the manager holds by then, not necessarily the one just
    // offered.
    states.UpdateOnlineState(name, online, Utils::GetIntOrDefault(online.get(), ONLINE_VERSION_KEY, 0), force);
    if (const auto known = states.GetOnline(name)) worldToCheck->Set("online", known->online);
}

void LibModel::RefreshOnlineInWorldFromManager(std::string_view name, std::string_view uid, Dictionary* worldToCheck) {
    if (worldToCheck == nullptr) return;
    const auto known = OnlineStateManager::Instance().GetOnlineByNameOrUid(name, uid);
    // A player the manager does not know gets an empty value, which wipes an older section instead
    // of leaving it to look current.
    worldToCheck->Set("online", known ? Value(known->online) : Value());
}

} // namespace orvanta
