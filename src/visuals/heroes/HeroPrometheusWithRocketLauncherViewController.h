#pragma once

#include "visuals/controllers/EffectsControllerBase.h"

namespace orvanta {

class BattleMapObject;

// It shows where and when the rockets of a volley will land.
class HeroPrometheusWithRocketLauncherViewController : public EffectsControllerBase {
public:
    void OnStartSpecialAbilityRocketLaunch(const std::vector<std::pair<Handle<BattleMapObject>, int64_t>>& impacts);
};

} // namespace orvanta
