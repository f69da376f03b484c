#pragma once

namespace orvanta {

class Guid {
public:
    static Guid Create(); // from the system's secure source
    std::span<const uint8_t, 16> Bytes() const { return _bytes; }
    std::string ToText() const; // 36 characters, lower case, hyphens

private:
    std::array<uint8_t, 16> _bytes{};
};

} // namespace orvanta
