/*
 * Keeps one ShadowPS for each registered unit and redraws them all every frame as particles of a
 * single system. Registering starts a fade-in; a smooth unregistering starts a fade-out, and the
 * entry leaves the dictionary once that has run down. The camera mode decides whether the update
 * task runs. The task loads the effect, wraps it in a ShadowParamHolder and then calls Update each
 * frame, which steps the fades, fills the holder's buffer and hands it to the system.
 */
#include "render/managers/ShadowRenderPSMgr.h"

#include "app/root/AppGlobalState.h"
#include "battle/units/Unit.h"
#include "core/log/zoLog.h"
#include "core/services/StaticDependenciesHolder.h"
#include "engine/draw/particles/Particles.h"
#include "engine/scene/Transform.h"
#include "render/managers/EveryFrame.h"
#include "visuals/camera/GameCamera.h"
#include "visuals/controllers/ObjectPropertiesCommon.h"
#include "visuals/effects/VfxInstantiateHelper.h"

namespace orvanta {

// One shadow

void ShadowPS::Fade(FADE_STATE_ENUM to, FADE_STATE_ENUM opposite) {
    // LifeTime counts down in both directions, so turning round mirrors it. A fade-in with 1.0 of
    // 1.5 seconds left shows a particle lifetime of 0.5; fading out from there sets LifeTime to
    // 0.5, which shows the same value, so the opacity doesn't jump. Repeating the current
    // direction keeps the timer.
    if (LifeTime <= 0)
        LifeTime = PARTICLE_LIFE_TIME;
    else if (State == opposite) // It turns round where it is.
        LifeTime = PARTICLE_LIFE_TIME - LifeTime;
    State = to;
}

bool ShadowPS::Step(float deltaTime) {
    // The step in which the timer runs out still returns true; the change to SHOW or the removal
    // comes with the next one.
    if (LifeTime > 0)
        LifeTime -= deltaTime;
    else if (State == FADE_STATE_ENUM::FADE_OUT)
        return false;
    else
        State = FADE_STATE_ENUM::SHOW;
    return true;
}

float ShadowPS::RemainingLifetime() const {
    // Fading in raises the value from 0 to 1.5, showing holds it there and fading out lowers it to
    // 0 again.
    if (State == FADE_STATE_ENUM::SHOW) return PARTICLE_LIFE_TIME;
    return State == FADE_STATE_ENUM::FADE_IN ? PARTICLE_LIFE_TIME - LifeTime : LifeTime;
}

static Vector3 PlaceOf(const ShadowPS& shadow) {
    Vector3 place = shadow.ShadowParentTransform->Position();
    place.y += shadow.VerticalStackingOffset;
    if (!shadow.BasicTransform) return place;
    const Quaternion turn = shadow.BasicTransform->Rotation();
    // Only the turn about the vertical axis is kept, so a tilted unit doesn't push its shadow into
    // the ground or the air. Dropping x and z leaves a quaternion that may not have unit length,
    // hence the Normalized.
    const Vector3 heading = Normalized(Quaternion{0, turn.y, 0, turn.w} * Vector3{0, 0, 1});
    return place + heading * shadow.ShadowOffset.y + Vector3{0, ShadowRenderPSMgr::SHADOW_POSITION_OFFSET, 0};
}

// The particle system

class ShadowRenderPSMgr::ShadowParamHolder {
public:
    explicit ShadowParamHolder(Ref<VfxHolder> effect) : _holderVfx(std::move(effect)) {
        if (!_holderVfx || !_holderVfx->ObjWptr) return;
        _holderVfx->ObjWptr->KeepAcrossScenes();
        _referencePS = _holderVfx->ObjWptr->GetComponentBelow<ParticleSystem>(Search::WithInactive);
        if (!_referencePS) return;
        // The system is emptied first, then emits one particle that is read back as the template.
        // AddParticle copies it, so whatever it doesn't overwrite comes from the effect's own
        // settings.
        _referencePS->Stop(/*withChildren=*/true, /*clear=*/true);
        _referencePS->Play();
        _referencePS->Emit(1);
        _referencePS->GetParticles({&_particleRef, 1});
    }
    ~ShadowParamHolder() { VfxInstantiateHelper::ClearLinkedVfxWithNullCheck(_holderVfx); }

    void AddParticle(const ShadowPS& shadow) {
        // These seeds select the four pictures of the sheet.
        static constexpr std::array<uint32_t, 4> INDEX_SEED_MAP{0, 2, 4, 1};
        Particle& particle = _particleBuffer.emplace_back(_particleRef);
        particle.Position = PlaceOf(shadow);
        particle.SetStartSize(shadow.ShadowSize);
        // The remainder keeps the index inside the table: type 5 gives index 1 and so seed 2.
        particle.RandomSeed = INDEX_SEED_MAP[shadow.ShadowTextureViewType % INDEX_SEED_MAP.size()];
        particle.RemainingLifetime = shadow.RemainingLifetime();
    }

    void ApplayBufferToParticleSystem() {
        if (_referencePS) _referencePS->SetParticles(_particleBuffer);
        _particleBuffer.clear(); // It keeps its room for the next frame.
    }

private:
    Ref<VfxHolder> _holderVfx;
    Handle<ParticleSystem> _referencePS;
    Particle _particleRef;
    std::vector<Particle> _particleBuffer;
};

// The manager

ShadowRenderPSMgr::ShadowRenderPSMgr() = default;
// Defined here because the unique_ptr needs the complete ShadowParamHolder to delete it.
ShadowRenderPSMgr::~ShadowRenderPSMgr() = default;

void ShadowRenderPSMgr::OnMgrCreated() {
    if (GameCamera* camera = StaticDependenciesHolder::GameCamera.Get())
        camera->CameraModeChanged.Add(this, &ShadowRenderPSMgr::OnGameCameraModeChangedHandler);
    StartUpdateParticleTask();
}

void ShadowRenderPSMgr::Dispose() {
    zoLog::Error("MgrDispose");
    if (GameCamera* camera = StaticDependenciesHolder::GameCamera.Get())
        camera->CameraModeChanged.Remove(this, &ShadowRenderPSMgr::OnGameCameraModeChangedHandler);
    // The task is cancelled before the holder goes, as it is the task that creates the holder.
    ClearUpdateParticleTask();
    ClearShadowHolders();
}

void ShadowRenderPSMgr::RegisterShadow(const Unit* in_unit) {
    if (!in_unit || !in_unit->ObjectTransform()) return;
    if (const ShadowPS* present = _shadowDict.Find(in_unit); present && present->Owner) return;
    const ObjectPropertiesCommon& look = *in_unit->GOPropertiesCommon();
    // The stacking offset cancels a raised unit's height: an offset of 0.4 gives -0.4, while zero
    // or a negative offset gives 0.
    ShadowPS shadow{.Owner = const_cast<Unit*>(in_unit),
                    .ShadowParentTransform = in_unit->ObjectTransform(),
                    .BasicTransform = in_unit->BasicTransform(),
                    .ShadowSize = 2 * look.ShadowSize().x,
                    .ShadowOffset = look.ShadowOffset(),
                    .ShadowTextureViewType = static_cast<uint32_t>(look.ShadowType()),
                    .VerticalStackingOffset = -std::max(in_unit->PositionOffset().y, 0.0f)};
    shadow.FadeIn();
    _shadowDict.Set(in_unit, std::move(shadow));
}

void ShadowRenderPSMgr::UnregisterShadow(const Unit* in_unit, bool in_smoothly) {
    // The abrupt way drops the entry at once; the smooth way leaves it for Update to remove.
    if (!in_smoothly)
        _shadowDict.Remove(in_unit);
    else if (ShadowPS* shadow = _shadowDict.Find(in_unit))
        shadow->FadeOut();
}

void ShadowRenderPSMgr::OnGameCameraModeChangedHandler(CameraMode in_mode) {
    if (in_mode == CameraMode::Normal && !StaticDependenciesHolder::AppGlobalState->BattleOrReplay())
        return StartUpdateParticleTask();
    // The dictionary is kept, so the registered shadows are drawn again once the task restarts.
    ClearUpdateParticleTask();
    ClearShadowHolders();
}

void ShadowRenderPSMgr::StartUpdateParticleTask() {
    // The check keeps a repeated change to the normal mode from loading a second effect.
    if (!_updateParticleTask.IsRunning()) UpdateParticleTask(_updateParticleTask.Restart()).Forget();
}

void ShadowRenderPSMgr::ClearShadowHolders() {
    _shadowHolder.reset();
}

Task<> ShadowRenderPSMgr::UpdateParticleTask(CancellationToken token) {
    const VfxInstantiateProperties blobs{
        .Name = "Other/ShadowVfx", .Type = ObjectPrefabType::Unknown, .UseAutoDisable = false, .ForceDelete = true};
    const auto effect = co_await blobs.CreateVFXHolderAsync(token).Quietly();
    // The load can finish after a cancellation. No holder owns the effect yet, so it has to be
    // released here, and going on would bring back a holder that was already cleared.
    if (token.IsCancelled()) {
        zoLog::Error("Cancel while load particle prefabs");
        co_return VfxInstantiateHelper::ClearLinkedVfxWithNullCheck(effect.Value);
    }
    _shadowHolder = std::make_unique<ShadowParamHolder>(effect.Value);
    co_await EveryFrame({this, &ShadowRenderPSMgr::Update}, token);
}

void ShadowRenderPSMgr::Update(float deltaTime) {
    // Removal waits until the loop is over, so the dictionary doesn't change while it is being
    // walked.
    std::vector<const Unit*> gone;
    for (auto& [unit, shadow] : _shadowDict) {
        // A shadow whose parent transform is gone has no place to stand and leaves without a fade.
        if (!shadow.ShadowParentTransform || !shadow.Step(deltaTime))
            gone.push_back(unit);
        else if (_shadowHolder)
            _shadowHolder->AddParticle(shadow);
    }
    if (_shadowHolder) _shadowHolder->ApplayBufferToParticleSystem();
    for (const Unit* unit : gone) _shadowDict.Remove(unit);
}

} // namespace orvanta
