#pragma once

#include "engine/scene/DataAsset.h"

namespace orvanta {

class AssetDescriptor : public RefCounted { // where an asset lies
public:
    std::string bundle, name;
};

class AssetBundlesMap : public DataAsset {
public:
    static AssetBundlesMap* Instance(); // none when the program ships without one
    Ref<AssetDescriptor> GetAssetDescriptor(std::string_view assetName) const;
};

} // namespace orvanta
