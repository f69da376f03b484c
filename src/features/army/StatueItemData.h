#pragma once

#include "model/world/CrystalCost.h"
#include "engine/base/Ref.h"

namespace orvanta {

enum class StatueType : int32_t { None = 0, Entity = 1, Impulse = 2, Spirit = 3, Shadow = 4 };

class StatueItemData : public RefCounted { // It describes one statue of the catalogue.
public:
    StatueType Type{};
    bool Locked = false;
    int32_t BuildTime = 0; // seconds
    std::string BuffText, ShortBuffText;
    int32_t BuffCode = 0, BuffValue = 0;
    Ref<CrystalCost> ReclaimCrystal; // what taking it down gives back
};

} // namespace orvanta
