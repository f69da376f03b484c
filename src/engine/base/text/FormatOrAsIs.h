#pragma once

#include "engine/base/text/ContainedText.h"
#include "engine/base/text/Format.h"

namespace orvanta {

// For formats of translators, servers and players: one that does not fit its values is shown as it stands.
inline std::string FormatListOrAsIs(std::string_view format, std::span<const FormatArg> args) {
    std::string text;
    return TryFormatList(text, format, args) ? text : std::string(format);
}

template <class T> decltype(auto) Contained(const T& value) {
    if constexpr (std::is_convertible_v<const T&, std::string_view>)
        return ContainedText(value);
    else
        return (value);
}

template <class... Args> std::string FormatOrAsIs(std::string_view format, const Args&... args) {
    std::string text;
    return TryFormat(text, format, Contained(args)...) ? text : std::string(format);
}

} // namespace orvanta
