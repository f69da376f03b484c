/*
 * Flattens text in two regex passes, where a \r\n pair becomes one space, not two.
 */
#include "core/values/LineBreaks.h"

#include "engine/base/text/Regex.h"

namespace orvanta {

std::string OnOneLine(std::string_view text) {
    static const Regex lineBreak(R"(\r\n?|\n)"), others(R"(\r|\t)");
    return others.Replace(lineBreak.Replace(text, " "), "");
}

} // namespace orvanta
