// Simple bodies for content that is made without a modelling program.
#pragma once

#include "engine/draw/Fwd.h"

namespace orvanta {

class Dictionary;

class MeshShapes {
public:
    // One shape, or a list of them under "Shapes", merged. FormatError when it is none.
    static void Build(const Dictionary& from, Mesh& into);
};

} // namespace orvanta
