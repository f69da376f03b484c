#pragma once

namespace orvanta {

// Holds 32 names for the whole program, read from content.
class Layers {
public:
    // Gives -1 when the name is unknown.
    static int32_t Index(std::string_view name);
    // Gives "" for one without name.
    static std::string_view Name(int32_t index);
    // Unknown names add nothing.
    static int32_t Mask(std::initializer_list<std::string_view> names);
};

} // namespace orvanta
