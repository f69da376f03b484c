#pragma once

namespace orvanta {

class LocaleAppliedSignal {
public:
    std::string Locale;
};

} // namespace orvanta
