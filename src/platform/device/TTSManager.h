#pragma once

#include <string_view>

namespace orvanta {

class TTSManager { // speaks the lines of dialogues
public:
    void LoadClipAndPlay(std::string_view text, std::string_view profile, std::string_view code);
    void StopLoadingAndPlaying();
};

} // namespace orvanta
