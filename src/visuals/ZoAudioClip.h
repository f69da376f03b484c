#pragma once

#include "assets/PrewarmDataHolder.h"
#include "engine/base/Event.h"
#include "engine/scene/Component.h"

namespace orvanta {

class AudioClip;

class ZoAudioClip : public Component { // one of the clips that a sound chooses from, loaded when it is needed
public:
    inline static Event<ZoAudioClip&> ClipLoadedEvent;
    Handle<AudioClip> clip;                    // none while it is not loaded
    std::optional<MapState> LoadedForMapState; // the kind of map that it was loaded for
    void Release();
};

} // namespace orvanta
