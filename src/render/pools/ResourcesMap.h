#pragma once

#include "engine/base/OrderedMap.h"
#include "engine/scene/DataAsset.h"

namespace orvanta {

struct ResourcesMapPair {
    std::string name, path, comment, asset;
    bool do_not_show_in_pool_stats = false;
};
BOOST_DESCRIBE_STRUCT(ResourcesMapPair, (), (name, path, comment, asset, do_not_show_in_pool_stats))

class ResourcesMap : public DataAsset { // where assets lie, by name
public:
    static constexpr std::string_view PATH_TO_RESOURCES_MAP = "ResourcesMap";
    ~ResourcesMap() override;
    static ResourcesMap* Load(); // none when there is no such asset

    std::vector<std::string> gameAssetsPaths;
    std::vector<ResourcesMapPair> map; // of two with one name the later counts
    bool NeedRefreshInInspector = false;

    bool AssetRegistered(std::string_view name) const { return _map.Contains(name); }
    std::string GetPathForAssetName(std::string_view name) const { return _map.Get(name, ""); } // "" when unknown
    void UpdateMap();
    void OnAfterDeserialize() override { UpdateMap(); }

private:
    OrderedMap<std::string, std::string> _map;
    BOOST_DESCRIBE_CLASS(ResourcesMap, (DataAsset), (gameAssetsPaths, map, NeedRefreshInInspector), (), ())
};

} // namespace orvanta
