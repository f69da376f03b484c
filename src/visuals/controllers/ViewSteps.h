#pragma once

#include "engine/base/tasks/Cancellation.h"
#include "engine/base/tasks/Frame.h"
#include "engine/motion/AnimationCurve.h"
#include "engine/scene/Component.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "visuals/controllers/AnimatorViewController_OV_Wex.h"
#include "visuals/controllers/ViewTools.h"
#include "visuals/effects/VfxInstantiateHelper.h"
#include "visuals/effects/VfxInstantiatePropertiesHolder.h"

namespace orvanta {

class EffectsControllerBase;
class ParticleSystem;
class Renderer;

// The steps of which the views of buildings and heroes are made. Headers do not include this.

using Switcher = Handle<AnimatorViewController_OV_Wex>;

// Each of these runs by itself in game time, until it is done or its token ends it.
void After(float seconds, CancellationToken token, Callback<void()> action);
void EachFrame(CancellationToken token, Callback<void()> step, FramePhase phase = FramePhase::Update);
void Recoil(std::vector<Handle<Transform>> parts, AnimationCurve curve, float seconds, CancellationToken token);
// It pauses for a time of this range, acts, waits for the seconds that the action answers, and begins again.
void NowAndThen(Vector2 pause, CancellationToken token, Callback<float()> action);
// The shot is fired so long before the next action of the view's object. False means that it is too late for one.
bool ShootBeforeNextAction(const EffectsControllerBase& view, int32_t flyTimeMs, CancellationToken token,
                           Callback<void()> shoot);

// These describe an effect that hangs on a part of the user's model.
VfxInstantiateProperties VfxOn(VfxInstantiateProperties desc, const Handle<Transform>& part, const Component& user);
VfxInstantiateProperties KeptVfx(std::string name, const Handle<Transform>& part, const Component& user);
VfxInstantiateProperties LooseVfx(std::string name, const Handle<Transform>& part, const Component& user);
// The slot must live as long as the token. What it held before goes back when the new effect has come.
void HoldVfx(const VfxInstantiateProperties& desc, CancellationToken token, Ref<VfxHolder>& slot,
             VfxCallback onCreated = {});

inline SceneObject* ObjectOf(const Ref<VfxHolder>& holder) {
    return holder ? holder->ObjWptr.Get() : nullptr;
}

template <class T> T* PartOf(const Ref<VfxHolder>& holder) {
    return ObjectOf(holder) ? ObjectOf(holder)->GetComponent<T>() : nullptr;
}

template <class T> Handle<T> EntryOf(const std::vector<Handle<T>>& all, size_t index) {
    return index < all.size() ? all[index] : Handle<T>();
}

inline float RandomIn(const Vector2& range) {
    return Vector2ExtensionMethods::GetRandomInRange(range);
}

int32_t PickAnother(int32_t least, int32_t most, int32_t& last); // It repeats the last only where there is no other.

void PlayStateOf(const Ref<VfxHolder>& effect, int32_t index, bool instantly = false);
float PlayAndMeasure(const Switcher& switcher, int32_t index);          // gives the clip's seconds
void PlayOutOfTurn(EffectsControllerWithAnimator& view, int32_t index); // The next usual clip then begins anew.
void UseUnscaledTime(const Switcher& switcher, bool unscaled);
void SetScale(const Handle<Transform>& part, const Vector3& scale);
void SetPlace(const Handle<Transform>& part, const Vector3& localPosition);
void SetTint(const Handle<Renderer>& renderer, const Color& color);
void SetEmission(const Handle<ParticleSystem>& system, bool enabled);
void PlaceAt(const Handle<SceneObject>& object, const Vector3& position, const Quaternion& rotation);

bool IsBattleOnScreen();
bool IsInBattle(const EffectsControllerBase& view);           // Its object belongs to a battle or a replay.
const Transform* ViewerOf(const EffectsControllerBase& view); // The camera of the map, or that of the forms.

} // namespace orvanta
