#include "visuals/perks/VodedBuffRender.h"

#include "battle/combat/AttackerBattleMapObject.h"
#include "core/log/zoLog.h"
#include "engine/base/tasks/Frame.h"
#include "engine/scene/Fields.h"
#include "engine/scene/Transform.h"

namespace orvanta {

static const Registered<VodedBuffDescByClassHolder> registered;

VodedBuffDescByClassHolder::~VodedBuffDescByClassHolder() = default;

VodedBuffDescByClassHolder::DescByClass VodedBuffDescByClassHolder::SizeAndHeightOf(int32_t classId) const {
    static const std::vector<DescByClass> table = DescArray;
    const auto found =
        std::find_if(table.rbegin(), table.rend(), [classId](auto& row) { return row.ClassID == classId; });
    return found == table.rend() ? DescByClass() : *found;
}

void VodedBuffRender::StasisParticleHelper::FadeOut() {
    unit = {};
    if (std::exchange(state, STASIS_PARTICLE_HELPER_STATE::FADEOUT) != STASIS_PARTICLE_HELPER_STATE::FADEOUT)
        stateTime = 0;
}

uint8_t VodedBuffRender::StasisParticleHelper::Step(float dt) {
    using enum STASIS_PARTICLE_HELPER_STATE;
    if (unit && unit->BasicTransform()) position = unit->BasicTransform()->Position() + Vector3{0, height, 0};
    rotation += dt * ROTATION_SPEED;
    stateTime = Maths::Clamp01(stateTime + dt / FADEIN_FADEOUT_TIME);
    if (state == FADEIN && stateTime == 1) state = STAY;
    return uint8_t(state == FADEOUT ? 255 - stateTime * 255 : stateTime * 255);
}

VodedBuffRender::VodedBuffRender(Handle<VodedBuffDescByClassHolder> holder, std::string particlePrefabName,
                                 CancellationToken vodedLifetimeToken)
    : _holder(holder)
    , _particlePrefabName(std::move(particlePrefabName))
    , _VodedLifetimeToken(vodedLifetimeToken) {}

void VodedBuffRender::Registry(AttackerBattleMapObject& unit) {
    if (!unit.GameObject() || !unit.BasicTransform()) return;
    if (std::any_of(_markers.begin(), _markers.end(), [&unit](auto& marker) { return marker.unit == &unit; }))
        throw ArgumentError("unit", "it has a marker already");
    const auto [classId, size, height] = _holder->SizeAndHeightOf(unit.ClassId());
    _markers.push_back({&unit, size, height, unit.BasicTransform()->Position() + Vector3{0, height, 0}});
}

void VodedBuffRender::Unregistry(const AttackerBattleMapObject& unit) {
    for (StasisParticleHelper& marker : _markers)
        if (marker.unit == &unit) marker.FadeOut();
}

void VodedBuffRender::UnregistryAllUnits() {
    for (StasisParticleHelper& marker : _markers) marker.FadeOut();
}

void VodedBuffRender::CheckAndStartParticleSystemVisualUpdate() {
    if (!_markers.empty() && !_showing.IsRunning()) ShowMarkers(_showing.Restart({_VodedLifetimeToken})).Forget();
}

void VodedBuffRender::Dispose() {
    _markers.clear();
    _showing.Cancel();
    VfxInstantiateHelper::ClearLinkedVfxWithNullCheck(std::exchange(_particleObjHolder, nullptr));
}

Task<Handle<ParticleSystem>> VodedBuffRender::LoadParticleSystem(CancellationToken token) {
    const VfxInstantiateProperties effect{.Name = _particlePrefabName, .UseAutoDisable = false};
    co_await effect.CreateVFXHolderAsync(token, [this](Ref<VfxHolder> holder) { _particleObjHolder = holder; })
        .Quietly();
    if (token.IsCancelled())
        zoLog::Debug(this, "Загрузка префаба досрочно остановлена: " + _particlePrefabName);
    else if (!_particleObjHolder)
        zoLog::Error(this, "Не удалось загрузить объект: " + _particlePrefabName);
    else if (!_particleObjHolder->ObjWptr)
        zoLog::Error(this, "Объект загружен, но пуст: " + _particlePrefabName);
    else if (ParticleSystem* system = _particleObjHolder->ObjWptr->GetComponent<ParticleSystem>())
        co_return system;
    else
        zoLog::Error(this, "Объект загружен, но в нём нет системы частиц: " + _particlePrefabName);
    co_return nullptr;
}

Task<> VodedBuffRender::ShowMarkers(CancellationToken token) {
    Ref self(this);
    const Handle<ParticleSystem> system = co_await LoadParticleSystem(token);
    _particleArray.clear();
    while (system && !token.IsCancelled()) {
        Draw(*system);
        if (_markers.empty()) break;
        co_await Frame::Next(token).Quietly();
    }
    if (token.IsCancelled() && !_VodedLifetimeToken.IsCancelled()) co_return; // Dispose has given it back
    VfxInstantiateHelper::ClearLinkedVfxWithNullCheck(std::exchange(_particleObjHolder, nullptr));
    _showing.End(token);
}

void VodedBuffRender::Draw(ParticleSystem& system) {
    if (_particleArray.size() != _markers.size()) {
        system.Clear();
        system.Emit(int32_t(_markers.size()));
        _particleArray.resize(_markers.size());
        system.GetParticles(_particleArray);
    }
    for (size_t i = 0; i < _markers.size(); ++i) {
        Particle& particle = _particleArray[i];
        particle.StartColor = {255, 255, 255, _markers[i].Step(Time::Delta())};
        particle.SetStartSize(_markers[i].size);
        particle.Position = _markers[i].position;
        particle.Rotation3D = {0, _markers[i].rotation, 0};
    }
    std::erase_if(_markers, [](auto& marker) {
        return marker.state == STASIS_PARTICLE_HELPER_STATE::FADEOUT && marker.stateTime == 1;
    });
    system.SetParticles(_particleArray);
}

} // namespace orvanta
