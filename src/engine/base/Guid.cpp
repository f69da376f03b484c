/*
 * Draws random identifiers from the system and writes them as hyphenated hex text.
 */
#include "engine/base/Guid.h"

#include "engine/base/Bytes.h"
#include "engine/base/Error.h"

#include <unistd.h>

namespace orvanta {

Guid Guid::Create() {
    Guid guid;
    if (getentropy(guid._bytes.data(), guid._bytes.size()) != 0)
        throw InvalidOperationError("No source of random bytes");
    // Version 4 means a random one.
    guid._bytes[6] = (guid._bytes[6] & 0x0F) | 0x40;
    // The top two bits become 10, the standard variant: 0xFF turns into 0xBF.
    guid._bytes[8] = (guid._bytes[8] & 0x3F) | 0x80;
    return guid;
}

std::string Guid::ToText() const {
    std::string text = ToHex(_bytes);
    // From the back, so that no hyphen shifts a place still to come.
    for (size_t place : {20, 16, 12, 8}) text.insert(place, 1, '-');
    return text;
}

} // namespace orvanta
