#pragma once

#include "assets/prewarm/PrewarmDataHolder.h"
#include "engine/base/Event.h"
#include "engine/scene/Component.h"
#include "engine/scene/assets/AssetCatalogue.h"

namespace orvanta {

class AudioClip;

// Is one of the clips that a sound chooses from, loaded when it is needed.
class ZoAudioClip : public Component {
public:
    static constexpr std::string_view SOUND_PATH = "Sounds";
    // Counts seconds of game time.
    static constexpr float LoadTimeout = 20;
    inline static Event<ZoAudioClip&> ClipLoadedEvent;

    ~ZoAudioClip() override;
    void OnRemoved() override;

    Handle<AudioClip> clip;
    // The clip comes from here, or else by its name from below "Sounds".
    AssetReference<AudioClip> clipReference;
    std::string clip_name;
    float volume = 1;
    std::optional<MapState> LoadedForMapState;

    // Several callers share one load. The callback runs when a load has ended, also without a clip; never when the
    // clip was there before.
    Task<> LoadAsync(Callback<void()> cb, MapState mapState);
    void Release();

private:
    Task<> Load(Callback<void()> cb, MapState mapState);
    AssetLoad<Handle<AudioClip>> StartLoad();

    AssetLoad<Handle<AudioClip>> _asyncOperationHandle;
    bool _isLoading = false;
    CancellationSource _cts;
    BOOST_DESCRIBE_CLASS(ZoAudioClip, (Component), (clip, clipReference, clip_name, volume), (), ())
};

} // namespace orvanta
