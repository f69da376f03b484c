// The sky, and the light that comes from all around.
#pragma once

#include "engine/draw/Lighting.h"
#include "engine/draw/shaders/ShaderPrelude.h"

namespace orvanta {

class Sky {
public:
    // Stands around the camera, and the sky's shader puts it behind everything.
    static const Mesh& Cube();
    static void FillAmbient(FrameBlock& frame);
    static const Texture* Reflection();

private:
    struct Colors {
        Color Above, Around, Below;
    };
    // Gives those of the sky's material, found when it changes.
    static const Colors& MeanColors();
    static Colors FindMeanColors(const Material& sky);
};

} // namespace orvanta
