#pragma once

namespace orvanta {

class Layers { // 32 names for the whole program, read from content
public:
    static int32_t Index(std::string_view name);                        // -1 when unknown
    static std::string_view Name(int32_t index);                        // "" when unnamed
    static int32_t Mask(std::initializer_list<std::string_view> names); // unknown names add nothing
};

} // namespace orvanta
