/*
 * Plays a sound in three parts, where the caller times the change from one to the next. Nothing is
 * started once the transform is gone, and the destructor stops a loop that still runs.
 */
#include "visuals/audio/LoopSoundHelper.h"

#include "render/pools/MasterAudioHelper.h"
#include "visuals/audio/ZoAudioSource.h"

namespace orvanta {

LoopSoundHelper::LoopSoundHelper(std::string start, std::string loop, std::string end, Transform& transform,
                                 bool isForUI)
    : _start(std::move(start))
    , _loop(std::move(loop))
    , _end(std::move(end))
    , _transform(&transform)
    , _isForUI(isForUI) {}

LoopSoundHelper::~LoopSoundHelper() {
    Dispose();
}

void LoopSoundHelper::Play(const std::string& name) const {
    if (name.empty() || !_transform) return;
    if (_isForUI)
        MasterAudioHelper::Play2DSound(name);
    else
        MasterAudioHelper::Play3DSound(name, _transform->Position());
}

void LoopSoundHelper::PlayLoopSound() {
    // A second call replaces the running loop instead of laying another over it.
    Dispose();
    if (!_transform) return;
    _isWorking = true;
    if (!_loop.empty()) _source = MasterAudioHelper::Play3DSoundAndGetSoundPtr(_loop, *_transform);
}

void LoopSoundHelper::StopLoopSound() {
    // The end goes first, since Dispose clears _isWorking; a second stop is therefore silent.
    if (_isWorking) Play(_end);
    Dispose();
}

void LoopSoundHelper::Dispose() {
    _isWorking = false;
    if (ZoAudioSource* source = std::exchange(_source, {}).Get()) MasterAudioHelper::StopSoundByPtr(source);
}

} // namespace orvanta
