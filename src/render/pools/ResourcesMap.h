#pragma once

#include "engine/base/OrderedMap.h"
#include "engine/scene/DataAsset.h"

namespace orvanta {

struct ResourcesMapPair {
    std::string name, path, comment, asset;
    bool do_not_show_in_pool_stats = false;
};
BOOST_DESCRIBE_STRUCT(ResourcesMapPair, (), (name, path, comment, asset, do_not_show_in_pool_stats))

// Tells by name where assets lie.
class ResourcesMap : public DataAsset {
public:
    static constexpr std::string_view PATH_TO_RESOURCES_MAP = "ResourcesMap";
    ~ResourcesMap() override;
    // Gives none when there is no such asset.
    static ResourcesMap* Load();

    std::vector<std::string> gameAssetsPaths;
    // Of two entries with one name the later counts.
    std::vector<ResourcesMapPair> map;
    bool NeedRefreshInInspector = false;

    bool AssetRegistered(std::string_view name) const { return _map.Contains(name); }
    // Gives an empty text for an unknown name.
    std::string GetPathForAssetName(std::string_view name) const { return _map.Get(name, ""); }
    void UpdateMap();
    void OnAfterDeserialize() override { UpdateMap(); }

private:
    OrderedMap<std::string, std::string> _map;
    BOOST_DESCRIBE_CLASS(ResourcesMap, (DataAsset), (gameAssetsPaths, map, NeedRefreshInInspector), (), ())
};

} // namespace orvanta
