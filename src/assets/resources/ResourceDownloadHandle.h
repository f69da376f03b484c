#pragma once

#include "engine/base/text/Uri.h"
#include "engine/scene/assets/AssetCatalogue.h"

namespace orvanta {

enum class ResourceDownloadState : int32_t { InProgress = 0, Failure = 1, Success = 2 };

// The one record of a requested template (by path) or bundle (by address): every request for the same key finds the
// same load, or its result.
class ResourceDownloadHandle : public RefCounted {
public:
    using Template = Handle<SceneObject>;

    ResourceDownloadHandle() = default;
    ResourceDownloadHandle(std::string_view url, int32_t version);

    int32_t BundleVersion = 0;
    orvanta::BundleVersion BundleVersionHash{};
    ResourceDownloadState State = ResourceDownloadState::InProgress;
    std::optional<orvanta::Uri> Uri;
    Handle<orvanta::Bundle> AssetBundle;
    Template ReplacementObject; // loaded for the caller's default path
    Template RequestedObject;
    std::string Error;
    bool FromCache = false;        // RequestedObject is the answer; for a bundle: nothing had to be downloaded
    Task<Template> LoadAsync;      // from what ships with the program
    Task<Template> CatalogRoutine; // from the catalogue, for a caller that comes back for it
    AssetLoad<Template> CatalogOperation;
    int32_t CatalogUsers = 0; // who waits for that operation
    bool NotFoundInCatalog = false;

    bool ObjectExists() const { return ReplacementObject || RequestedObject; }

    static Ref<ResourceDownloadHandle> GetHandle(std::string_view key, bool uri = false, int32_t version = 0);
    static void ReleaseResourceDownloadHandle(ResourceDownloadHandle& handle);
    static void ReleaseValidResourceDownloadHandle(const Ref<ResourceDownloadHandle>& handle);
    static bool RemoveHandle(std::string_view key);
    static bool RemoveHandle(std::string_view key, const Template& loaded);
    static void Clear(); // all that hold something of the catalogue
    static orvanta::BundleVersion HashFromVersion(int32_t version);
};

} // namespace orvanta
