#pragma once

namespace orvanta {

class L10N {
public:
    static std::string GetLocalizedL10NInfo(std::string_view key, bool returnGenetiveIfExists, bool keyIfNotFound);
};

} // namespace orvanta
