#pragma once

#include "engine/base/Value.h"
#include "ui/forms/UIForm.h"

namespace orvanta {

class UIFormResources : public UIForm { // It shows the player's resources.
public:
    struct BonusParams {
        bool SaleMode = false, BonusMode = false, HasRubin = false;
    };
    std::optional<int32_t> DeduvaRefreshClampMaxValue; // The spice counter shows no more than this.
    Vector3 DeduvaReceivedPoint() const;               // Spice and coins fly to this place in the world.
    BonusParams GetBonusParams() const;
    void ControlGemsIconSalePulseAndCounterValue(bool saleMode, bool bonusMode, bool hasRubin);
    static Ref<Dictionary> GetMineralsInfoPopupParams();
    static Ref<Dictionary> GetUraniumInfoPopupParams();
};

} // namespace orvanta
