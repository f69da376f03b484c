/*
 * Follows one asset download and tells the loading screen's status line how far it is.
 */
#pragma once

#include "engine/base/Ref.h"
#include "engine/base/tasks/Task.h"
#include "engine/scene/assets/AssetCatalogue.h"

namespace orvanta {

class LoadingProgressState;

class DownloadProgress : public RefCounted { // megabytes of one download, in the status line
public:
    explicit DownloadProgress(LoadingProgressState& preloader) : _preloader(preloader) {}
    void TrackProgress(AssetLoad<bool> operation);

private:
    Task<> Update();
    void Show(const std::string& done);

    // Held by reference, so it has to outlive this object.
    LoadingProgressState& _preloader;
    AssetLoad<bool> _handle;
    // Formatted once, when tracking begins.
    std::string _totalMbBytes;
};

} // namespace orvanta
