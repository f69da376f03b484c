/*
 * Finds scene templates in the built-in resources or the catalogue and keeps the outcome in the
 * shared record of their path. DownloadSyncOrAsync answers within the frame and may leave loads
 * running for a later call. LoadAssetRoutine looks up the location, with the default path as a
 * fallback, and goes through LoadAt to CatalogLoadAsset, which runs requests in turn or in
 * parallel and repeats those that time out. TakeFromCatalog then writes the result into the
 * record. Failures that the catalogue announces reach ResourceManagerExceptionHandler after
 * CatalogSubscribeToEvents.
 */
#include "assets/resources/ResourcesManager.h"
#include "app/managers/PopupsManager.h"
#include "config/Feature.h"
#include "config/HintsStrings.h"
#include "core/services/StaticDependenciesHolder.h"
#include "core/settings/PlatformHelper.h"
#include "debug/benchmarks/AppLoadingProfiler.h"
#include "debug/benchmarks/PrewarmProfiler.h"
#include "debug/console/DebugTool.h"
#include "engine/base/Log.h"
#include "engine/base/tasks/Frame.h"
#include "engine/base/text/Format.h"
#include "engine/scene/Files.h"
#include "platform/statistics/StatSender.h"
#include "sync/records/PopupParameters.h"

namespace orvanta {

// The value of type is the index into texts, so a new kind of message needs its text at the same
// place.
void ResourcesManager::LogCatalog(LogType type, std::initializer_list<std::string_view> arguments) const {
    static constexpr std::array<std::string_view, 14> texts{
        "Asset request = {0}",
        "Asset address = {0}",
        "Asset {0} found",
        "New request to loadAssetAsync {0}",
        "Already has request to loadAssetAsync {0}",
        "Waiting for the catalog, address = {0}",
        "Done for the catalog, address = {0}",
        "LoadAssetAsync {0} failed loading",
        "Asset path = {0}, defaultPath: {1}",
        "Asset {0} found, status = {1}",
        "Looking for the locations of {0}",
        "{0} has no location, trying the built-in resources",
        "{0} is neither in the catalog nor in the built-in resources, trying the default path {1}",
        "Catalog: {0} has no location",
    };
    // Tested before the arguments are copied and formatted, so a switched-off log costs little.
    if (!DebugTool::ShowAddressablesLogs) return;
    const std::vector<FormatArg> values(arguments.begin(), arguments.end());
    _logger.Write(LogLevel::Information, FormatList(texts[static_cast<size_t>(type)], values));
}

// In this frame

Ref<ResourceDownloadHandle> ResourcesManager::DownloadSyncOrAsync(const std::string& path,
                                                                  const std::string& defaultPath) {
    const Ref<ResourceDownloadHandle> handle = ResourceDownloadHandle::GetHandle(path);
    if (handle->ObjectExists()) {
        // Tells which path the template came from: a record without RequestedObject holds the
        // replacement from the default path.
        DownloadPathEvent(path, handle->RequestedObject ? path : defaultPath);
        return handle;
    }
    AsyncInProgress = false;
    // Someone who can't wait also looks here when a load was begun earlier, as it may have ended
    // by now.
    if ((AllowAsync || handle->LoadAsync || handle->CatalogOperation.IsValid()) && AnswerLater(handle, path)) {
        return handle;
    }
    // Reached when waiting is not allowed or the background loads have nothing more to offer.
    LoadFromResources(path, defaultPath, *handle);
    DownloadPathEvent(path, handle->FromCache ? path : defaultPath);
    return handle;
}

// True: the handle stands as it is, either with its template or with a load under way.
bool ResourcesManager::AnswerLater(const Ref<ResourceDownloadHandle>& handle, const std::string& path) {
    DownloadPathEvent(path, path);
    if (!handle->LoadAsync) {
        // The first call just starts the built-in load. Later calls for the same path look at its
        // outcome and turn to the catalogue if it found nothing.
        handle->LoadAsync = Resources::LoadAsync<SceneObject>(path);
        return AsyncInProgress = true;
    }
    // Who can't wait loads it now.
    if (handle->LoadAsync.IsPending()) return AsyncInProgress = AllowAsync;
    if (handle->LoadAsync.Status() == TaskStatus::Succeeded) {
        // Kept in the record, so the next request already ends at ObjectExists.
        handle->RequestedObject = handle->LoadAsync.Result();
        if (handle->RequestedObject) return handle->FromCache = true;
    }
    const AssetLoad<Template>& operation = handle->CatalogOperation;
    // None on a valid operation means that it is still running.
    const bool isLoading = operation.IsValid() && operation.Status() == LoadStatus::None;
    if (isLoading || handle->CatalogRoutine.IsPending()) return AsyncInProgress = true;
    // Nothing is left to wait for, so the caller falls back to LoadFromResources. A failed
    // catalogue load is not among these cases, and a later request starts the routine again.
    if (handle->NotFoundInCatalog || operation.Status() == LoadStatus::Succeeded) return false;
    AsyncInProgress = true;
    // The path stands in for the default too, so the routine searches the catalogue for no second
    // address.
    handle->CatalogRoutine = LoadAssetRoutine(path, path);
    return true;
}

// Looks just at what the record holds by now, not at what could be loaded. Asking for an unknown
// path leaves an empty record in the table.
bool ResourcesManager::CheckExistResource(std::string_view path) {
    return ResourceDownloadHandle::GetHandle(path)->ObjectExists();
}

ResourcesManager::Template ResourcesManager::LoadFromResources(const std::string& path, const std::string& defaultPath,
                                                               ResourceDownloadHandle& handle) {
    // The replay checker gets no template, and the record stays as it was.
    if (PlatformHelper::IsReplayChecker) return {};
    handle.RequestedObject = Resources::Load<SceneObject>(path);
    // True just for the path asked for. A template from the default path goes to
    // ReplacementObject, so callers can tell the two apart.
    handle.FromCache = static_cast<bool>(handle.RequestedObject);
    if (handle.FromCache) return handle.RequestedObject;
    handle.ReplacementObject = defaultPath.empty() ? nullptr : Resources::Load<SceneObject>(defaultPath);
    return handle.ReplacementObject;
}

// Over several frames

Task<ResourcesManager::Template> ResourcesManager::LoadAssetRoutine(std::string path, std::string defaultPath,
                                                                    CancellationToken cancellation,
                                                                    Ref<PrewarmProgress> progress) {
    if (PlatformHelper::IsReplayChecker) co_return Template();
    LogCatalog(LogType::AssetPath, {path, defaultPath});
    const Ref<ResourceDownloadHandle> handle = ResourceDownloadHandle::GetHandle(path);
    // An earlier search came back empty, so the catalogue is not asked again, but the built-in
    // resources are.
    if (handle->NotFoundInCatalog) co_return LoadFromResources(path, defaultPath, *handle);
    if (handle->CatalogOperation.Status() == LoadStatus::Succeeded) {
        LogCatalog(LogType::AssetFoundStatus, {path, "Succeeded"});
        co_return handle->CatalogOperation.Result();
    }

    LogCatalog(LogType::LoadLocationsAsync, {path});
    AssetLocations locations = co_await FindLocations({path});
    if (locations.empty()) {
        LogCatalog(LogType::LoadLocationsAsyncNotFound, {path});
        // This tries the built-in default as well, so the catalogue is searched for the default
        // path just when neither path is built in.
        if (const Template found = LoadFromResources(path, defaultPath, *handle)) co_return found;
        if (!defaultPath.empty() && defaultPath != path) {
            LogCatalog(LogType::LoadLocationsAsyncNotFoundWithPath, {path, defaultPath});
            locations = co_await FindLocations({defaultPath});
        }
    }
    // The address found and the path asked for travel separately. If "Units/a" is missing and the
    // default "Units/b" is found, "Units/b" is loaded but the record of "Units/a" receives it.
    if (!locations.empty()) co_return co_await LoadAt(locations.front()->PrimaryKey, path, progress, cancellation);

    LogCatalog(LogType::LoadLocationsAsyncFailed, {defaultPath.empty() ? path : defaultPath});
    // Spares later requests for this path both searches.
    handle->NotFoundInCatalog = true;
    co_return LoadFromResources(path, defaultPath, *handle);
}

// A failed search yields an empty list, the same as a key without a location, so callers need to
// handle one case. The result is taken out before the lookup is released.
Task<AssetLocations> ResourcesManager::FindLocations(Strings keys) {
    AssetLoad<AssetLocations> lookup = AssetCatalogue::Locations(std::move(keys));
    AssetLocations found;
    try {
        found = co_await lookup.Wait();
    } catch (const std::exception&) { // announced by the catalogue itself
    }
    lookup.Release();
    co_return found;
}

Task<ResourcesManager::Template> ResourcesManager::LoadAt(std::string realPath, std::string path,
                                                          Ref<PrewarmProgress> progress,
                                                          CancellationToken cancellation) {
    try {
        // The download is awaited before the load, and an exception from it skips the load.
        co_await CatalogDownloadAssetsAsync({realPath}, cancellation, true);
        co_return co_await CatalogLoadAsset(path, realPath, "", progress, cancellation);
    } catch (const CancelledError&) {
        // A cancellation is a warning and other failures are errors, but the caller gets an empty
        // template for both.
        _logger.Write(LogLevel::Warning, "LoadAssetRoutine cancelled. " + realPath);
    } catch (const std::exception&) {
        _logger.Write(LogLevel::Error, "Failed to Load asset", std::current_exception());
    }
    co_return Template();
}

Task<ResourcesManager::Template> ResourcesManager::CatalogLoadAsset(std::string requestedAddress,
                                                                    std::string realAddress, std::string label,
                                                                    Ref<PrewarmProgress> progress,
                                                                    CancellationToken cancellation) {
    CatalogRequest request{requestedAddress, realAddress, label, progress, cancellation};
    // In parallel mode the queue below is passed by, and requests may overlap.
    if (Feature::PrewarmAssetsInParallel()) co_return co_await CatalogLoadAssetInternalAsync(request, 1);
    // The first to see it ended goes next.
    while (_currentTaskRequest.IsPending()) co_await Frame::Next();
    // No co_await stands between the last check of the loop and this line. One put there would let
    // two waiters both find the queue free.
    _currentTaskRequest = CatalogLoadAssetInternalAsync(request, 1);
    co_return co_await _currentTaskRequest;
}

// Joins or starts the catalogue load for one request and waits for it. retryNumber begins at 1 and
// grows by one with each timeout until RetryCountMax.
Task<ResourcesManager::Template> ResourcesManager::CatalogLoadAssetInternalAsync(CatalogRequest request,
                                                                                 int32_t retryNumber) {
    LogCatalog(LogType::AssetRequest, {request.requestedAddress});
    const Ref<ResourceDownloadHandle> handle = ResourceDownloadHandle::GetHandle(request.requestedAddress);
    // A reference into the record, so an operation started below is seen by others who ask for the
    // same address.
    AssetLoad<Template>& operation = handle->CatalogOperation;
    _prewarmProfiler.RecordPrefabPrewarmStart(request.requestedAddress, request.label);
    if (operation.Status() == LoadStatus::Succeeded) {
        LogCatalog(LogType::AssetFound, {request.requestedAddress});
        // Recorded with 0 milliseconds, because the template was there before the request.
        _prewarmProfiler.RecordPrewarm(request.requestedAddress, request.label, 0,
                                       static_cast<bool>(operation.Result()));
        if (request.progress) request.progress->ProgressIncrement(request.realAddress);
        co_return operation.Result();
    }
    if (operation.IsValid() && operation.Status() == LoadStatus::None) {
        LogCatalog(LogType::AlreadyHasRequest, {request.realAddress});
    } else {
        // An operation that ended without success is given up before a new one takes its place in
        // the record.
        ResourceDownloadHandle::ReleaseValidResourceDownloadHandle(handle);
        operation = AssetCatalogue::Load<SceneObject>(request.realAddress);
        LogCatalog(LogType::NewRequest, {request.realAddress});
    }
    LogCatalog(LogType::WaitingForCatalog, {request.realAddress});
    SetStatsForNotPrewarmedObjects(request.requestedAddress, request.realAddress, request.label);

    bool isTimeout = false;
    // Counted for as long as this request waits, so that a cancelled one can see whether others
    // still need the operation.
    ++handle->CatalogUsers;
    try {
        co_await WaitForCatalog(handle, request);
    } catch (const TimeoutError&) {
        // Just noted here, since C++ allows no co_await inside a catch block; the retry follows
        // after the handlers.
        isTimeout = true;
    } catch (const CancelledError&) {
        _logger.Write(LogLevel::Warning, "The load was cancelled: " + request.realAddress);
    } catch (const std::exception&) {
        _logger.Write(LogLevel::Error, nullptr, "{0}, StackTrace = {1} ", ErrorMessage(std::current_exception()),
                      ErrorText(std::current_exception()));
    }
    // Has to come before TakeFromCatalog, which reads the count as the number of other waiters.
    --handle->CatalogUsers;
    if (!isTimeout) co_return TakeFromCatalog(*handle, request);

    // If RetryCountMax were 3, tries 1 and 2 would be repeated and the third would be the last.
    const bool isLast = retryNumber >= RetryCountMax;
    _logger.Write(isLast ? LogLevel::Error : LogLevel::Warning,
                  "The load timed out" + std::string(isLast ? ": " : " and is tried again: ") + request.realAddress);
    if (isLast) co_return Template();
    // Without this the next round would find the same operation still running and join it again.
    ResourceDownloadHandle::ReleaseValidResourceDownloadHandle(handle);
    co_return co_await CatalogLoadAssetInternalAsync(request, retryNumber + 1);
}

// The parameters are taken by value because a coroutine keeps them in its own frame, where they
// outlast the caller's variables across the waits.
Task<> ResourcesManager::WaitForCatalog(Ref<ResourceDownloadHandle> handle, CatalogRequest request) {
    // A copy, because the record's field can be released or replaced while this one waits.
    const AssetLoad<Template> operation = handle->CatalogOperation;
    if (PlatformHelper::IsWebGl) {
        // The time limit holds on this platform alone and is what leads to a retry. The request's
        // token is not passed to this wait; TakeFromCatalog looks at it afterwards.
        co_await operation.Wait().Within(TimeoutSec, TimeKind::Game);
        co_return;
    }
    // From here on the wait has no time limit. The outcome is not returned but read by
    // TakeFromCatalog from the token and the operation's status.
    const double start = Time::RealExact();
    (void)co_await operation.Wait(request.cancellation).Quietly();
    if (!Feature::TestServer()) co_return;
    // Seconds to milliseconds: 0.25 becomes 250.
    const double milliseconds = (Time::RealExact() - start) * 1000;
    _loadingProfiler.RecordPrefabPrewarm(request.realAddress, milliseconds);
    _prewarmProfiler.RecordPrewarm(request.requestedAddress, request.label, milliseconds,
                                   static_cast<bool>(operation.Result()));
}

// Turns the end of a wait into an answer and updates the record. It relies on the caller having
// taken itself off CatalogUsers.
ResourcesManager::Template ResourcesManager::TakeFromCatalog(ResourceDownloadHandle& handle,
                                                             const CatalogRequest& request) {
    // Others may wait for the same operation, or have its template already.
    if (request.cancellation.IsCancelled()) {
        // With two waiters, the first one cancelled still sees a count of 1 and leaves the record
        // alone. The record goes when nobody waits and it holds no template.
        if (handle.CatalogUsers == 0 && !handle.ObjectExists()) {
            ResourceDownloadHandle::RemoveHandle(request.requestedAddress);
        }
        return {};
    }
    LogCatalog(LogType::DoneForCatalog, {request.realAddress});
    if (handle.CatalogOperation.Status() != LoadStatus::Succeeded) {
        LogCatalog(LogType::LoadAssetAsyncFailed, {request.realAddress});
        // Emptied so that the next request starts a new load instead of meeting the failed one.
        ResourceDownloadHandle::ReleaseValidResourceDownloadHandle(&handle);
        return {};
    }
    const Template loaded = handle.CatalogOperation.Result();
    // The two differ when the default path was loaded in place of the requested one. The template
    // is then a replacement, and FromCache stays untouched.
    if (request.requestedAddress == request.realAddress) {
        handle.RequestedObject = loaded;
        handle.FromCache = true;
    } else {
        handle.ReplacementObject = loaded;
    }
    if (request.progress) request.progress->ProgressIncrement(request.realAddress);
    return loaded;
}

// Until this has run, failures announced by the catalogue do not reach the handler below.
void ResourcesManager::CatalogSubscribeToEvents() {
    AssetCatalogue::LoadFailed.Add(this, &ResourcesManager::ResourceManagerExceptionHandler);
}

// Rethrows the reason to learn its type. A null reason does nothing, and errors other than
// FileError end silently in the last handler.
static void TellOfFullDisk(const std::exception_ptr& reason) try {
    if (reason) std::rethrow_exception(reason);
} catch (const FileError& error) {
    static bool isTold = false; // Each bundle meets it again.
    // The mark is set just when the disk is full, as || stops at the first true operand. Other
    // file errors therefore don't use up the one notice.
    if (!error.IsOfFullDisk() || std::exchange(isTold, true)) return;
    const Ref<PopupParameters> popup = New<PopupParameters>();
    popup->title = GlobalConstants::HintsStrings::LowDiskSpacePopupTitle;
    popup->description = GlobalConstants::HintsStrings::LowDiskSpacePopupWarning;
    popup->wait_preloader_closed = true;
    // Not awaited, so the error handler returns without waiting for the popup.
    Holder::PopupsManager->ShowPopups({popup}).Forget();
} catch (...) {
}

// Sorts a failure by its type for the log and the statistics. The error must not be null, since
// std::rethrow_exception requires an exception.
void ResourcesManager::ResourceManagerExceptionHandler(std::string_view operation, std::exception_ptr error) {
    const std::string name(operation);
    try {
        std::rethrow_exception(error);
    } catch (const CancelledError&) {
        // A cancellation is logged as information and not counted in the statistics.
        _logger.Write(LogLevel::Information, "ResourceManagerExceptionHandler Operation Cancelled. " + name);
    } catch (const InvalidKeyError&) {
        _logger.Write(LogLevel::Warning, "ResourceManagerExceptionHandler Invalid Key. " + name);
        _statSender.AssetAddressablesErrorInvalidKey();
    } catch (const std::exception& other) {
        _logger.Write(LogLevel::Error, error,
                      "ResourceManagerExceptionHandler Unknown error. Message = {0}, StackTrace = {1}", other.what(),
                      name);
        // This case is known by its message text alone, so a change of that wording would move it
        // to the unknown errors.
        if (std::string_view(other.what()).find("Unable to write data") != std::string_view::npos) {
            _statSender.AssetAddressablesErrorUnableToWriteData();
            // The cause lies inside the catalogue's error, and just the program's own Error type
            // gives access to it.
            if (const auto* own = dynamic_cast<const Error*>(&other)) TellOfFullDisk(own->Inner());
        } else {
            _statSender.AssetAddressablesErrorUnknown();
        }
    }
}

} // namespace orvanta
