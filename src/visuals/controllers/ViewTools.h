// What the sources of most views need. Headers do not include it.
#pragma once

#include "core/log/zoLog.h"
#include "core/scene/ShaderPropertyIDHolder.h"
#include "engine/draw/Renderer.h"
#include "engine/draw/particles/Particles.h"
#include "engine/draw/shaders/Shader.h"
#include "engine/motion/AnimationCurve.h"
#include "engine/motion/Animator.h"
#include "render/pools/MasterAudioHelper.h"
#include "visuals/controllers/AnimatorViewController_OV_Wex.h"
#include "visuals/controllers/Switch.h"
#include "visuals/controllers/Tint.h"
#include "visuals/controllers/UnitViewControllerBase.h"
#include "visuals/effects/VfxInstantiatePropertiesHolder.h"

namespace orvanta {

template <class... T> using AllRegistered = std::tuple<Registered<T>...>;
using VfxSettings = Handle<VfxInstantiatePropertiesHolder>;

// Both count game time, and raise when the token ends them. A wait of no time does not wait.
Wait WaitSeconds(float seconds, CancellationToken token);
Task<> Ramp(float seconds, CancellationToken token, Callback<void(float)> step); // The last share is exactly 1.

// The target of the view's object, unless that cannot be attacked any more.
BattleMapObject* ShotTarget(const EffectsControllerBase& view);
// The bullet lands with the shooter's next action.
void FireBullet(const EffectsControllerBase& view, std::string name, const Handle<Transform>& from, bool withDirection);

struct PooledEffect { // It comes through the pool's queue, and goes back by itself.
    std::string Code;
    Vector3 Position;
    Quaternion Rotation;
    int32_t TargetId = 0;
    Transform* Follows = nullptr;
    std::string Sound;
    float Seconds = 0; // 0 leaves the time to its template.
    bool Prolong = false;
    int32_t MostOfOneTarget = -1;
    VfxCallback OnShown;

    void Show() const;
};

// Effects, animators and renderers of a model are optional. These do nothing without them.
void MakeVfx(const VfxInstantiateProperties& desc, CancellationToken token, VfxCallback onCreated = {});
void MakeVfxNow(const VfxInstantiateProperties& desc);
void MakeVfx(const VfxSettings& settings, const Handle<Transform>& parent, SceneObject* user, CancellationToken token,
             VfxCallback onCreated = {});
void MakeVfxAt(const VfxSettings& settings, const Vector3& position, const Quaternion& rotation,
               CancellationToken token);
void ClearVfx(Ref<VfxHolder>& holder);
void PlayState(const Handle<AnimatorViewController_OV_Wex>& animator, int32_t index, bool instantly = false);
void PlaySoundAt(std::string_view name, const Vector3& position);
void EnableRenderers(std::span<const Handle<Renderer>> renderers, bool enabled);
void EmitAt(const Handle<ParticleSystem>& system, const Vector3& position);
void TurnToRest(const Handle<Transform>& part);
void Restart(const Handle<SceneObject>& object);                   // Its effects begin anew.
Transform* ModelRootOf(const EffectsControllerWithAnimator& view); // It stands and looks as the body does.
Animator* AnimatorOf(const EffectsControllerWithAnimator& view);
float AnimatorFloat(const EffectsControllerWithAnimator& view, int32_t parameter); // 0 when there is none

inline Vector3 Uniform(float scale) {
    return {scale, scale, scale};
}
inline Vector3 AtHeight(const Vector3& point, float height) {
    return {point.x, height, point.z};
}
inline bool IsZero(const Vector3& vector) {
    return Dot(vector, vector) < 9.9999994e-11f;
}
inline float WrapAboveOne(float phase) { // Exactly 1 stays.
    return phase > 1 ? std::fmod(phase, 1.0f) : phase;
}
inline float LengthOf(const AnimationCurve& curve) { // the time of its last key
    return curve.Keys().empty() ? 0 : curve.Keys().back().Time;
}
inline void SetLocalZ(const Handle<Transform>& part, float z) {
    if (part) part->SetLocalPosition({part->LocalPosition().x, part->LocalPosition().y, z});
}
inline bool IsAttack(STANDART_ANIMATION_STATE_ENUM state) {
    return state == STANDART_ANIMATION_STATE_ENUM::ATTACK || state == STANDART_ANIMATION_STATE_ENUM::ATTACK_FLYING;
}

class Vector2ExtensionMethods { // A range holds its least in x and its most in y. Both may be drawn.
public:
    static float GetRandomInRange(const Vector2& range) { return Random::Range(range.x, range.y); }
    static int32_t GetRandomInRangeInt(const Vector2& range) {
        return Random::Range(Maths::ToInt(range.x), Maths::ToInt(range.y) + 1);
    }
};

} // namespace orvanta
