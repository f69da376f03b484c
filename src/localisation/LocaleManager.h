#pragma once

namespace orvanta {

class LocaleManager {
public:
    std::string CurrentLocale() const; // "en", "ptbr" ...
};

} // namespace orvanta
