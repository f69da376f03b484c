/*
 * Answers questions about a unit from the config, the army section of the model and the squad's
 * online state, and caches the config numbers in the record.
 */
#include "features/army/UnitDetails.h"

#include "battle/objects/ObjectHelpers.h"
#include "config/ConfigQueryHelpers.h"
#include "config/Names.h"
#include "core/services/StaticDependenciesHolder.h"
#include "engine/base/Container.h"
#include "engine/base/Value.h"
#include "features/squad/OnlineStateManager.h"
#include "model/world/LibModel.h"

namespace orvanta {

using namespace objects;

int32_t UnitDetails::DonateCcLevelRequired() const {
    if (_donateCcLevel) return *_donateCcLevel;
    const Dictionary* unit = Holder::ConfigQueryHelpers->GetConfigUnitByCode(Code);
    // A missing config gives 0 without being cached, so a later call looks again.
    return unit ? _donateCcLevel.emplace(IntIn(unit, "donate_cc_level_required")) : 0;
}

int32_t UnitDetails::HousingSpace() const {
    // 0 doubles as the mark for not read yet, so a unit that takes no space is looked up on each
    // call.
    if (_housingSpace == 0)
        _housingSpace = IntIn(Holder::ConfigQueryHelpers->GetConfigUnitByCode(Code), "HousingSpace");
    return _housingSpace;
}

int32_t UnitDetails::GetCurrentCountInModel() const {
    return Holder::LibModel->Get(WorldSections::Army, IntKey(Code), "count");
}

int32_t UnitDetails::CurrentCountWithDonateQueue() const {
    return GetCurrentCountInModel() -
           OnlineStateManager::Instance().ReadOnlineStateAllUids("my_donated_units", IntKey(Code));
}

} // namespace orvanta
