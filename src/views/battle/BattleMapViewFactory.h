#pragma once

#include "engine/base/Ref.h"

namespace orvanta {

class BattleMapView;
class ConfigQueryHelpers;
class LibModel;

// Makes the view for the battle that the model holds: the plain one, or that of a mission.
class BattleMapViewFactory {
public:
    // It is for testers, and makes every battle the first defence mission.
    inline static bool TestCampaignDefence = false;

    BattleMapViewFactory(LibModel& libModel, ConfigQueryHelpers& configQueryHelpers)
        : _libModel(libModel)
        , _configQueryHelpers(configQueryHelpers) {}

    // Gives none when the view could not be made.
    Ref<BattleMapView> Create();
    int32_t GetMissionCode() const;

private:
    LibModel& _libModel;
    ConfigQueryHelpers& _configQueryHelpers;
};

} // namespace orvanta
