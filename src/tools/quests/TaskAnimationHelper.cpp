/*
 * Takes the animated object out of a task's widget, hangs it on the enclosing form, or on the
 * widget itself if there is none, and starts its animation and the reward's sound.
 * AnimationFinishHandler destroys the object at the end. A missing part is logged and ends the
 * start early, so the caller's claim goes on without the effect.
 */
#include "tools/quests/TaskAnimationHelper.h"

#include "core/log/zoLog.h"
#include "engine/base/text/Format.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "render/pools/MasterAudioHelper.h"
#include "tools/quests/QuestDetails.h"
#include "ui/forms/FormUtility.h"
#include "ui/forms/UIForm.h"
#include "ui/motion/CounterSpriteAnimation.h"

namespace orvanta {

void TaskAnimationHelper::Start(const QuestDetails* quest, const ITaskWidget* widget, const Component* place) {
    const auto fail = [this](std::string_view why) { zoLog::Error(this, Format(why, "StartAnimation")); };
    if (!quest) return fail("{0} -> quest == null");
    if (!widget) return fail("{0} -> widget == null");
    SceneObject* flying = widget->GetAnimatedObject(*quest);
    if (!flying) return fail("{0} -> animatedObject == null");
    Transform& transform = flying->GetTransform();
    // Keeping the world position recomputes the local scale under the new parent, so the old scale
    // is saved here and put back afterwards.
    const Vector3 scale = transform.LocalScale();
    const UIForm* form = FormUtility::FindParentObject<UIForm>(place);
    transform.SetParent(form ? &form->GetTransform() : &place->GetTransform(), /*keepWorld=*/true);
    transform.SetLocalScale(scale);
    auto* animation = flying->GetComponent<CounterSpriteAnimation>();
    if (!animation) return fail("{0} -> counterSpriteAnimation == null");
    animation->StartAnimation(&TaskAnimationHelper::AnimationFinishHandler);
    MasterAudioHelper::Play2DSound(quest->GetRewardSound());
}

void TaskAnimationHelper::AnimationFinishHandler(CounterSpriteAnimation& sender, bool) {
    DestroyObject(&sender.GetSceneObject());
}

} // namespace orvanta
