// What renderers without any material are drawn with.
#pragma once

#include "engine/draw/Fwd.h"

namespace orvanta {

class PlainLook {
public:
    static Material* Transparent(); // picture and vertex colour, blended by their alpha; none without its shader
};

} // namespace orvanta
