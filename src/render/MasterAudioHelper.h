#pragma once

namespace orvanta {

class MasterAudioHelper { // sounds by name
public:
    static void Play2DSound(std::string_view soundName); // of the interface; unknown names are silent
    static void Play2DSound(std::string_view pref, std::string_view name);
};

} // namespace orvanta
