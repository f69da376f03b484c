#pragma once

#include "engine/base/Value.h"

namespace orvanta {

// The one list of what no log line may show: whoever logs a request, a record, an answer or a command asks here first.
class LogSecrets {
public:
    // By the name of the member: tokens, passwords, keys, signatures, session ids, in any letter case.
    static bool IsSecret(std::string_view key);
    static std::string Hinted(std::string_view secret); // enough of its end to tell it from another

    // JSON of the tree with "***" in place of secret members, and of every other text that repeats the value of one: a
    // command's variables copy values under other names.
    static std::string ToLogText(const Value& tree);
    static std::string ToLogText(const Value& tree, std::span<const std::string> secretValues);
    static std::vector<std::string> SecretValuesOf(const Value& tree);

    // A text with "***" in place of every one of the values.
    static std::string Masked(std::string_view text, std::span<const std::string> secretValues);
};

} // namespace orvanta
