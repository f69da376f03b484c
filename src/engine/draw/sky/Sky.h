// The sky, and the light that comes from all around.
#pragma once

#include "engine/draw/Lighting.h"
#include "engine/draw/shaders/ShaderPrelude.h"

namespace orvanta {

class Sky {
public:
    static const Mesh& Cube(); // around the camera; the sky's shader puts it behind everything
    static void FillAmbient(FrameBlock& frame);
    static const Texture* Reflection();

private:
    struct Colors {
        Color Above, Around, Below;
    };
    static const Colors& MeanColors(); // of the sky's material, found when it changes
    static Colors FindMeanColors(const Material& sky);
};

} // namespace orvanta
