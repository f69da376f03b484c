/*
 * Turns the contents of a world into the labels and asset addresses that PrewarmManager downloads
 * and prewarms. The shared base walks the world's map, looks up each object's configuration and
 * collects labels for its class, code, skin and module. The battle loader does this for the
 * opponent's world; the builder loader does it for the player model's current world and adds army,
 * heroes, port and campaign assets. Both hand their lists to ResourcesManager with their own map
 * state. The lists are built on first use and then kept, so the world has to be in place before a
 * loader is first asked.
 */
#include "assets/prewarm/PrewarmMapViewLoader.h"

#include "app/root/AppGlobalState.h"
#include "assets/resources/ResourcesManager.h"
#include "battle/results/ModulesHelper.h"
#include "battle/results/WorldModules.h"
#include "config/ConfigLoader.h"
#include "config/ConfigQueryHelpers.h"
#include "config/Names.h"
#include "debug/console/DebugTool.h"
#include "engine/base/text/Strings.h"
#include "features/zerg/RuzozHelper.h"
#include "model/world/LibModel.h"
#include "views/base/LandSkin.h"

namespace orvanta {

// One map object on its way through the Add methods. It holds references only, so it must not
// outlive the loop step in GetMapObjects that makes it.
struct PrewarmMapViewLoader::Entry {
    const Ref<Dictionary>& World;
    const Dictionary& Map;
    const Dictionary& Record;
    int32_t Id, Code;
    const Dictionary& Item; // its configuration

    // Number reads the object's own record in the world, ItemNumber the configuration shared by
    // all objects of that code.
    int32_t Number(std::string_view key) const { return ConfigLoader::GetValueFromConfig<int32_t>(&Record, key); }
    int32_t ItemNumber(std::string_view key) const { return ConfigLoader::GetValueFromConfig<int32_t>(&Item, key); }
};

PrewarmMapViewLoader::PrewarmMapViewLoader(Ref<ILandSkinHelper> landSkinHelper, ConfigQueryHelpers& configQueryHelpers,
                                           LibModel& libModel, WorldModules& worldModules)
    : _landSkinHelper(std::move(landSkinHelper))
    , _config(configQueryHelpers)
    , _libModel(libModel)
    , _worldModules(worldModules) {}

PrewarmMapViewLoader::~PrewarmMapViewLoader() = default;

void PrewarmMapViewLoader::Add(Strings& labels, std::string label) {
    // A linear search keeps the labels in the order in which they were found, which a set would
    // not.
    if (std::ranges::count(labels, label) == 0) labels.push_back(std::move(label));
}

void PrewarmMapViewLoader::AddCommon(Strings& labels, int32_t classId) {
    // Class 7 gives "7_common".
    Add(labels, std::to_string(classId) + "_common");
}

PrewarmMapViewLoader::Strings PrewarmMapViewLoader::GetMapObjects(const Ref<Dictionary>& world) {
    Strings labels;
    // Without a world or a map section the loop is skipped, but the fixed labels at the end are
    // still added.
    const Dictionary* map = world ? (*world)["map"].AsDictionary() : nullptr;
    if (map) {
        for (const auto& [key, value] : *map) {
            const Dictionary* record = value.AsDictionary();
            if (!record) continue;
            const int32_t code = ConfigLoader::GetValueFromConfig<int32_t>(record, "code");
            const Dictionary* item = _config.GetConfigItemByCode(code);
            // A code that the configuration does not know adds no labels.
            if (!item) continue;
            // The key in the map is the object's id as text; one that is no number counts as id 0.
            AddObject(labels, {world, *map, *record, orvanta::Strings::ParseInt(key).value_or(0), code, *item});
        }
    }
    const Strings modules = _worldModules.GetPrewarmLabels(world);
    // Module labels are appended without a check for repeats, unlike those that go through Add.
    labels.insert(labels.end(), modules.begin(), modules.end());
    // The code 15 is that of the drones.
    Add(labels, "15");
    Add(labels, "1");
    return labels;
}

void PrewarmMapViewLoader::AddObject(Strings& labels, const Entry& entry) {
    static constexpr std::array<std::string_view, 13> shown{
        "buildable",   "upgradeable", "upgrade", "command_center", "new_factory", "obstacle", "ship",
        "broken_ship", "incubator",   "statue",  "decor",          "asteroid",    "mine"};
    const Strings classes = ConfigLoader::GetValueFromConfig<Strings>(&entry.Item, "classes");
    const auto is = [&classes](std::string_view name) { return std::ranges::count(classes, name) > 0; };
    // One matching class is enough. An object of code 205 and class 7 then gives "7_common" and
    // "205"; an object without a match can still gain labels from the steps below.
    if (std::ranges::any_of(shown, is)) {
        AddCommon(labels, entry.ItemNumber("class_id"));
        Add(labels, std::to_string(entry.Code));
    }
    // At most one of these branches runs, and ship comes first. For a ship the skin number alone
    // gives the label, while AddSkin below also wants a card for it.
    if (is("ship")) {
        if (const int32_t skin = entry.Number("skin"); skin >= 1) Add(labels, "skin_class_" + std::to_string(skin));
    } else if (is("cc_cannon")) {
        AddCannon(labels, entry);
    } else if (is("research_center")) {
        AddResearch(labels, entry);
    }
    AddSkin(labels, entry);
    AddModule(labels, entry);
}

void PrewarmMapViewLoader::AddCannon(Strings& labels, const Entry& entry) {
    // The record's cc_cannon is itself an item code, and a value below 1 adds nothing. Cannon 800
    // of class 40 gives "800" and "40_common"; if the configuration does not know 800, only "800"
    // is added.
    const int32_t cannon = entry.Number("cc_cannon");
    if (cannon < 1) return;
    Add(labels, std::to_string(cannon));
    const Dictionary* item = _config.GetConfigItemByCode(cannon);
    const int32_t classId = item ? ConfigLoader::GetValueFromConfig<int32_t>(item, "class_id") : 0;
    if (classId >= 1) AddCommon(labels, classId);
}

void PrewarmMapViewLoader::AddResearch(Strings& labels, const Entry& entry) {
    const int32_t factoryId = entry.Number("factory_id");
    // Labels come only from state 1 with a factory id, which refers to another object on the same
    // map.
    if (entry.Number("state") != 1 || factoryId == 0) return;
    const Dictionary* factory = entry.Map[IntKey(factoryId)].AsDictionary();
    if (!factory) return;
    const Dictionary* item = _config.GetConfigItemByCode(ConfigLoader::GetValueFromConfig<int32_t>(factory, "code"));
    // The label is that of the level to come, not the present one: a factory of code 205 whose
    // UpgradeTo is 206 gives "206". An item with nothing to upgrade to gives none.
    const int32_t next = item ? ConfigLoader::GetValueFromConfig<int32_t>(item, "UpgradeTo") : 0;
    if (next >= 1) Add(labels, std::to_string(next));
}

void PrewarmMapViewLoader::AddSkin(Strings& labels, const Entry& entry) {
    const int32_t skin = entry.Number("skin");
    if (skin <= 0) return;
    // Get takes no world, so the card is looked up inside ExecuteOnWorld, which sets the one
    // meant. The skin number is the key of the card, and a card code below 1 means there is no
    // label.
    _libModel.ExecuteOnWorld(entry.World, [&] {
        if (_libModel.Get(WorldSections::Cards, IntKey(skin), "code") >= 1)
            labels.push_back("skin_class_" + std::to_string(skin));
    });
}

void PrewarmMapViewLoader::AddModule(Strings& labels, const Entry& entry) {
    // An object without a module yields 0 here and adds nothing.
    const int32_t module = _worldModules.GetModuleCode(entry.World, entry.Id, 1).value_or(0);
    if (module <= 0) return;
    std::string code;
    // The helper fills in the code from the module and the item's configured level; the label
    // counts only when it returns true.
    if (ModulesHelper::GetModuleOverridePrefabCode(module, entry.ItemNumber("level"), code)) labels.push_back(code);
}

std::string PrewarmMapViewLoader::GetLandLabel(const Ref<Dictionary>& world) {
    const Ref<AsteroidSkinPrefabData> land = _landSkinHelper->GetLandData(world);
    return land ? land->Path : "";
}

// A battle

PrewarmBattleMapViewLoader::PrewarmBattleMapViewLoader(Ref<ILandSkinHelper> landSkinHelper,
                                                       ConfigQueryHelpers& configQueryHelpers, LibModel& libModel,
                                                       WorldModules& worldModules, ResourcesManager& resourcesManager)
    : PrewarmMapViewLoader(std::move(landSkinHelper), configQueryHelpers, libModel, worldModules)
    , _resourcesManager(resourcesManager) {}

PrewarmMapViewLoader::Strings PrewarmBattleMapViewLoader::GetDownloadAssets() {
    // The last label below is pushed in every case, so the list is never empty again after the
    // first call. The opponent must be set by then, as a later change is not picked up.
    if (_prewarmLabels.empty()) {
        _prewarmLabels = GetMapObjects(_libModel.opponent);
        const std::string land = GetLandLabel(_libModel.opponent);
        // Trimming serves only the test for a blank label; the label is added as it was given.
        if (!orvanta::Strings::Trim(land).empty()) _prewarmLabels.push_back(land);
        _prewarmLabels.push_back("prewarmEnvironment");
    }
    return _prewarmLabels;
}

Task<PrewarmMapViewLoader::Strings> PrewarmBattleMapViewLoader::GetPrewarmAssets() {
    // The same labels as for the download, resolved to addresses so that the progress can count
    // them.
    return _resourcesManager.AddressesOf(GetDownloadAssets(), MapState::Battle);
}

Task<> PrewarmBattleMapViewLoader::PrewarmAssets(Ref<PrewarmProgress> progress, CancellationToken cancellationToken) {
    return _resourcesManager.PrewarmLabels(GetDownloadAssets(), MapState::Battle, progress, cancellationToken);
}

// A base

PrewarmBuilderMapViewLoader::PrewarmBuilderMapViewLoader(Ref<ILandSkinHelper> landSkinHelper,
                                                         ConfigQueryHelpers& configQueryHelpers, LibModel& libModel,
                                                         WorldModules& worldModules, ResourcesManager& resourcesManager,
                                                         AppGlobalState& appGlobalState, RuzozHelper& ruzozHelper)
    : PrewarmMapViewLoader(std::move(landSkinHelper), configQueryHelpers, libModel, worldModules)
    , _resourcesManager(resourcesManager)
    , _appGlobalState(appGlobalState)
    , _ruzozHelper(ruzozHelper) {}

const PrewarmMapViewLoader::Strings& PrewarmBuilderMapViewLoader::Labels() {
    const Ref<Dictionary> world = _libModel.world;
    // Without a world the empty list is returned and nothing is settled, so a later call tries
    // again. Once built, the list has at least the fixed labels of GetMapObjects and is not built
    // anew.
    if (!_prewarmLabels.empty() || !world) return _prewarmLabels;
    _prewarmLabels = GetMapObjects(world);
    AddUnits(_prewarmLabels, *world);
    AddHeroes(_prewarmLabels, world);
    if (std::string land = GetLandLabel(world); !land.empty()) _prewarmLabels.push_back(std::move(land));
    return _prewarmLabels;
}

void PrewarmBuilderMapViewLoader::AddUnits(Strings& labels, const Dictionary& world) {
    const Dictionary* army = world["army"].AsDictionary();
    if (!army) return;
    // Repeats are checked within this list only, so a label that the map objects already gave may
    // occur again in the whole.
    Strings units;
    for (const auto& [code, unit] : *army) units.push_back(code);
    // A second pass puts the class labels behind all codes: units 101 and 102 of class 7 give
    // "101", "102", "7_common".
    for (const auto& [code, unit] : *army) {
        const Dictionary* record = unit.AsDictionary();
        const int32_t classId = record ? ConfigLoader::GetValueFromConfig<int32_t>(record, "class_id") : 0;
        if (classId != 0) AddCommon(units, classId);
    }
    labels.insert(labels.end(), units.begin(), units.end());
}

void PrewarmBuilderMapViewLoader::AddHeroes(Strings& labels, const Ref<Dictionary>& world) {
    const Dictionary* heroes = (*world)["heroes"].AsDictionary();
    if (!heroes) return;
    Strings found;
    for (const auto& [key, hero] : *heroes) {
        const Dictionary* record = hero.AsDictionary();
        const int32_t code = record ? ConfigLoader::GetValueFromConfig<int32_t>(record, "code") : 0;
        const Dictionary* config = code != 0 ? _config.GetConfigHeroByCode(code) : nullptr;
        const int32_t classId = config ? ConfigLoader::GetValueFromConfig<int32_t>(config, "class_id") : 0;
        // A hero without a code, a configuration or a class is left out entirely.
        if (classId == 0) continue;
        AddCommon(found, classId);
        // The key gets a name of its own in the capture, because lambdas could not capture
        // structured bindings before C++20.
        _libModel.ExecuteOnWorld(world, [&, &name = key] {
            const int32_t skin = _libModel.Get(WorldSections::Heroes, name, "skin");
            // The skin's label replaces that of the hero. Code 501 of class 9 gives "9_common" and
            // "501"; with skin 3 and a card for it, "9_common" and "skin_class_3".
            if (_libModel.Get(WorldSections::Cards, IntKey(skin), "code") < 1) {
                found.push_back(std::to_string(code));
            } else {
                Add(found, "skin_class_" + std::to_string(skin));
            }
        });
    }
    labels.insert(labels.end(), found.begin(), found.end());
}

const PrewarmMapViewLoader::Strings& PrewarmBuilderMapViewLoader::Assets() {
    const Ref<Dictionary> world = _libModel.world;
    // Same rule as in Labels: no world, no settled list. The land skin is added in every case, so
    // a built list is never empty.
    if (!_prewarmAssets.empty() || !world) return _prewarmAssets;
    AddPort(_prewarmAssets, world);
    // On a visit only the port and the land skin are wanted.
    if (_appGlobalState.AppState != AppState::Visit) {
        _prewarmAssets.push_back("Asteroids/IntegrationObject");
        _prewarmAssets.push_back("Asteroids/IntegrationObject_Tolvane");
        AddZergs(_prewarmAssets);
    }
    // The name set in the debug tool goes first, then the path of the world's land, then
    // "default", which gives "default_skin_base".
    std::string land = DebugTool::LandAddressablesName;
    if (land.empty()) {
        const Ref<AsteroidSkinPrefabData> data = _libModel.GetLandDataFromWorld(world.get());
        land = data && !data->Path.empty() ? data->Path : "default";
    }
    _prewarmAssets.push_back(land + "_skin_base");
    return _prewarmAssets;
}

void PrewarmBuilderMapViewLoader::AddPort(Strings& assets, const Ref<Dictionary>& world) {
    int32_t built = 0;
    // The callback has run by the time ExecuteOnWorld returns, so built can be read right after
    // it. Any value but 1 leaves the port out.
    _libModel.ExecuteOnWorld(world, [&] { built = _libModel.Get("galactic_port", "data", "built"); });
    if (built != 1 || !_config.GetConfigItemByCode(32101)) return;
    assets.push_back("Asteroids/GalacticPortObject");
    assets.push_back("Units/GalacticPortCargoShip");
}

void PrewarmBuilderMapViewLoader::AddZergs(Strings& assets) {
    const BuilderBlackHoleStates state = _ruzozHelper.BuilderBlackHoleState();
    // These assets need both an active state and a finished tutorial.
    if (state == BuilderBlackHoleStates::None || !_libModel.TutorialCompleted()) return;
    assets.push_back("ZergCompaing/RuzozCampaignObjectsController");
    // The controller goes with every state that gets this far. The flying ship is added for these
    // two states only, and the broken one for the others once the campaign is completed.
    if (state == BuilderBlackHoleStates::ZergBaseDayOne || state == BuilderBlackHoleStates::ZergBaseAvailable) {
        assets.push_back("ZergBase/InsectorShip/InsectorShip_Fly");
    } else if (_ruzozHelper.IsCampaignCompleted()) {
        assets.push_back("ZergCompaing/BrokenInsectorWithShipyard");
    }
}

PrewarmMapViewLoader::Strings PrewarmBuilderMapViewLoader::GetDownloadAssets() {
    if (_downloadLabels.empty()) {
        // "start" is in neither Labels nor Assets, so it is downloaded but neither counted nor
        // prewarmed. It also makes the list non-empty, so the world must be set before the first
        // call.
        _downloadLabels = {"start"};
        // The pointers lead to the cached members, which is why both methods return references and
        // not copies.
        for (const Strings* part : {&Labels(), &Assets()}) {
            _downloadLabels.insert(_downloadLabels.end(), part->begin(), part->end());
        }
    }
    return _downloadLabels;
}

Task<PrewarmMapViewLoader::Strings> PrewarmBuilderMapViewLoader::GetPrewarmAssets() {
    // Labels and assets are resolved apart, just as PrewarmAssets below handles them, and joined
    // for one total.
    Strings keys = co_await _resourcesManager.AddressesOf(Labels(), MapState::Builder);
    const Strings assets = co_await _resourcesManager.AddressesOf(Assets(), MapState::Builder);
    keys.insert(keys.end(), assets.begin(), assets.end());
    co_return keys;
}

Task<> PrewarmBuilderMapViewLoader::PrewarmAssets(Ref<PrewarmProgress> progress, CancellationToken cancellationToken) {
    co_await _resourcesManager.PrewarmLabels(Labels(), MapState::Builder, progress, cancellationToken);
    // Looked at between the two steps, so that a cancelled load does not start on the assets.
    if (cancellationToken.IsCancelled()) co_return;
    co_await _resourcesManager.PrewarmAssets(Assets(), cancellationToken, nullptr, progress);
}

} // namespace orvanta
