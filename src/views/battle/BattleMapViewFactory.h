#pragma once

#include "engine/base/Ref.h"

namespace orvanta {

class BattleMapView;

class BattleMapViewFactory { // makes the view that fits a battle
public:
    Ref<BattleMapView> Create(); // none when it could not be made
};

} // namespace orvanta
