/*
 * Turns the written list of bundles into tables for finding a bundle by its name, and an asset or
 * its bundle by the asset's name. Init fills the tables after the data is read, and the getters
 * only look things up in them, giving null for an unknown name.
 */
#include "assets/bundles/AssetBundlesMap.h"

#include "engine/scene/Fields.h"
#include "engine/scene/Resources.h"

namespace orvanta {

// The tables compare with std::less<>, so a string_view is looked up directly, without making a
// string of it.
template <class T> static Ref<T> Find(const std::map<std::string, Ref<T>, std::less<>>& table, std::string_view key) {
    const auto found = table.find(key);
    return found == table.end() ? nullptr : found->second;
}

AssetBundlesMap::~AssetBundlesMap() = default;

AssetBundlesMap* AssetBundlesMap::Instance() {
    static Handle<AssetBundlesMap> instance;
    // An empty handle is not remembered as an answer: the load is tried again at the next call.
    if (!instance) instance = Resources::Load<AssetBundlesMap>("AssetBundlesMap");
    return instance.Get();
}

void AssetBundlesMap::Init() {
    // Emptying the tables first lets Init run again without keeping names that are no longer
    // written.
    _byName.clear();
    _byAsset.clear();
    _assets.clear();
    for (AssetBundleDescriptor& written : bundles) {
        // Must come before the copy below, so that the flag is also in the descriptors that are
        // given away.
        for (AssetDescriptor& asset : written.assets) asset.streamingAsset = written.streamingAssets;
        // A copy, so a later change in bundles is not seen by the getters until Init runs again.
        const auto bundle = New<AssetBundleDescriptor>(written);
        _byName[bundle->name] = bundle;
        for (const AssetDescriptor& asset : bundle->assets) {
            // Such an asset stays in its bundle's list but cannot be found by name, so
            // AssetRegistered is false and GetAssetPath gives "".
            if (!asset.canRequest) continue;
            _assets[asset.name] = New<AssetDescriptor>(asset);
            _byAsset[asset.name] = bundle;
        }
    }
}

Ref<AssetDescriptor> AssetBundlesMap::GetAssetDescriptor(std::string_view assetName) const {
    return Find(_assets, assetName);
}

Ref<AssetBundleDescriptor> AssetBundlesMap::GetBundleDescriptorByChildAsset(std::string_view assetName) const {
    return Find(_byAsset, assetName);
}

Ref<AssetBundleDescriptor> AssetBundlesMap::GetBundleDescriptorByName(std::string_view bundleName) const {
    return Find(_byName, bundleName);
}

bool AssetBundlesMap::AssetRegistered(std::string_view assetName) const {
    return GetBundleDescriptorByChildAsset(assetName) != nullptr;
}

std::string AssetBundlesMap::GetAssetPath(std::string_view assetName) const {
    const Ref<AssetBundleDescriptor> bundle = GetBundleDescriptorByChildAsset(assetName);
    if (!bundle) return "";
    const auto found = std::ranges::find_if(bundle->assets, [&](const auto& asset) { return asset.name == assetName; });
    return found == bundle->assets.end() ? "" : found->path;
}

static const Registered<AssetBundlesMap> registered;

} // namespace orvanta
