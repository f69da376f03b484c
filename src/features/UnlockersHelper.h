#pragma once

#include "model/Label.h"

namespace orvanta {

enum class ConfigSections : int32_t;

struct CheckUnlockResult {
    bool Success = false;
    Ref<Label> Error; // why not
    Ref<Label> ActiveTillText;
    std::optional<int32_t> ActiveTill; // server time in seconds
    bool ShouldBeHiddenInGui = false;
};

class UnlockersHelper { // units and buildings that are there for a time
public:
    CheckUnlockResult CheckUnlocked(int32_t code, ConfigSections section) const;
    CheckUnlockResult CheckUnitUnlocked(int32_t code) const;
};

} // namespace orvanta
