#pragma once

#include "assets/prewarm/PrewarmDataHolder.h"
#include "engine/base/Event.h"
#include "engine/scene/Component.h"
#include "engine/scene/assets/AssetCatalogue.h"

namespace orvanta {

class AudioClip;

class ZoAudioClip : public Component { // one of the clips that a sound chooses from, loaded when it is needed
public:
    static constexpr std::string_view SOUND_PATH = "Sounds";
    static constexpr float LoadTimeout = 20; // seconds of game time
    inline static Event<ZoAudioClip&> ClipLoadedEvent;

    ~ZoAudioClip() override;
    void OnRemoved() override;

    Handle<AudioClip> clip;                  // none while it is not loaded
    AssetReference<AudioClip> clipReference; // where it comes from; else by its name below "Sounds"
    std::string clip_name;
    float volume = 1;
    std::optional<MapState> LoadedForMapState; // the kind of map that it was loaded for

    // Several callers share one load. The callback runs when a load has ended, also without a clip; never when the
    // clip was there before.
    Task<> LoadAsync(Callback<void()> cb, MapState mapState);
    void Release();

private:
    Task<> Load(Callback<void()> cb, MapState mapState);
    AssetLoad<Handle<AudioClip>> StartLoad();

    AssetLoad<Handle<AudioClip>> _asyncOperationHandle;
    bool _isLoading = false;
    CancellationSource _cts; // of the load in progress
    BOOST_DESCRIBE_CLASS(ZoAudioClip, (Component), (clip, clipReference, clip_name, volume), (), ())
};

} // namespace orvanta
