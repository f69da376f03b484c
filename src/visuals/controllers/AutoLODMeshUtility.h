#pragma once

#include "engine/draw/Fwd.h"

namespace orvanta {

class AutoLODMeshUtility {
public:
    static void Smooth2FlatShading(Mesh& mesh); // Each triangle gets three vertices of its own.
};

} // namespace orvanta
