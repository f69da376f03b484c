#pragma once

#include "engine/base/Maths.h"

namespace orvanta {

class MasterAudioHelper { // sounds by name
public:
    static bool SoundEnabledAndExists(std::string_view name);
    static void Play3DSound(std::string_view name, const Vector3& position);
    static void Play2DSound(std::string_view soundName); // of the interface; unknown names are silent
    static void Play2DSound(std::string_view pref, std::string_view name);
};

} // namespace orvanta
