#pragma once

#include "engine/base/Task.h"
#include "engine/scene/Component.h"

namespace orvanta {

class PrewarmProgress;
enum class MapState : int32_t;

struct SoundPrewarmData {
    std::string SoundGroupName;
    orvanta::MapState MapState{};
};

class ZoAudioManager : public Component { // the game's sounds, by group
public:
    Task<> PrewarmSoundsAsync(std::vector<SoundPrewarmData> sounds, Ref<PrewarmProgress> progress);
    void PlaySound2D(std::string_view name, std::string_view mixerGroup = {}, int32_t clipIndex = -1); // -1: the default
};

} // namespace orvanta
