#pragma once

#include "engine/scene/Component.h"

namespace orvanta {

class ZoAudioSource : public Component { // plays one sound after the other
public:
    void Stop(bool forceRelease);
    void Release(); // back to the audio manager
};

class ZoPlaylist : public Component {}; // pieces of music, one after the other

} // namespace orvanta
