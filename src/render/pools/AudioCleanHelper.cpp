/*
 * Collects the sound clips that are reported as loaded while it listens, and releases them
 * together on Dispose. Dispose stops listening first and then takes the list out, so a second call
 * finds nothing to do.
 */
#include "render/pools/AudioCleanHelper.h"

#include "config/Feature.h"
#include "core/log/zoLog.h"
#include "core/services/StaticDependenciesHolder.h"
#include "engine/world/AudioClip.h"
#include "engine/world/AudioSource.h"
#include "visuals/audio/ZoAudioClip.h"
#include "visuals/audio/ZoAudioManager.h"

namespace orvanta {

AudioCleanHelper::AudioCleanHelper() {
    if (Feature::CleanAudioClips()) ZoAudioClip::ClipLoadedEvent.Add(this, &AudioCleanHelper::OnClipLoaded);
}
AudioCleanHelper::~AudioCleanHelper() = default;

void AudioCleanHelper::OnClipLoaded(ZoAudioClip& clip) {
    if (std::find(_zoAudioClips.begin(), _zoAudioClips.end(), &clip) == _zoAudioClips.end())
        _zoAudioClips.emplace_back(&clip);
}

void AudioCleanHelper::Dispose() {
    ZoAudioClip::ClipLoadedEvent.Remove(this, &AudioCleanHelper::OnClipLoaded);
    const auto loaded = std::exchange(_zoAudioClips, {});
    if (loaded.empty()) return;
    try {
        Release(loaded);
    } catch (const std::exception&) {
        zoLog::Error(this, "", std::current_exception());
    }
}

void AudioCleanHelper::Release(const std::vector<Handle<ZoAudioClip>>& loaded) const {
    // Without a manager the list of sources is empty, and the clips are still released.
    const ZoAudioManager* manager = StaticDependenciesHolder::AudioManager.Get();
    const std::vector<AudioSource*> sources =
        manager ? manager->GetSceneObject().GetComponentsBelow<AudioSource>(Search::ActiveOnly)
                : std::vector<AudioSource*>();
    for (const Handle<ZoAudioClip>& sound : loaded) {
        // A clip loaded for both map states is kept, as it is needed beyond this one.
        if (!sound || sound->LoadedForMapState == MapState::Both) continue;
        // Sources found holding the clip let go of it before the release, so that they do not keep
        // pointing at a released sound.
        for (AudioSource* source : sources)
            if (source->Clip() && source->Clip() == sound->clip) source->SetClip(nullptr);
        sound->Release();
    }
}

} // namespace orvanta
