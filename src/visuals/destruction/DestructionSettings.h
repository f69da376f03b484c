#pragma once

#include "visuals/destruction/DestructionConfig.h"

namespace orvanta {

class DestructionSettings : public DataAsset { // names the effect for each kind and stage of damage
public:
    static DestructionSettings* Instance();
    std::optional<std::string> GetEffectPrefabName(DestructionConfig::EffectType type, int32_t level,
                                                   int32_t pointLevel) const;
};

} // namespace orvanta
