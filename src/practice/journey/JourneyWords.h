#pragma once

namespace orvanta {

class ScriptHost;

// Gives journeys functions of a feature, from a file of that feature:
//     const JourneyWords words([](ScriptHost& script) { script.SetFunction("stars", [] { return ...; }); });
class JourneyWords {
public:
    using Add = void (*)(ScriptHost& script);
    explicit JourneyWords(Add add) { All().push_back(add); }

    static std::vector<Add>& All() {
        static std::vector<Add> all;
        return all;
    }
};

} // namespace orvanta
