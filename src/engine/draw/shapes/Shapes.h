// Meshes from models in words. A corner's alpha says how open it lies, its second uv whether it glows and whether it
// takes the colour of its side. Bone 0 is the model itself, the others are its joints in order.
#pragma once

#include "engine/draw/Fwd.h"

namespace orvanta {

class Shapes {
public:
    // `name` is for mistakes: FormatError tells file and line. Included files ship with the program or come from an
    // open bundle.
    static void Build(std::string_view text, std::string_view name, Mesh& into);
};

} // namespace orvanta
