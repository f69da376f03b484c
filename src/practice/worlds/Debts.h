#pragma once

#include "engine/base/Value.h"

namespace orvanta {

// Nobody owns less than nothing: what a world counts ends at 0.
class Debts {
public:
    static std::vector<std::string> In(const Dictionary& world); // their places, as "user/resources/spice"
    static void Forgive(Dictionary& world);                      // They stand at 0 again.
};

} // namespace orvanta
