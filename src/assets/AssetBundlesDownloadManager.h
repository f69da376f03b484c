#pragma once

#include "assets/AssetBundlesMap.h"
#include "core/MonoSingleton.h"
#include "engine/base/Callback.h"

namespace orvanta {

class AssetBundlesDownloadManager : public MonoSingleton<AssetBundlesDownloadManager> {
public:
    static void ReleaseManifest();

    // The asset when its bundle is loaded; else none, and the bundle is on its way.
    Handle<Object> RequestAsset(const Ref<AssetDescriptor>& descriptor);
    void RequestAsset(const Ref<AssetDescriptor>& descriptor, Callback<void(Handle<Object>)> cb);
};

} // namespace orvanta
