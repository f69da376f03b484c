#pragma once

#include "engine/base/Value.h"

namespace orvanta {

// Records of the configuration by code; none when there is no such one. Read only, though shared.
class ConfigQueryHelpers {
public:
    Dictionary* GetConfigItemByCode(int32_t code) const;
    Dictionary* GetConfigItemByCode(std::string_view code) const;
    Dictionary* GetConfigUnitByCode(int32_t code) const;
    Dictionary* GetConfigAllUnitsByCode(int32_t code) const;
    Dictionary* GetConfigHeroByCode(int32_t code) const;
    Dictionary* GetConfigCards() const;
    Dictionary* GetConfigCardByCode(int32_t code) const;
    Dictionary* GetConfigCampaignMissionByCode(std::string_view code) const;
    Dictionary* GetConfigContainerByCode(std::string_view code) const;
    Dictionary* GetConfigPassStarsForSeason(int32_t season) const;
    Dictionary* GetConfigConstantByCode(std::string_view key) const;
    Dictionary* GetConfigSpecialEvents() const;
    Dictionary* GetSquadTaskByCode(int32_t code) const;
};

} // namespace orvanta
