#pragma once

#include "engine/base/Maths.h"
#include "engine/base/OrderedMap.h"
#include "engine/scene/Fwd.h"
#include "render/managers/SubsystemMgrBase.h"

namespace orvanta {

class Unit;
enum class CameraMode : int32_t;

struct ShadowPS { // the blob under one unit
    enum class FADE_STATE_ENUM : int32_t { SHOW = 0, FADE_IN = 1, FADE_OUT = 2 };
    static constexpr float PARTICLE_LIFE_TIME = 1.5f;

    FADE_STATE_ENUM State = FADE_STATE_ENUM::SHOW;
    float LifeTime = PARTICLE_LIFE_TIME; // seconds left of the fade
    Handle<RefCounted> Owner;            // A new unit may get the address of one that is gone.
    Handle<Transform> ShadowParentTransform, BasicTransform;
    float ShadowSize = 1;
    Vector2 ShadowOffset;
    uint32_t ShadowTextureViewType = 0;
    float VerticalStackingOffset = 0;

    void FadeIn() { Fade(FADE_STATE_ENUM::FADE_IN, FADE_STATE_ENUM::FADE_OUT); }
    void FadeOut() { Fade(FADE_STATE_ENUM::FADE_OUT, FADE_STATE_ENUM::FADE_IN); }
    bool Step(float deltaTime);      // false: it has faded out
    float RemainingLifetime() const; // of its particle, which the template turns into opacity

private:
    void Fade(FADE_STATE_ENUM to, FADE_STATE_ENUM opposite);
};

// Without shadow maps, units stand on blobs: all of them are the particles of one system.
class ShadowRenderPSMgr : public SubsystemMgrBase<ShadowRenderPSMgr> {
public:
    static constexpr float SHADOW_POSITION_OFFSET = 0.075f;
    ShadowRenderPSMgr();
    ~ShadowRenderPSMgr() override;

    void RegisterShadow(const Unit* in_unit);
    void UnregisterShadow(const Unit* in_unit, bool in_smoothly);
    void OnGameCameraModeChangedHandler(CameraMode in_mode);
    void StartUpdateParticleTask();
    void ClearUpdateParticleTask() { _updateParticleTask.Cancel(); }
    void ClearShadowHolders();
    void Dispose();

protected:
    void OnMgrCreated() override;

private:
    class ShadowParamHolder;
    Task<> UpdateParticleTask(CancellationToken token);
    void Update(float deltaTime);

    std::unique_ptr<ShadowParamHolder> _shadowHolder;
    RunSlot _updateParticleTask;
    OrderedMap<const Unit*, ShadowPS> _shadowDict;
};

} // namespace orvanta
