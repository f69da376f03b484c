#pragma once

#include "engine/base/tasks/Task.h"
#include "engine/scene/Component.h"
#include "engine/scene/assets/AssetCatalogue.h"

namespace orvanta {

class AudioClip;

class ZoMusicClip : public Component { // a track of the playlist above it
public:
    ~ZoMusicClip() override;

    Handle<AudioClip> clip; // none while it is not loaded
    AssetReference<AudioClip> clipReference;
    float volume = 1;
    int32_t numberOfPlays = 1; // in a row, before the next track
    bool loop = false;         // for ever; like the number, only where tracks play in order
    int32_t currentPlay = 1;

    void LoadAsync(Callback<void()> cb); // called when a load has ended well; not for a clip that was there before
    Task<> LoadAsync();
    void Release();

private:
    Task<> Load(Callback<void()> cb);
    BOOST_DESCRIBE_CLASS(ZoMusicClip, (Component), (clip, clipReference, volume, numberOfPlays, loop), (), ())
};

} // namespace orvanta
