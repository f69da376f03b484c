/*
 * Walks once over the objects of the player's base and turns what they are busy with into
 * reminders. ScanObject sorts an object by state and class; some cases add a push at once, while
 * factories, heroes and collectors leave their times in the ObjectScan for the planner. Storages
 * and asteroids go into _allHarvestersData and _allAsteroidsData instead. AddHarvestersPushes
 * joins these two by resource, so it has to run after the walk, and both maps have to be emptied
 * before the next one.
 */
#include "battle/asteroids/Asteroid.h"
#include "config/ClassIds.h"
#include "config/ConfigLoader.h"
#include "config/ConfigQueryHelpers.h"
#include "config/GlobalConstants.h"
#include "config/Names.h"
#include "config/texts/PushManagerMessages.h"
#include "core/collections/DictionaryUtils.h"
#include "core/log/zoLog.h"
#include "core/services/StaticDependenciesHolder.h"
#include "engine/base/text/FormatOrAsIs.h"
#include "features/skins/SkinsHelper.h"
#include "localisation/L10N.h"
#include "model/world/LibModel.h"
#include "platform/pushes/IGameNotification.h"
#include "platform/pushes/PushManager.ObjectScan.h"
#include "sync/commands/BuildingActions.h"
#include "sync/commands/ProductionActions.h"
#include "sync/queue/SyncQueue.h"

// Reminders of what the objects of the player's base are busy with. The current world is his own here.
namespace orvanta {
namespace {

using Messages = GlobalConstants::PushManagerMessages;

// These are compared with the class_id in an object's configuration, not with the code that the
// object carries in the world.
constexpr int32_t asteroid = 500000, laboratory = 70100, factory = 50100, ship = 90100, incubator = 95100;
constexpr std::array heroPlaces{46100, 46200, 46300, 46400, 46500};
// States of objects that are busy
constexpr int32_t building = 1, storing = 2, working = 3, recovering = 4, invaded = 8;

// Reads the current world, so the answers belong to the player's base only while the scan runs
// inside ExecuteOnWorld.
int32_t Of(const std::string& id, std::string_view key) {
    return Holder::LibModel->Get(WorldSections::Map, id, key);
}

int32_t IntOf(const Dictionary* item, std::string_view key, int32_t missing = 0) {
    return DictionaryUtils::GetIntOrDefault(item, key, missing);
}

bool HasClass(const Dictionary& item, std::string_view name) {
    const std::vector<std::string> classes = DictionaryUtils::GetListOrEmpty(&item, "classes");
    return std::ranges::find(classes, name) != classes.end();
}

constexpr const char* tag = "PushManager";

// A null item counts as lacking too, so after a false answer the caller may dereference it.
bool LacksLevel(const Dictionary* item, const std::string& id) {
    if (item && item->Contains("level")) return false;
    zoLog::Error(tag, "Object " + id + " doesn't contain level property");
    return true;
}

// The flag has to be off before the run. TotalTimeLimit and TotalTime are read from the action
// only after this.
void TryDry(ActionBase& action) { // for the times that the rules write into it
    action.RegisterNotEnoughSpiceError = false;
    action.DryRun();
}

// A time already past isn't filtered out here. Such a push still enters the list, and
// ProcessAndInstallPushes drops it.
int32_t Remaining(const std::string& id) {
    return Holder::SyncQueue->secondsFrom(Of(id, "at"));
}

std::string GetDescriptionKey(const Dictionary& config) {
    return config[config.Contains("description_id") ? "description_id" : "class_id"].ToText();
}

std::string GetRechargeCompletedBodyText(int32_t classId, std::string_view name) {
    const LocalizedText& format = classId == ship ? Messages::ShipIsRecharged : Messages::IncubatorIsRecharged;
    return FormatOrAsIs(format.Text(), name);
}

} // namespace

void PushManager::ScanObjects(ObjectScan& scan) {
    // Dry runs below read the world too, so it is not walked directly.
    for (const std::string& id : Holder::LibModel->GetKeys(WorldSections::Map)) {
        // A throw ends the look at this object alone. What it had put into the scan before stays
        // there.
        Guarded("object " + id, [&] { ScanObject(scan, id); });
    }
}

// Works in two steps: first the reminder for a running time, then what the object yields as
// collector, storage or asteroid. A return from the first step skips the second as well, so an
// object that lacks its level gives nothing more.
void PushManager::ScanObject(ObjectScan& scan, const std::string& id) {
    const int32_t state = Of(id, "state");
    const Dictionary* item = Holder::ConfigQueryHelpers->GetConfigItemByCode(Of(id, "code"));
    if (!item) return;
    const int32_t classId = IntOf(item, "class_id");
    if (Of(id, "at") > 0) {
        // A lambda, so that the text is looked up only in the branches that name the object.
        const auto name = [&] {
            return L10N::GetLocalizedL10NInfo(GlobalConstants::ItemsNamesLocalizationPrefix +
                                              (*item)["class_id"].ToText());
        };
        if (state == building) {
            if (!HasClass(*item, ObjectClasses::Upgrade) && !HasClass(*item, ObjectClasses::UpgShip)) {
                AddPush(scan.pushes, Remaining(id), FormatOrAsIs(Messages::ConstructionCompleted.Text(), name()));
            } else if (LacksLevel(item, id)) {
                return;
            } else {
                AddPush(scan.pushes, Remaining(id), FormatOrAsIs(Messages::UpgradeCompleted.Text(), name()));
            }
        } else if (state == invaded && classId == asteroid) {
            AddPiratesPush(scan, id);
        } else if (state == recovering && std::ranges::count(heroPlaces, classId)) {
            AddHeroPush(scan, id, name());
        } else if (state == working && classId == laboratory) {
            if (!AddResearchPush(scan, id)) return;
        } else if (state == working && (classId == ship || classId == incubator)) {
            if (!AddRechargePush(scan, id, *item, name())) return;
        } else if (state == working && classId == factory) {
            // The time comes from a dry run of the finishing action, not from "at". Of several
            // factories the latest counts: 600 and 900 seconds leave 900 for AddArmyPushes.
            const auto finish = New<FinishProductionNow>(Of(id, "code"), state, Value(id).ToInt());
            TryDry(*finish);
            zoLog::Debug(
                tag, Format("Factory {0}, at: {1}, totaltimelimit: {2}", id, Of(id, "at"), finish->TotalTimeLimit()));
            scan.lastFactoryEndTime = std::max(scan.lastFactoryEndTime, finish->TotalTimeLimit());
        }
    }
    if (!scan.collectTime) LookAtCollector(scan, id, *item);
    const std::string resource = DictionaryUtils::GetStringOrEmpty(item, "Resource");
    if (resource.empty()) return;
    if (state == storing && HasClass(*item, ObjectClasses::SpaceportStorage)) SetHarvesterData(id, resource);
    // An asteroid that got a pirates push above is counted here as well, with its hourly yield.
    if (state == invaded && classId == asteroid) SetAsteroidData(id, resource, IntOf(item, "ResourcePerHour"));
}

void PushManager::AddPiratesPush(ObjectScan& scan, const std::string& id) const {
    const std::string name = Asteroid::GetAsteroidNameByID(id, /*visit=*/false);
    const std::string_view format = Messages::AsteroidWasEarnedByPirates;
    if (name.empty() || format.empty()) return;
    const std::string text = FormatOrAsIs(format, name);
    AddPush(scan.pushes, Remaining(id), text, text);
}

// The push goes into a list of its own, because AddArmyPushes either takes these over or puts a
// single army push in their place. For that single push the latest recovery is kept too.
void PushManager::AddHeroPush(ObjectScan& scan, const std::string& id, std::string name) const {
    const int32_t left = Remaining(id);
    scan.lastHeroEndTime = std::max(scan.lastHeroEndTime, left);
    const int32_t skin = SkinsHelper::GetSkin(std::to_string(Of(id, "hero_id")), /*isHero=*/true);
    if (skin > 0) name = L10N::GetCardName(skin);
    AddPush(scan.heroesReadyPushes, left, FormatOrAsIs(Messages::HeroRecovered.Text(), name),
            Messages::HeroRecoveredTitle);
}

// Goes from the researched class to the player's current unit of it, and from there by UpgradeTo
// to the unit that will be ready. With upgrade_class 1000 and no unit found for the current code,
// it starts at 1001; if that one has UpgradeTo 1002, the reminder shows the level of 1002.
bool PushManager::AddResearchPush(ObjectScan& scan, const std::string& id) const {
    const ConfigQueryHelpers& config = *Holder::ConfigQueryHelpers;
    const int32_t researched = Of(id, "upgrade_class");
    const int32_t current = Holder::LibModel->Get(WorldSections::User, "upgrades", std::to_string(researched));
    const Dictionary* unit = config.GetConfigUnitByCode(current);
    if (!unit) unit = config.GetConfigUnitByCode(researched + 1); // the first level
    const int32_t targetCode = IntOf(unit, "UpgradeTo");
    const Dictionary* target = config.GetConfigUnitByCode(targetCode);
    // Also stops a target that wasn't found, which the lines below would dereference.
    if (LacksLevel(target, id)) return false;

    std::string name = L10N::GetLocalizedL10NInfo("unit_" + GetDescriptionKey(*target));
    // Without a localized name the configured one serves, and without that the bare code, so the
    // text is never left without a name.
    if (name.empty()) name = target->Contains("Name") ? (*target)["Name"].ToText() : std::to_string(targetCode);
    const bool isPerk = std::ranges::count(GlobalConstants::PerksClassIds::IdsList, IntOf(target, "class_id", -1)) > 0;
    const LocalizedText& format = isPerk ? Messages::PerkUpgradedToLevel : Messages::UnitUpgradedToLevel;
    const std::string text = FormatOrAsIs(format.Text(), name, (*target)["level"].ToText());
    AddPush(scan.pushes, Remaining(id), text, text);
    return true;
}

bool PushManager::AddRechargePush(ObjectScan& scan, const std::string& id, const Dictionary& item,
                                  std::string_view name) const {
    const auto finish = New<FinishNowAction>(Of(id, "code"), working, Value(id).ToInt());
    TryDry(*finish);
    zoLog::Debug(tag, Format("Ship {0}, at: {1}, totaltime: {2}", id, Of(id, "at"), finish->TotalTime()));
    // Nothing is left to wait for. This is no failure, so the object is still looked at as a
    // collector and a storage.
    if (finish->TotalTime() < 1) return true;
    if (LacksLevel(&item, id)) return false;
    AddPush(scan.pushes, finish->TotalTime(), GetRechargeCompletedBodyText(IntOf(&item, "class_id"), name));
    return true;
}

void PushManager::LookAtCollector(ObjectScan& scan, const std::string& id, const Dictionary& item) const {
    const ConfigLoader::Codes* collectors = Holder::ConfigLoader->ClassToCode.Find(ObjectClasses::Collector);
    if (!collectors || !std::ranges::count(*collectors, std::to_string(Of(id, "code")))) return;
    const bool isBoosted = Holder::SyncQueue->secondsFrom(Of(id, "boost_till")) > 0; // It fills twice as fast.
    // The reminder is due at 80 percent of the fill time. A ResourceTime of 36000 gives 28800
    // seconds, or 14400 with a boost. The product is taken in 64 bits before the division.
    const int64_t fillTime = IntOf(&item, "ResourceTime") * int64_t{RESOURCES_NEED_TO_BE_COLLECTED_LEVEL_PERCENTAGE} /
                             (isBoosted ? 200 : 100);
    const int32_t left = Holder::SyncQueue->secondsFrom(Of(id, "collected_at") + static_cast<int32_t>(fillTime));
    // A collector due within half an hour leaves collectTime empty, so the next one gets its
    // chance.
    if (left > RESOURCES_NEED_TO_BE_COLLECTED_MIN_TIME) scan.collectTime = left;
}

// Harvesters bring goods to a storage at the spaceport until it is full

void PushManager::SetHarvesterData(const std::string& id, const std::string& resource) {
    const int32_t left = Of(id, "limit") - Of(id, "current_res");
    // A storage that is already full gets no entry, and so no push. Entries therefore always have
    // a positive TotalLimitLeft.
    if (left <= 0) return;
    const LocalizedText& message = resource == "uranium"    ? Messages::HarvesterStorageIsFullUranium
                                   : resource == "minerals" ? Messages::HarvesterStorageIsFullMinerals
                                   : resource == "gold_ore" ? Messages::HarvesterStorageIsFullGoldOre
                                                            : Messages::HarvesterStorageIsFull;
    _allHarvestersData.Set(resource, {message, Messages::HarvesterStorageIsFullTitle, left});
}

void PushManager::SetAsteroidData(const std::string& id, const std::string& resource, int32_t resourcePerHour) {
    // The inner map sorts by stop time, which AddHarvestersPushes relies on. Yields that stop in
    // the same second add up: 50 and 70 become 120.
    if (!_allAsteroidsData.Find(resource)) _allAsteroidsData.Set(resource, {});
    (*_allAsteroidsData.Find(resource))[Of(id, "at")] += resourcePerHour;
}

// A storage that fills sooner than in ten minutes is still announced only after ten.
void PushManager::AddHarvesterPush(Pushes& pushes, int32_t time, const HarvesterData& storage) const {
    AddPush(pushes, std::max(time, MIN_TIME_HARVESTER_PUSH), storage.Message, storage.Title);
}

// Asteroids of one resource stop one after the other. Between two stops the storage fills evenly.
void PushManager::AddHarvestersPushes(Pushes& pushes) {
    const int32_t now = Holder::SyncQueue->ServerTimeSec();
    for (const auto& [resource, storage] : _allHarvestersData) {
        const std::map<int32_t, int32_t>* stops = _allAsteroidsData.Find(resource);
        if (!stops) continue;
        // Starts as the sum of the yields that haven't stopped yet and shrinks by one entry at
        // each stop.
        int64_t rate = 0; // of all that still work
        for (const auto& [at, perHour] : *stops) {
            if (at > now) rate += perHour;
        }
        int64_t total = 0;
        int32_t from = now;
        for (const auto& [at, perHour] : *stops) {
            if (at <= now) continue;
            // Adds what comes in between two stops. Say 1000 units are missing, 300 an hour stop
            // after 3600 seconds and 600 an hour after 7200. The first stretch brings 900 at a
            // rate of 900, the second 600 more, which makes 1500.
            total += static_cast<int64_t>(static_cast<float>(at - from) / 3600 * static_cast<float>(rate));
            if (rate > 0 && total >= storage.TotalLimitLeft) {
                // Steps back from the stop by the time the surplus took. In the example 500 units
                // too many at 600 an hour are 3000 seconds, so the storage is full after 4200. If
                // no stretch reaches the limit, there is no push.
                const auto full = static_cast<int32_t>(at - (total - storage.TotalLimitLeft) * 3600 / rate);
                AddHarvesterPush(pushes, full - now, storage);
                break;
            }
            rate -= perHour;
            from = at;
        }
    }
}

} // namespace orvanta
