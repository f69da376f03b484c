/*
 * Registers the three component types through static objects and defines their virtual destructors
 * out of line.
 */
#include "render/pools/SceneMarks.h"

#include "engine/scene/Fields.h"

namespace orvanta {

static const Registered<Placeholder> registeredPlaceholder;
static const Registered<Root> registeredRoot;
static const Registered<SoundTrackManager> registeredSoundTracks;

Placeholder::~Placeholder() = default;
Root::~Root() = default;
SoundTrackManager::~SoundTrackManager() = default;

} // namespace orvanta
