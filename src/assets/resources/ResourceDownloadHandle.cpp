/*
 * Keeps one table of load records by key for the whole program, so that requests for the same
 * template or bundle share a load. GetHandle finds or makes a record. Releasing gives up the
 * catalogue operation and the templates but leaves the record in the table, while RemoveHandle
 * takes it out as well.
 */
#include "assets/resources/ResourceDownloadHandle.h"

#include "core/log/zoLog.h"
#include "engine/base/OrderedMap.h"

namespace orvanta {

namespace {

using HandleTable = OrderedMap<std::string, Ref<ResourceDownloadHandle>>;

HandleTable& Instances() {
    // Made on first use, so it is ready even for a caller that runs during static initialisation.
    static HandleTable instances;
    return instances;
}

} // namespace

ResourceDownloadHandle::ResourceDownloadHandle(std::string_view url, int32_t version)
    : BundleVersion(version)
    , BundleVersionHash(HashFromVersion(version))
    , Uri(orvanta::Uri(url)) {}

BundleVersion ResourceDownloadHandle::HashFromVersion(int32_t version) {
    return BundleVersion::FromNumber(version);
}

Ref<ResourceDownloadHandle> ResourceDownloadHandle::GetHandle(std::string_view key, bool uri, int32_t version) {
    const std::string name(key);
    // A known key gets its record as it stands, and uri and version are then ignored.
    if (const auto* known = Instances().Find(name)) return *known;
    // A bad address throws here, before the table has an entry for it.
    auto made = uri ? New<ResourceDownloadHandle>(key, version) : New<ResourceDownloadHandle>();
    Instances().Set(name, made);
    return made;
}

void ResourceDownloadHandle::ReleaseResourceDownloadHandle(ResourceDownloadHandle& handle) {
    handle.CatalogOperation.Release();
    handle.RequestedObject = {};
    handle.ReplacementObject = {};
}

void ResourceDownloadHandle::ReleaseValidResourceDownloadHandle(const Ref<ResourceDownloadHandle>& handle) {
    if (handle && handle->CatalogOperation.IsValid()) ReleaseResourceDownloadHandle(*handle);
}

bool ResourceDownloadHandle::RemoveHandle(std::string_view key) {
    const std::string name(key);
    const auto* found = Instances().Find(name);
    if (!found) return false;
    // A reference of its own keeps the record alive when the table drops the entry that found
    // points to.
    const Ref<ResourceDownloadHandle> handle = *found;
    const bool isValid = handle->CatalogOperation.IsValid();
    ReleaseValidResourceDownloadHandle(handle);
    Instances().Remove(name);
    // Tells whether a catalogue operation was released; the record is gone from the table in
    // either case.
    return isValid;
}

bool ResourceDownloadHandle::RemoveHandle(std::string_view key, const Template& loaded) {
    try {
        if (RemoveHandle(key) || !loaded) return true;
        for (const auto& [name, handle] : Instances()) {
            if (!handle->CatalogOperation.IsValid() || handle->CatalogOperation.Result() != loaded) continue;
            // The name is copied because its entry is about to be removed, and the loop must end
            // here since the table has changed.
            return RemoveHandle(std::string(name));
        }
    } catch (const std::exception&) {
        zoLog::Error(std::current_exception());
    }
    return false;
}

void ResourceDownloadHandle::Clear() {
    // The names are gathered first, as RemoveHandle changes the table that is being walked.
    std::vector<std::string> held;
    for (const auto& [name, handle] : Instances()) {
        if (handle->CatalogOperation.IsValid()) held.push_back(name);
    }
    for (const std::string& name : held) RemoveHandle(name);
}

} // namespace orvanta
