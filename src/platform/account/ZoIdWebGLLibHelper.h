#pragma once

#include "engine/base/tasks/Task.h"

namespace orvanta {

class ZoIdWebGLLibHelper { // what the web page with the player's account offers
public:
    Task<> Initialize();
    std::string ZoIdLocale; // the portal's language, as a locale of the game; "" elsewhere
    bool SupportDialogsDisabled() const;
    std::string GetInternalLocale(std::string_view portalLanguage) const; // "" for one that the game lacks
    bool IsWebGlOnMobile() const;
    Task<bool> ValidateText(std::string text, CancellationToken token); // It gives false for forbidden words.
};

} // namespace orvanta
