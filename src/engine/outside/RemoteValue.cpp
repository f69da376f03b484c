/*
 * Reads a text as a truth value, a number or bytes without raising on unsuitable text: a word
 * outside the list is false, and a number that does not parse is 0.
 */
#include "engine/base/text/Strings.h"
#include "engine/outside/Analytics.h"

namespace orvanta {

bool RemoteValue::BooleanValue() const {
    static const std::set<std::string, std::less<>> yes = {"1", "true", "t", "yes", "y", "on"};
    return yes.contains(Strings::Lower(Text));
}

int64_t RemoteValue::LongValue() const {
    return Strings::ParseLong(Text).value_or(0);
}

double RemoteValue::DoubleValue() const {
    return Strings::ParseDouble(Text).value_or(0);
}

Bytes RemoteValue::ByteArrayValue() const {
    return Bytes(Text.begin(), Text.end());
}

} // namespace orvanta
