#pragma once

#include "engine/scene/DataAsset.h"

namespace orvanta {

// Tells where an asset lies.
class AssetDescriptor : public RefCounted {
public:
    std::string name, path, bundle;
    // The asset can be asked for by its name.
    bool canRequest = false;
    // The asset ships with the program.
    bool streamingAsset = false;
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
    // There is none when the program ships without one.
    static AssetBundlesMap* Instance();

    // The bundles stand as written; Init makes what is given away.
    std::vector<AssetBundleDescriptor> bundles;

    void Init();
    void OnAfterDeserialize() override { Init(); }
    Ref<AssetDescriptor> GetAssetDescriptor(std::string_view assetName) const;
    Ref<AssetBundleDescriptor> GetBundleDescriptorByChildAsset(std::string_view assetName) const;
    Ref<AssetBundleDescriptor> GetBundleDescriptorByName(std::string_view bundleName) const;
    bool AssetRegistered(std::string_view assetName) const;
    // The path is empty without an asset of that name.
    std::string GetAssetPath(std::string_view assetName) const;

private:
    std::map<std::string, Ref<AssetBundleDescriptor>, std::less<>> _byName, _byAsset;
    std::map<std::string, Ref<AssetDescriptor>, std::less<>> _assets;
    BOOST_DESCRIBE_CLASS(AssetBundlesMap, (), (bundles), (), ())
};

} // namespace orvanta
