#pragma once

namespace orvanta {

// A switch of the debug menu that is kept between runs.
class StoredSwitch {
public:
    enum class Servers : uint8_t { Test, All }; // on other servers it reads as off
    explicit constexpr StoredSwitch(std::string_view key, Servers servers = Servers::Test)
        : _key(key)
        , _servers(servers) {}
    operator bool() const;
    void Set(bool isOn) const;
    void Flip() const { Set(!*this); }

private:
    std::string_view _key;
    Servers _servers;
};

} // namespace orvanta
