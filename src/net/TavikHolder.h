#pragma once

namespace orvanta {

class TavikHolder { // the player's remote key-value store
public:
    void UpdateWebAuth(std::string_view token);
};

} // namespace orvanta
