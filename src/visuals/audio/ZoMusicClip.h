#pragma once

#include "engine/base/tasks/Task.h"
#include "engine/scene/Component.h"
#include "engine/scene/assets/AssetCatalogue.h"

namespace orvanta {

class AudioClip;

class ZoMusicClip : public Component {
public:
    ~ZoMusicClip() override;

    Handle<AudioClip> clip;
    AssetReference<AudioClip> clipReference;
    float volume = 1;
    // Counts the plays in a row, before the next track.
    int32_t numberOfPlays = 1;
    // The track plays for ever. Like the number, this only counts where tracks play in order.
    bool loop = false;
    int32_t currentPlay = 1;

    // The callback hears that a load has ended well, but not of a clip that was there before.
    void LoadAsync(Callback<void()> cb);
    Task<> LoadAsync();
    void Release();

private:
    Task<> Load(Callback<void()> cb);
    BOOST_DESCRIBE_CLASS(ZoMusicClip, (Component), (clip, clipReference, volume, numberOfPlays, loop), (), ())
};

} // namespace orvanta
