#pragma once

namespace orvanta {

// Texts in the player's language.
class L10N {
public:
    static std::string Empty(); // marks a missing text: visible on test servers, else ""
    static std::string GetLocalizedL10NInfo(std::string_view key, bool returnGenetiveIfExists = false,
                                            bool keyIfNotFound = false);
};

} // namespace orvanta
