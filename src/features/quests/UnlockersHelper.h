#pragma once

#include "model/world/Label.h"

namespace orvanta {

enum class ConfigSections : int32_t;

struct CheckUnlockResult {
    bool Success = false;
    std::optional<Label> Error; // why not
    std::optional<Label> ActiveTillText;
    std::optional<int32_t> ActiveTill; // server time in seconds
    bool ShouldBeHiddenInGui = false;
    BOOST_DESCRIBE_CLASS(CheckUnlockResult, (), (Success, Error, ActiveTillText, ActiveTill, ShouldBeHiddenInGui), (),
                         ())
};

class UnlockersHelper { // units and buildings that are there for a time
public:
    CheckUnlockResult CheckUnlocked(int32_t code, ConfigSections section) const;
    CheckUnlockResult CheckUnitUnlocked(int32_t code) const;
    void ResetUnlockersAction();
    bool IsUnlockerActive(int32_t code) const; // It tells whether GetActiveUnlockers lists it.
};

} // namespace orvanta
