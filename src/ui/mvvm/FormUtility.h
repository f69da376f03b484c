/*
 * Declares a static helper that turns text into a CrystalType.
 */
#pragma once

namespace orvanta {

enum class CrystalType : int32_t;

class FormUtility {
public:
    static CrystalType ConvertStringToCrystalType(std::string_view text);
};

} // namespace orvanta
