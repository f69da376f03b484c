// Materials and value names that every canvas draws with.
#pragma once

#include "engine/base/Ref.h"

namespace orvanta {

class Material;

class InterfaceLooks {
public:
    // Serves pictures and plain colours.
    static Handle<Material> Default();
    // Draws letters from distance fields.
    static Handle<Material> Letters();
    // Leaves nothing but its outline in the stencil.
    static Handle<Material> Shape();

    static const int32_t MainTexture, ClipBox, ClipSoftness, GroupAlpha;
};

} // namespace orvanta
