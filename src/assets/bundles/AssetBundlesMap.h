#pragma once

#include "engine/scene/DataAsset.h"

namespace orvanta {

class AssetDescriptor : public RefCounted { // where an asset lies
public:
    std::string name, path, bundle;
    bool canRequest = false;     // by its name
    bool streamingAsset = false; // ships with the program
    BOOST_DESCRIBE_CLASS(AssetDescriptor, (), (name, path, bundle, canRequest), (), ())
};

class AssetBundleDescriptor : public RefCounted {
public:
    std::string name;
    bool streamingAssets = false;
    std::vector<AssetDescriptor> assets;
    BOOST_DESCRIBE_CLASS(AssetBundleDescriptor, (), (name, streamingAssets, assets), (), ())
};

// Which bundle holds which asset. Of two with one name, the later counts.
class AssetBundlesMap : public DataAsset {
public:
    ~AssetBundlesMap() override;
    static AssetBundlesMap* Instance(); // none when the program ships without one

    std::vector<AssetBundleDescriptor> bundles; // as written; Init makes what is given away

    void Init();
    void OnAfterDeserialize() override { Init(); }
    Ref<AssetDescriptor> GetAssetDescriptor(std::string_view assetName) const;
    Ref<AssetBundleDescriptor> GetBundleDescriptorByChildAsset(std::string_view assetName) const;
    Ref<AssetBundleDescriptor> GetBundleDescriptorByName(std::string_view bundleName) const;
    bool AssetRegistered(std::string_view assetName) const;
    std::string GetAssetPath(std::string_view assetName) const; // "" without one

private:
    std::map<std::string, Ref<AssetBundleDescriptor>, std::less<>> _byName, _byAsset;
    std::map<std::string, Ref<AssetDescriptor>, std::less<>> _assets;
    BOOST_DESCRIBE_CLASS(AssetBundlesMap, (), (bundles), (), ())
};

} // namespace orvanta
