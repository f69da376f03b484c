#include "engine/base/text/Strings.h"
#include "engine/outside/ScriptHost.h"
#include "engine/scene/SceneObject.h"
#include "engine/world/AudioMixer.h"
#include "practice/journey/JourneyWords.h"
#include "render/pools/ObjectsPool.h"
#include "visuals/audio/ZoAudioManager.h"

namespace orvanta {

// The effects and bullets that are out of their pools, by name. Objects and forms have a folder of their own.
static std::string EffectsInUse() {
    std::vector<std::string> names = ObjectsPool::instance().GetObjectsTakenCodes();
    std::erase_if(names, [](const std::string& name) {
        return name.find('/') != name.npos && !name.starts_with("Effects/") && !name.starts_with("Bullets/");
    });
    return Strings::Join(" ", names);
}

static const JourneyWords words([](ScriptHost& script) {
    script.SetFunction("effects_in_use", [] { return EffectsInUse(); });
    script.SetFunction("sounds_in_use", [] { return ZoAudioManager::GetCurrentlyPlayingSounds(); });
    script.SetFunction("scene_is_silent", [] {
        const auto* audio = SceneObject::FindComponent<ZoAudioManager>(Search::ActiveOnly);
        return audio && audio->LoPrioritySoundsMixerGroup->Gain() == 0;
    });
});

} // namespace orvanta
