#pragma once

namespace orvanta {

class Tavik;
class TavikHolder { // the player's remote key-value store
public:
    Tavik& GetTavik();
    void UpdateWebAuth(std::string_view token);
};

} // namespace orvanta
