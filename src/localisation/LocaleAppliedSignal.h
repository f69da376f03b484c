#pragma once

namespace orvanta {

class LocaleAppliedSignal { // all texts are in the new language
public:
    std::string Locale;
};

} // namespace orvanta
