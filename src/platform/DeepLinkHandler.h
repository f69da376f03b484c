#pragma once

namespace orvanta {

class DeepLinkHandler {
public:
    void Initialize(); // handles the address that the program was started with, and later ones
};

} // namespace orvanta
