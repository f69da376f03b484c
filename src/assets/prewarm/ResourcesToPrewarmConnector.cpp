#include "assets/prewarm/ResourcesToPrewarmConnector.h"

#include "config/ConfigLoader.h"
#include "config/ConfigQueryHelpers.h"
#include "core/services/StaticDependenciesHolder.h"
#include "engine/base/text/Strings.h"
#include "render/pools/ObjectsPool.h"

namespace orvanta {

namespace {

// A code that the configuration does not know counts as class 0.
int32_t ClassOf(std::string_view code) {
    const Dictionary* item = StaticDependenciesHolder::ConfigQueryHelpers->GetConfigUnitsOrBuildingsByCode(code);
    return item ? ConfigLoader::GetValueFromConfig<int32_t>(item, "class_id") : 0;
}

bool IsFor(MapState recorded, MapState wanted) {
    // A record for both states suits either. Asking for Both matches only such records, so
    // PrewarmMapping tests for that case itself.
    return recorded == MapState::Both || recorded == wanted;
}

} // namespace

PrewarmMapping::PrewarmMapping(const PrewarmDataHolder& dataHolder, MapState mapState) {
    for (const PrewarmUnit& unit : dataHolder.Units) {
        // The entry is made even if the map state then rules out all templates, so a recorded
        // label gives an empty mapping, not null.
        PrewarmMappings& mappings = _data[unit.Name];
        for (const PrewarmTemplate& item : unit.Templates) {
            if (mapState != MapState::Both && !IsFor(item.MapState, mapState)) continue;
            mappings.Set(item.RealAddress(),
                         {item.Address(), ObjectsPool::UpdateCodeForType(item.Name, "", item.Type), item.Type});
        }
    }
}

const PrewarmMappings* PrewarmMapping::GetPrewarmData(const std::string& label) const {
    const auto found = _data.find(label);
    return found == _data.end() ? nullptr : &found->second;
}

ResourcesToPrewarmConnector::ResourcesToPrewarmConnector()
    : _dataHolder(Resources::Load<PrewarmDataHolder>("PrewarmDataHolder")) {
    // Without the data every table stays empty, and MapLabel returns labels unchanged.
    if (!_dataHolder) return;
    for (const PrewarmUnit& unit : _dataHolder->Units) {
        // A label recorded twice is listed once, at its first place.
        if (_labels.insert(unit.Name).second) AllLabels.push_back(unit.Name);
    }
}

ResourcesToPrewarmConnector::~ResourcesToPrewarmConnector() = default;

void ResourcesToPrewarmConnector::Init() {
    // The flag is set before the work, so later calls return at once. ClassOf needs the
    // configuration helpers to be set by the first call.
    if (std::exchange(_inited, true) || !_dataHolder) return;
    for (const std::string& label : AllLabels) {
        if (const std::optional<int32_t> code = Strings::ParseInt(label)) {
            _classIdToCodes[ClassOf(label)].push_back(*code);
        }
    }
    for (const PrewarmUnit& unit : _dataHolder->Units) {
        for (const PrewarmTemplate& item : unit.Templates) _addressToMapState[item.Address()] = item.MapState;
    }
    // Sounds come after templates, so a sound's map state wins if an address occurs in both.
    for (const PrewarmUnit& unit : _dataHolder->Units) {
        for (const PrewarmSound& sound : unit.Sounds) {
            for (const std::string& variation : sound.Variations) _addressToMapState[variation] = sound.MapState;
        }
    }
}

std::string ResourcesToPrewarmConnector::MapLabel(const std::string& label) {
    Init();
    const std::optional<int32_t> code = Strings::ParseInt(label);
    if (!code || _labels.contains(label)) return label;
    if (const auto known = _mappedLabels.find(label); known != _mappedLabels.end()) return known->second;

    const auto codes = _classIdToCodes.find(ClassOf(label));
    if (codes == _classIdToCodes.end()) return label;
    // The search runs from the last recorded code to the first. With 101, 102 and 105 recorded in
    // that order for a class, label "104" passes over 105 and gets "102"; label "100" finds
    // nothing lower and stays as it is.
    const auto lower = std::find_if(codes->second.rbegin(), codes->second.rend(),
                                    [code](int32_t recorded) { return recorded < *code; });
    if (lower == codes->second.rend()) return label;
    return _mappedLabels[label] = std::to_string(*lower);
}

const PrewarmMapping& ResourcesToPrewarmConnector::Mapping(MapState mapState) {
    const auto known = _mappings.find(mapState);
    // Each map state gets its mapping on first demand, and it is kept from then on.
    if (known != _mappings.end()) return known->second;
    static const Ref<PrewarmDataHolder> nothing = New<PrewarmDataHolder>();
    return _mappings.emplace(mapState, PrewarmMapping(_dataHolder ? *_dataHolder : *nothing, mapState)).first->second;
}

std::optional<PrewarmMappings> ResourcesToPrewarmConnector::GetPrewarmData(const std::string& label,
                                                                           MapState mapState) {
    if (const auto mapped = _mappedLabels.find(label); mapped != _mappedLabels.end()) {
        return CreatePseudoMapping(mapped->second, label, mapState);
    }
    const PrewarmMappings* data = Mapping(mapState).GetPrewarmData(label);
    return data ? std::optional(*data) : std::nullopt;
}

// The lists of the code that stands in, under the addresses that the game will ask for.
std::optional<PrewarmMappings> ResourcesToPrewarmConnector::CreatePseudoMapping(const std::string& realLabel,
                                                                                const std::string& pseudoLabel,
                                                                                MapState mapState) {
    const PrewarmMappings* source = Mapping(mapState).GetPrewarmData(realLabel);
    if (!source) return {};
    PrewarmMappings result;
    for (const auto& [address, data] : *source) {
        // With "102" standing in for "104", a path "Units/102_View" becomes "Units/104_View".
        std::string path = Strings::Replace(data.Path, realLabel, pseudoLabel);
        // The path has a template of its own there.
        if (ExistInCatalog(path)) continue;
        result.Set(address, {std::move(path), data.PoolRequestCode, ObjectPrefabType::Unknown});
    }
    return result;
}

bool ResourcesToPrewarmConnector::ExistInCatalog(std::string_view path) {
    const auto locators = AssetCatalogue::Locators();
    return std::any_of(locators.begin(), locators.end(), [path](const IResourceLocator* locator) {
        // One locator that finds a scene object under the path is enough.
        return !locator->Locate(path, "SceneObject").empty();
    });
}

MapState ResourcesToPrewarmConnector::GetMapState(const AssetLocation& location) const {
    const auto found = _addressToMapState.find(location.PrimaryKey);
    // An address without a record counts as wanted in both states, so the filters below keep it
    // rather than lose it.
    return found == _addressToMapState.end() ? MapState::Both : found->second;
}

AssetLocations ResourcesToPrewarmConnector::FilterLocations(const AssetLocations& locations, MapState mapState) const {
    AssetLocations kept;
    for (const Ref<AssetLocation>& location : locations) {
        if (IsFor(GetMapState(*location), mapState)) kept.push_back(location);
    }
    return kept;
}

std::vector<CatalogLocationData>
ResourcesToPrewarmConnector::FilterLocationsWithMapState(const AssetLocations& locations, MapState mapState) const {
    std::vector<CatalogLocationData> kept;
    for (const Ref<AssetLocation>& location : locations) {
        const MapState recorded = GetMapState(*location);
        // The recorded state goes along with the location, so that Both can still be told from a
        // state of its own.
        if (IsFor(recorded, mapState)) kept.push_back({location, recorded});
    }
    return kept;
}

} // namespace orvanta
