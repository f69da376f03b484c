#pragma once

#include "engine/scene/Component.h"

namespace orvanta {

class BuilderMusicController : public Component { // the same for the base
public:
    void Play() {}
    void Stop() {}
};

} // namespace orvanta
