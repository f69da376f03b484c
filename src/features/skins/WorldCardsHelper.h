#pragma once

#include "engine/base/Value.h"

namespace orvanta {

// Which cards the heroes and objects of a world carry. A preview lays other cards over those.
class WorldCardsHelper {
public:
    void SetActiveHeroCardsOverride(int32_t heroId, int32_t cardCode);
    void SetActiveMapCardsOverrides(int32_t mapObjectId, int32_t cardCode);
    void ClearCardsOverride();
    std::vector<int32_t> GetActiveCardCodes(const Dictionary* world) const; // those of heroes first

private:
    OrderedMap<int32_t, int32_t> _heroCardOverride, _mapCardOverride;
};

} // namespace orvanta
