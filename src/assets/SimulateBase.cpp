/*
 * Picks the simulation for a type and drives it through its entities one at a time. Run awaits
 * Prepare once, then Show for index after index until Count is reached, and the derived classes
 * decide what is shown. The other methods are helpers for them. A Show should call Begin before it
 * adds its entity to the battle, so that what the entity requests is recorded under its name.
 */
#include "assets/SimulateBase.h"

#include "assets/PrewarmAssetCollector.h"
#include "assets/SimulateBuildings.h"
#include "assets/SimulateUnits.h"
#include "config/ConfigLoader.h"
#include "config/ConfigQueryHelpers.h"
#include "core/zoLog.h"
#include "engine/base/Format.h"
#include "engine/base/Frame.h"

namespace orvanta {

constexpr std::string_view tag = "Prewarm Make List";

SimulateBase::SimulateBase(const SimulateServices& services, SimulateOptions options)
    : _services(services)
    , _options(std::move(options)) {}

SimulateBase::~SimulateBase() = default;

std::unique_ptr<SimulateBase> SimulateBase::Create(SimulateType type, const SimulateServices& services,
                                                   const SimulateOptions& options) {
    switch (type) {
    case SimulateType::Units:
    // The type is not passed on here, so SimulateUnits cannot tell these three apart by it and has
    // only the options to go by.
    case SimulateType::Heroes:
    case SimulateType::CardsHeroes:
        return std::make_unique<SimulateUnits>(services, options);
    case SimulateType::ShipBuilding:
        return std::make_unique<SimulateShips>(services, options);
    case SimulateType::Building:
    case SimulateType::StatueBuilding:
        return std::make_unique<SimulateDefences>(type, services, options);
    case SimulateType::BuildingBuilder:
    case SimulateType::FactoryBuilder:
    case SimulateType::ObstacleBuilder:
        return std::make_unique<SimulateBaseBuildings>(type, services, options);
    }
    // Reached for a value outside the enum; the caller has to check for null.
    return nullptr;
}

Task<> SimulateBase::Run(ISimulatedBattle& battle, CancellationToken token) {
    zoLog::Info(tag, Format("Start, count = {0}", Count()));
    co_await Prepare(battle, token);
    int32_t index = 0;
    while (index < Count()) {
        // False leaves the index alone, so the same entity is shown again. With three entities of
        // which one has a second form, Show runs four times. A Show that never returned true would
        // keep the loop going until cancelled.
        const bool isDone = co_await Show(battle, index, token);
        if (isDone) ++index;
    }
    zoLog::Info(tag, Format("End, {0} of {1}", index, Count()));
}

Task<> SimulateBase::Prepare(ISimulatedBattle&, CancellationToken) {
    co_return;
}

Task<> SimulateBase::Pause(float seconds, CancellationToken token) {
    // Unscaled time keeps the pauses the same length whatever the game's time scale is.
    co_await Frame::Delay(seconds, TimeKind::Unscaled, token);
}

void SimulateBase::Begin(const std::string& entity, const std::string& classId, int32_t index) {
    // Called in benchmark runs as well; there the collector is not subscribed, so naming an entity
    // records nothing.
    _services.Collector.SetPrewarmEntity(entity, classId, index);
}

void SimulateBase::WarnOfUnknown(const std::string& entity) const {
    zoLog::Warn(tag, Format("Entity prewarm code = {0} not found", entity));
}

std::string SimulateBase::ClassOfItem(const std::string& code) const {
    return ConfigLoader::GetValueFromConfig<std::string>(_services.Queries.GetConfigItemByCode(code), "class_id");
}

// The code is a Value because ships pass a text code and cards pass their HeroCode.
Ref<Dictionary> SimulateBase::ShipRecord(Value code, int32_t skin, int32_t skinCode) {
    const auto ship = New<Dictionary>();
    ship->Set("code", std::move(code));
    ship->Set("skin", skin);
    ship->Set("skin_code", skinCode);
    return ship;
}

} // namespace orvanta
