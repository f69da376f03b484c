#pragma once

#include "engine/base/text/Format.h"

namespace orvanta {

// For formats of translators, servers and players: one that does not fit its values is shown as it stands.
inline std::string FormatListOrAsIs(std::string_view format, std::span<const FormatArg> args) {
    std::string text;
    return TryFormatList(text, format, args) ? text : std::string(format);
}

template <class... Args> std::string FormatOrAsIs(std::string_view format, const Args&... args) {
    std::string text;
    return TryFormat(text, format, args...) ? text : std::string(format);
}

} // namespace orvanta
