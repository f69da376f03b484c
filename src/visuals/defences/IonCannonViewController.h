#pragma once

#include "visuals/controllers/BuildingViewController.h"

namespace orvanta {

// It shows what the ion cannon is set against.
class IonCannonViewController : public BuildingViewController {
public:
    enum class ATTACK_TYPE_ENUM : int32_t { DISABLE = 0, GROUND_ONLY = 1, GROUND_AND_AIR = 2 };

    void SetChargeValue(ATTACK_TYPE_ENUM attackType, bool smooth);
};

} // namespace orvanta
