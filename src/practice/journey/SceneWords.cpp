/*
 * Gives journeys one word, scene_plays, which asks the fly-by at each call whether a cutscene is
 * playing.
 */
#include "core/services/StaticDependenciesHolder.h"
#include "engine/outside/ScriptHost.h"
#include "practice/journey/JourneyWords.h"
#include "visuals/camera/FlyBy.h"

namespace orvanta {

static const JourneyWords words([](ScriptHost& script) {
    script.SetFunction("scene_plays", [] { return StaticDependenciesHolder::FlyBy->CutsceneIsPlaying(); });
});

} // namespace orvanta
