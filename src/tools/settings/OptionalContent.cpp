/*
 * Measures, downloads and clears the content named by the prewarming lists. The labels are read on
 * first use and then shared by the size queries and the download. Settings parts are held by
 * handles, since a window may close during a wait, while _download belongs to the object and keeps
 * a second download from starting.
 */
#include "tools/settings/OptionalContent.h"

#include "app/managers/MessagesManager.h"
#include "assets/prewarm/PrewarmDataHolder.h"
#include "assets/resources/ResourcesManager.h"
#include "core/services/StaticDependenciesHolder.h"
#include "core/settings/PlatformHelper.h"
#include "engine/scene/Resources.h"
#include "localisation/L10N.h"
#include "ui/settings/ContentSettingsPart.h"

namespace orvanta {

const std::vector<std::string>& OptionalContent::AllLables() {
    // Only a list with labels is kept. If the holder is missing or names nothing, the next call
    // tries to load it again.
    if (!_allLabels.empty()) return _allLabels;
    if (const auto* lists = Resources::Load<PrewarmDataHolder>("PrewarmDataHolder"))
        for (const PrewarmUnit& unit : lists->Units) _allLabels.push_back(unit.Name);
    return _allLabels;
}

Task<bool> OptionalContent::ShowSizes(Handle<ContentSettingsPart> part, CancellationToken token) {
    // False lets the caller keep the content section hidden.
    if (AllLables().empty()) co_return false;
    const auto sizes = co_await _resourcesManager.GetDownloadSizeAndAllSizeCatalogAssetsAsync(AllLables()).With(token);
    if (part) part->InitContent({sizes.Total, sizes.ToDownload, !PlatformHelper::IsWebGl});
    co_return true;
}

Task<> OptionalContent::DownloadAllLabels(Handle<ContentSettingsPart> part, CancellationToken token) {
    if (AllLables().empty() || _download.IsPending()) co_return;
    // Zero bytes to fetch means that everything is here already, so the player gets a message and
    // no download.
    if (co_await _resourcesManager.GetDownloadSizeCatalogAssetsAsync(AllLables()).With(token) == 0)
        co_return StaticDependenciesHolder::MessagesManager->ShowMessage(
            L10N::GetLocalizedL10NInfo("settings_all_is_downloaded"), MessageDetailsType::Normal);
    // Two quick presses can both pass the first check while the size is being asked for. There is
    // no wait between this check and the assignment, so only one of them starts the download.
    if (_download.IsPending()) co_return; // He has pressed twice.
    _download = _resourcesManager.CatalogDownloadAssetsAsync(AllLables(), token, /*showSpinner=*/true);
    co_await _download.With(token);
    // The size is asked for again and not taken as zero, so the part shows what is really left.
    co_await UpdateDownloadSize(part, token);
}

Task<> OptionalContent::UpdateDownloadSize(Handle<ContentSettingsPart> part, CancellationToken token) {
    const int64_t left = co_await _resourcesManager.GetDownloadSizeCatalogAssetsAsync(AllLables()).With(token);
    if (part) part->UpdateDownloadSize(left);
}

void OptionalContent::Remove() {
    _resourcesManager.CatalogClearDependencyCache();
}

} // namespace orvanta
