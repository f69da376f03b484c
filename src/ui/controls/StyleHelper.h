#pragma once

#include "engine/base/Ref.h"

namespace orvanta {

class ZOBtnStyle;
class ZoFontStyle;

// Finds styles by the names that scripts and data give. A missing one is none, and is reported once.
class StyleHelper {
public:
    static constexpr std::string_view ButtonStylePath = "ButtonStyles", FontStylePath = "FontStyles";

    // What all users share:
    static Handle<ZOBtnStyle> GetButtonStyleResource(std::string_view name);
    static Handle<ZoFontStyle> GeFontStyleResource(std::string_view name);
    // A copy, which the caller owns:
    static Handle<ZOBtnStyle> GetButtonStyle(std::string_view name);
    static Handle<ZoFontStyle> GetFontStyle(std::string_view name);
};

} // namespace orvanta
