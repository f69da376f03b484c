#pragma once

namespace orvanta {

class Guid {
public:
    // The bytes come from the system's secure source.
    static Guid Create();
    std::span<const uint8_t, 16> Bytes() const { return _bytes; }
    // Gives 36 characters in lower case, with hyphens.
    std::string ToText() const;

private:
    std::array<uint8_t, 16> _bytes{};
};

} // namespace orvanta
