#pragma once

#include "engine/base/Ref.h"

namespace orvanta {

class ZOBtnStyle;
class ZoFontStyle;

// Finds styles by the names that scripts and data give. A missing one is none, and is reported once.
class StyleHelper {
public:
    static constexpr std::string_view ButtonStylePath = "ButtonStyles", FontStylePath = "FontStyles";

    static Handle<ZOBtnStyle> GetButtonStyleResource(std::string_view name); // All users share these two.
    static Handle<ZoFontStyle> GeFontStyleResource(std::string_view name);
    static Handle<ZOBtnStyle> GetButtonStyle(std::string_view name); // These two give a copy, which the caller owns.
    static Handle<ZoFontStyle> GetFontStyle(std::string_view name);
};

} // namespace orvanta
