// What renderers without any material are drawn with.
#pragma once

#include "engine/draw/Fwd.h"

namespace orvanta {

class PlainLook {
public:
    // Shows picture and vertex colour, blended by their alpha. There is none without its shader.
    static Material* Transparent();
};

} // namespace orvanta
