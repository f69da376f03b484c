#pragma once

namespace orvanta {

class WorldCardsHelper { // cards as the shown world has them
public:
    void SetActiveHeroCardsOverride(int32_t heroId, int32_t skinCode);
    void SetActiveMapCardsOverrides(int32_t mapId, int32_t skinCode);
    void ClearCardsOverride();
};

} // namespace orvanta
