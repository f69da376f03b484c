#pragma once

#include "assets/AssetBundlesDownloadManager.h"
#include "engine/base/Event.h"
#include "render/ObjectPrefabType.h"

namespace orvanta {

enum class ObjectSource : int32_t { Reuse = 0, Loaded = 1, Instantiated = 2 }; // where a pooled object came from

class ObjectsPool { // the scene's templates, their free copies and those in use
public:
    inline static Event<const std::string&> PlaySoundEvent; // with an effect
    static std::string get_template_path_by_code(ObjectPrefabType type, std::string_view code,
                                                 std::string_view assetVersion);
    static void reset(bool clearTaken);
    static void LogPoolObjects();
    static void save_loaded_objects_info(); // for the next run
    static Task<> preload_objects();        // as many as the last run had
    static std::string UpdateCodeForType(std::string_view code, std::string_view assetVersion, ObjectPrefabType type);
    inline static Event<const std::string&, const std::string&, ObjectPrefabType, ObjectSource> RequestObjectEvent;

    // An asset by name, from the bundle that has it: none while that is on its way, and for an unknown name.
    template <class T> static Handle<T> request_asset(std::string_view assetName) {
        const auto descriptor = Find(assetName);
        return descriptor ? AssetBundlesDownloadManager::instance()->RequestAsset<T>(descriptor) : nullptr;
    }
    template <class T> static void request_asset(std::string_view assetName, Callback<void(Handle<T>)> cb) {
        if (const auto descriptor = Find(assetName)) {
            AssetBundlesDownloadManager::instance()->RequestAsset<T>(descriptor, std::move(cb));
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
