/*
 * Draws a turning, fading marker over each registered unit, with all markers as particles of one
 * particle system that is loaded on demand. Registration edits a map of units and a list of
 * markers; the start check then loads the prefab, and a loop draws the list frame by frame until
 * it is empty and releases the system. The map points into the list, so a marker has to leave the
 * map before it begins to fade.
 */
#include "visuals/perks/VodedBuffRender.h"

#include "battle/combat/AttackerBattleMapObject.h"
#include "core/log/zoLog.h"
#include "engine/base/tasks/Frame.h"
#include "engine/scene/Fields.h"
#include "engine/scene/Transform.h"

namespace orvanta {

static const Registered<VodedBuffDescByClassHolder> registered;

VodedBuffDescByClassHolder::~VodedBuffDescByClassHolder() = default;

bool VodedBuffDescByClassHolder::TryGetSizeAndHeightByClassId(int32_t in_classID, float& out_size,
                                                              float& out_height) const {
    // Of two rows with the same ClassID the last one wins. While DescArray is empty the map stays
    // empty too, so the next call tries to fill it again.
    if (_descByClassMap.empty())
        for (const DescByClass& row : DescArray) _descByClassMap[row.ClassID] = row;
    const auto found = _descByClassMap.find(in_classID);
    const DescByClass row = found == _descByClassMap.end() ? DescByClass() : found->second;
    out_size = row.Size;
    out_height = row.Height;
    return true;
}

void VodedBuffRender::StasisParticleHelper::FadeOut() {
    // Only the first call resets the time, so a repeated call does not restart a fade that is
    // already running.
    if (std::exchange(state, STASIS_PARTICLE_HELPER_STATE::FADEOUT) != STASIS_PARTICLE_HELPER_STATE::FADEOUT)
        stateTime = 0;
}

uint8_t VodedBuffRender::StasisParticleHelper::Step(float dt) {
    using enum STASIS_PARTICLE_HELPER_STATE;
    rotation += dt * ROTATION_SPEED;
    // The clamp makes the time end at exactly 1, which the equality tests here and in IsGone rely
    // on. With dt 0.03 the share grows by 0.2, so alpha is about 51 after the first step of a
    // fade-in and about 204 after the first step of a fade-out.
    stateTime = Maths::Clamp01(stateTime + dt * FADEIN_FADEOUT_SPEED);
    if (state == FADEIN && stateTime == 1) state = STAY;
    return uint8_t(state == FADEOUT ? 255 - stateTime * 255 : stateTime * 255);
}

VodedBuffRender::VodedBuffRender(Handle<VodedBuffDescByClassHolder> holder, std::string particlePrefabName,
                                 CancellationToken vodedLifetimeToken)
    : _holder(holder)
    , _particlePrefabName(std::move(particlePrefabName))
    , _VodedLifetimeToken(vodedLifetimeToken) {}

VodedBuffRender::~VodedBuffRender() = default;

void VodedBuffRender::Registry(AttackerBattleMapObject& in_mapObj) {
    if (!in_mapObj.GameObject() || !in_mapObj.BasicTransform()) return;
    StasisParticleHelper marker;
    _holder->TryGetSizeAndHeightByClassId(in_mapObj.ClassId(), marker.size, marker.height);
    marker.position = in_mapObj.BasicTransform()->Position() + Vector3{0, marker.height, 0};
    // The map is tried before the list grows, so a second registration of a unit throws without
    // leaving a stray marker in the list.
    const auto [entry, isNew] = _stasisParticleHelperByUnitDict.try_emplace(Ref(&in_mapObj));
    if (!isNew) throw ArgumentError("unit", "it has a marker already");
    // A std::list keeps its elements in place while others come and go, so this pointer holds
    // until the marker itself is removed.
    entry->second = &_stasisParticleHelperList.emplace_back(marker);
}

void VodedBuffRender::Unregistry(const AttackerBattleMapObject& in_mapObj) {
    const auto unit = std::ranges::find_if(_stasisParticleHelperByUnitDict,
                                           [&](const auto& entry) { return entry.first == &in_mapObj; });
    if (unit == _stasisParticleHelperByUnitDict.end()) return;
    unit->second->FadeOut();
    // Once the entry is gone, no pointer to the marker is left when Draw later removes it from the
    // list.
    _stasisParticleHelperByUnitDict.erase(unit);
}

void VodedBuffRender::UnregistryAllUnits() {
    _stasisParticleHelperByUnitDict.clear();
    for (StasisParticleHelper& marker : _stasisParticleHelperList) marker.FadeOut();
}

void VodedBuffRender::CheckAndStartParticleSystemVisualUpdate() {
    // Registry alone draws nothing until this is called. A load or update under way needs no
    // second start, because Draw walks the whole list and so picks up markers added meanwhile.
    if (!_stasisParticleHelperList.empty() && _particleSystemState == ParticleSystemState::Empty)
        LoadParticleSystemTask().Forget();
}

// Unlike UnregistryAllUnits, this drops the markers at once, without a fade.
void VodedBuffRender::Dispose() {
    _stasisParticleHelperByUnitDict.clear();
    _stasisParticleHelperList.clear();
    _loadParticlePrefabCts.Cancel();
    ReleaseStasisBuffParticleSystem();
}

Task<> VodedBuffRender::LoadParticleSystemTask() {
    // Set before the wait, so that CheckAndStartParticleSystemVisualUpdate does not begin another
    // load while this one runs.
    _particleSystemState = ParticleSystemState::LoadInProgress;
    const CancellationToken token = _loadParticlePrefabCts.Restart({_VodedLifetimeToken});
    const VfxInstantiateProperties effect{.Name = _particlePrefabName, .UseAutoDisable = false};
    co_await effect
        .CreateVFXHolderAsync(token, Owned(this, [this](Ref<VfxHolder> holder) { _particleObjHolder = holder; }))
        .Quietly();
    const SceneObject* made = _particleObjHolder ? _particleObjHolder->ObjWptr.Get() : nullptr;
    _stasisBuffParticleSystem = made ? made->GetComponent<ParticleSystem>() : nullptr;
    if (!token.IsCancelled() && _stasisBuffParticleSystem) {
        _loadParticlePrefabCts.End(token);
        co_return UpdateParticleSystemTask(_particleSystemUpdateCts.Restart({_VodedLifetimeToken})).Forget();
    }
    // A cancelled load is an expected end and goes to the debug log. The error text tells apart a
    // missing holder, a holder without an object and an object without a particle system.
    if (token.IsCancelled())
        zoLog::Debug(this, "Загрузка префаба досрочно остановлена: " + _particlePrefabName);
    else
        zoLog::Error(this, (!_particleObjHolder ? "Не удалось загрузить объект: "
                            : !made             ? "Объект загружен, но пуст: "
                                    : "Объект загружен, но в нём нет системы частиц: ") +
                               _particlePrefabName);
    // This also puts the state back to Empty, so a later start check can try the load again.
    ReleaseStasisBuffParticleSystem();
}

Task<> VodedBuffRender::UpdateParticleSystemTask(CancellationToken token) {
    _particleSystemState = ParticleSystemState::UpdateSystemInProgress;
    for (; _stasisBuffParticleSystem && !_stasisParticleHelperList.empty(); co_await Frame::Next(token)) Draw();
    ReleaseStasisBuffParticleSystem();
}

void VodedBuffRender::Draw() {
    for (const auto& [unit, marker] : _stasisParticleHelperByUnitDict)
        if (const auto& place = unit->BasicTransform())
            marker->position = place->Position() + Vector3{0, marker->height, 0};
    // Particles are made anew only when the count differs: with 3 particles and 2 markers left,
    // the system is cleared and 2 are emitted. It does not matter which particle serves which
    // marker, since the loop below rewrites colour, size, position and rotation for each.
    if (_particleArray.size() != _stasisParticleHelperList.size()) {
        _stasisBuffParticleSystem->Clear();
        _stasisBuffParticleSystem->Emit(int32_t(_stasisParticleHelperList.size()));
        _particleArray.resize(_stasisParticleHelperList.size());
        _stasisBuffParticleSystem->GetParticles(_particleArray);
    }
    auto particle = _particleArray.begin();
    for (StasisParticleHelper& marker : _stasisParticleHelperList) {
        particle->StartColor = WHITE_COLOR;
        // Step also advances the marker's time, so a second Draw in the same frame would speed up
        // the fade and the turning.
        particle->StartColor.a = marker.Step(Time::Delta());
        particle->SetStartSize(marker.size);
        particle->Position = marker.position;
        particle->Rotation3D = {0, marker.rotation, 0};
        ++particle;
    }
    _stasisBuffParticleSystem->SetParticles(_particleArray);
    // Removal comes after the particles are set, so a finished marker is still drawn once, with
    // alpha 0.
    _stasisParticleHelperList.remove_if([](const StasisParticleHelper& marker) { return marker.IsGone(); });
}

void VodedBuffRender::ReleaseStasisBuffParticleSystem() {
    _particleSystemState = ParticleSystemState::Empty;
    _particleArray.clear();
    _stasisBuffParticleSystem = {};
    // The member is emptied as the holder is handed over, so a repeated release does not clear the
    // same effect twice.
    VfxInstantiateHelper::ClearLinkedVfxWithNullCheck(std::exchange(_particleObjHolder, nullptr));
    _particleSystemUpdateCts.Cancel();
}

} // namespace orvanta
