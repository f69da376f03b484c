#pragma once

#include "assets/AssetBundlesDownloadManager.h"

namespace orvanta {

class ObjectsPool { // the scene's templates, their free copies and those in use
public:
    static void reset(bool clearTaken);

    // An asset by name, from the bundle that has it: none while that is on its way, and for an unknown name.
    template <class T> static Handle<T> request_asset(std::string_view assetName) {
        const auto descriptor = Find(assetName);
        return descriptor ? As<T>(AssetBundlesDownloadManager::instance()->RequestAsset(descriptor).Get()) : nullptr;
    }
    template <class T> static void request_asset(std::string_view assetName, Callback<void(Handle<T>)> cb) {
        if (const auto descriptor = Find(assetName)) {
            AssetBundlesDownloadManager::instance()->RequestAsset(
                descriptor, [cb](Handle<Object> asset) { cb(As<T>(asset.Get())); });
        } else {
            cb({});
        }
    }

private:
    static Ref<AssetDescriptor> Find(std::string_view assetName) {
        const AssetBundlesMap* map = AssetBundlesMap::Instance();
        return map != nullptr ? map->GetAssetDescriptor(assetName) : nullptr;
    }
};

} // namespace orvanta
