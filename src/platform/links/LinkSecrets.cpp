#include "platform/links/LinkSecrets.h"

#include "engine/base/text/Regex.h"

namespace orvanta {

std::string LinkSecrets::Masked(std::string_view text) {
    // The record of a long link, then the values of parameters, as a query or as JSON writes them.
    static const Regex record(R"(((?:/|%2f)s(?:/|%2f))[^\s"\\&?#]{16,})", /*anyCase=*/true);
    static const Regex parameter(
        R"x(\b((?:af_squad_invite|squad_invite|data|data_sign|uid)(?:=|%3d|\\?"\s*:\s*\\?"))[^&\s"\\}]+)x",
        /*anyCase=*/true);
    return parameter.Replace(record.Replace(text, "$1***"), "$1***");
}

} // namespace orvanta
