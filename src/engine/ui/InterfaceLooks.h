// Materials and value names that every canvas draws with.
#pragma once

#include "engine/base/Ref.h"

namespace orvanta {

class Material;

class InterfaceLooks {
public:
    static Handle<Material> Default(); // pictures and plain colours
    static Handle<Material> Letters(); // distance fields
    static Handle<Material> Shape();   // leaves nothing but its outline in the stencil

    static const int32_t MainTexture, ClipBox, ClipSoftness, GroupAlpha;
};

} // namespace orvanta
