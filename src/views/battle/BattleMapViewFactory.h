#pragma once

#include "engine/base/Ref.h"

namespace orvanta {

class BattleMapView;
class ConfigQueryHelpers;
class LibModel;

// Makes the view for the battle that the model holds: the plain one, or that of a mission.
class BattleMapViewFactory {
public:
    inline static bool TestCampaignDefence = false; // for testers: every battle is the first defence mission

    BattleMapViewFactory(LibModel& libModel, ConfigQueryHelpers& configQueryHelpers)
        : _libModel(libModel)
        , _configQueryHelpers(configQueryHelpers) {}

    Ref<BattleMapView> Create(); // none when it could not be made
    int32_t GetMissionCode() const;

private:
    LibModel& _libModel;
    ConfigQueryHelpers& _configQueryHelpers;
};

} // namespace orvanta
