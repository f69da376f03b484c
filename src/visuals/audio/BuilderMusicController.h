#pragma once

#include "engine/scene/Component.h"

namespace orvanta {

// Does the same for the base.
class BuilderMusicController : public Component {
public:
    void Play() {}
    void Stop() {}
};

} // namespace orvanta
