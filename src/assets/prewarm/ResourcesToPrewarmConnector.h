#pragma once

#include "assets/prewarm/PrewarmDataHolder.h"
#include "engine/base/OrderedMap.h"
#include "engine/scene/assets/AssetCatalogue.h"

namespace orvanta {

struct CatalogLocationData {
    Ref<AssetLocation> Location;
    orvanta::MapState MapState = orvanta::MapState::Both;
};

struct PrewarmMappingData {
    std::string Path;            // under which the game requests the template
    std::string PoolRequestCode; // of the object pool
    ObjectPrefabType TemplateType = ObjectPrefabType::Unknown;
};
using PrewarmMappings = OrderedMap<std::string, PrewarmMappingData>; // by catalogue address

class PrewarmMapping { // of every label, for one kind of map
public:
    PrewarmMapping(const PrewarmDataHolder& dataHolder, MapState mapState);
    const PrewarmMappings* GetPrewarmData(const std::string& label) const;

private:
    std::unordered_map<std::string, PrewarmMappings> _data;
};

// Makes the recorded prewarm lists usable: which addresses a kind of map needs, under what names the game will ask for
// them, and which older code stands in for one that was never recorded.
class ResourcesToPrewarmConnector {
public:
    ResourcesToPrewarmConnector();
    ~ResourcesToPrewarmConnector();

    std::vector<std::string> AllLabels;

    std::string MapLabel(const std::string& label);
    std::optional<PrewarmMappings> GetPrewarmData(const std::string& label, MapState mapState);
    AssetLocations FilterLocations(const AssetLocations& locations, MapState mapState) const;
    std::vector<CatalogLocationData> FilterLocationsWithMapState(const AssetLocations& locations,
                                                                 MapState mapState) const;
    MapState GetMapState(const AssetLocation& location) const;
    static bool ExistInCatalog(std::string_view path);

private:
    void Init();
    const PrewarmMapping& Mapping(MapState mapState);
    std::optional<PrewarmMappings> CreatePseudoMapping(const std::string& realLabel, const std::string& pseudoLabel,
                                                       MapState mapState);

    Handle<PrewarmDataHolder> _dataHolder; // may be none
    std::unordered_set<std::string> _labels;
    std::map<MapState, PrewarmMapping> _mappings;
    std::unordered_map<std::string, MapState> _addressToMapState;
    std::unordered_map<int32_t, std::vector<int32_t>> _classIdToCodes; // in the order of the lists
    std::unordered_map<std::string, std::string> _mappedLabels;
    bool _inited = false;
};

} // namespace orvanta
