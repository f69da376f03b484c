#pragma once

#include "engine/base/Ref.h"

namespace orvanta {

class MapObject;

// The view of a Zeus draws the strike of its perk.
class IZeusAttackPerkSupportable {
public:
    virtual void ApplyZeusAttackPerk(const std::vector<Ref<MapObject>>& targets, int64_t buffTime) = 0;

protected:
    ~IZeusAttackPerkSupportable() = default;
};

} // namespace orvanta
