#pragma once

namespace orvanta {

class TextHelper {
public:
    static std::string GetValueWithGoldenPassTagCheck(std::string_view name); // golden when the player has earned it
};

} // namespace orvanta
