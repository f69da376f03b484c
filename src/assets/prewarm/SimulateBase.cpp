/*
 * Takes a derived class through its list of entities, one at a time, in a battle that has already
 * been opened. Run awaits Start once and then Show until the index reaches Count, so an empty list
 * ends right after Start. Begin has to be called before an entity is added: it tells the collector
 * whose assets follow and keeps the name that WarnOfUnknown puts in the log.
 */
#include "assets/prewarm/SimulateBase.h"

#include "assets/prewarm/AssetCollector.h"
#include "config/ConfigLoader.h"
#include "config/ConfigQueryHelpers.h"
#include "core/log/zoLog.h"
#include "engine/base/tasks/Frame.h"
#include "engine/base/text/Format.h"

namespace orvanta {

SimulateBase::~SimulateBase() = default;

Task<> SimulateBase::Run(Ref<ISimulatedBattle> battle, CancellationToken token) {
    zoLog::Info(this, Format(StartText(), Count()));
    co_await Start(battle, token);
    while (_prewarmIndex < Count()) {
        const bool isDone = co_await Show(battle, _prewarmIndex, token);
        // On false the index stays, and the next turn shows the same entity. Being a member, it
        // also outlives Run: a run broken off at 7 resumes at 7.
        if (isDone) ++_prewarmIndex;
    }
    zoLog::Info(this, Format("Prewarm Make List: End, units {0}/{1}", _prewarmIndex, Count()));
}

Task<> SimulateBase::Start(Ref<ISimulatedBattle>, CancellationToken) {
    co_return;
}

Task<> SimulateBase::Pause(float seconds, CancellationToken token) {
    co_await Frame::Delay(seconds, TimeKind::Unscaled, token);
}

void SimulateBase::Begin(const std::string& entity, const std::string& classId, int32_t index) {
    _currentPrewarmEntity = entity;
    _services.Collector.SetPrewarmEntity(entity, classId, index);
}

void SimulateBase::WarnOfUnknown() const {
    zoLog::Warn(this, "Prewarm Make List: Entity prewarm code = " + _currentPrewarmEntity + " not found");
}

std::string SimulateBase::ClassOfItem(const std::string& code) const {
    return ConfigLoader::GetValueFromConfig<std::string>(_services.Queries.GetConfigItemByCode(code), "class_id");
}

Ref<Dictionary> SimulateBase::ShipRecord(Value code, int32_t skin, int32_t skinCode) {
    const auto ship = New<Dictionary>();
    ship->Set("code", std::move(code));
    ship->Set("skin", skin);
    ship->Set("skin_code", skinCode);
    return ship;
}

} // namespace orvanta
