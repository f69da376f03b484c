#pragma once

#include "engine/scene/Component.h"

namespace orvanta {

class BuilderMusicController : public Component { // told when the base's music begins and ends; it plays none itself
public:
    void Play() {}
    void Stop() {}
};

} // namespace orvanta
