/*
 * Loads one audio clip on demand and gives it back. LoadAsync lets one load run at a time, Load
 * does the work, and Release may come in the middle of it: it cancels _cts, and Load checks for
 * that after its wait. LoadedForMapState is set only together with a clip.
 */
#include "visuals/audio/ZoAudioClip.h"

#include "assets/resources/ResourcesManager.h"
#include "core/log/zoLog.h"
#include "core/settings/PlatformHelper.h"
#include "engine/base/tasks/Frame.h"
#include "engine/base/text/Format.h"
#include "engine/scene/Fields.h"
#include "engine/world/AudioClip.h"

namespace orvanta {

static const Registered<ZoAudioClip> registered;

ZoAudioClip::~ZoAudioClip() = default;

void ZoAudioClip::OnRemoved() {
    Release();
}

Task<> ZoAudioClip::LoadAsync(Callback<void()> cb, MapState mapState) {
    if (PlatformHelper::IsReplayChecker || clip) co_return;
    if (_isLoading) {
        co_await Frame::Until([this] { return !_isLoading; });
        cb();
        co_return;
    }
    // Clears _isLoading however the coroutine ends, also by an exception; those who wait above
    // would otherwise never go on.
    struct Loading {
        bool& Is;
        ~Loading() { Is = false; }
    } const loading{_isLoading = true};
    co_await Load(std::move(cb), mapState);
}

// The reference wins over the name; with neither, the empty handle leaves clip null, and the
// callback still comes.
AssetLoad<Handle<AudioClip>> ZoAudioClip::StartLoad() {
    if (clipReference.KeyIsValid()) return clipReference.Load();
    if (clip_name.empty()) return {};
    return AssetCatalogue::Load<AudioClip>(std::string(SOUND_PATH) + "/" + clip_name);
}

Task<> ZoAudioClip::Load(Callback<void()> cb, MapState mapState) {
    // The local copy is needed because Release empties _cts.
    const CancellationSource cts = _cts = CancellationSource::Create();
    // This is the handle of a load that gave nothing.
    _asyncOperationHandle.Release();
    LoadedForMapState.reset();
    _asyncOperationHandle = StartLoad();
    try {
        if (_asyncOperationHandle.IsValid()) {
            const Task<Handle<AudioClip>> load = _asyncOperationHandle.Wait(cts.Token());
            clip = co_await load.Within(LoadTimeout, TimeKind::Game);
        }
        // The clip was given back meanwhile.
        if (cts.IsCancelled()) {
            Release();
            co_return;
        }
        if (clip) {
            ResourcesManager::SetStatsForNotPrewarmedAudio(clip->Name());
            LoadedForMapState = mapState;
            // A std::exception out of a listener lands in the catch below and gives the clip back.
            ClipLoadedEvent(*this);
        }
    } catch (const TimeoutError&) {
        zoLog::Warn(this, Format("Failed to load AudioClip => stopped by timeout: {0}",
                                 ErrorMessage(std::current_exception())));
        Release();
    } catch (const std::exception&) {
        zoLog::Error(this, Format("Failed to load AudioClip: {0}", ErrorMessage(std::current_exception())));
        Release();
    }
    _cts = {};
    // Called after a failure too, so the callback has to look at clip.
    cb();
}

void ZoAudioClip::Release() {
    std::exchange(_cts, {}).Cancel();
    clip = nullptr;
    LoadedForMapState.reset();
    _asyncOperationHandle.Release();
    _asyncOperationHandle = {};
}

} // namespace orvanta
