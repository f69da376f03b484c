// Models that the interface shows: their animations.

#include "core/AnimationEx.h"
#include "engine/motion/Animation.h"
#include "engine/motion/AnimationClip.h"
#include "engine/motion/Animator.h"
#include "ui/mvvm/FormUtility.h"

namespace orvanta {

// Animators take the setting themselves, while objects with an Animation get an AnimationEx.
// Calling this again adds no second one, and a null object is passed over.
void FormUtility::SetupAnimationsForUnscaledTime(SceneObject* object) {
    if (!object) return;
    for (Animator* animator : object->GetComponentsBelow<Animator>(Search::WithInactive))
        animator->SetUnscaledTime(true);
    for (Animation* animation : object->GetComponentsBelow<Animation>(Search::WithInactive))
        animation->GetSceneObject().GetOrAddComponent<AnimationEx>();
}

void FormUtility::PlayDefaultAnimation(SceneObject& object, bool usePureAnimation) {
    // The search is narrowed to this child if there is one; otherwise it covers the whole object.
    const Transform* basic = object.GetTransform().FindChild("_ObjectPrefab/basic");
    const SceneObject& body = basic ? basic->GetSceneObject() : object;
    // Only the first animation with a default clip is started. Without one, nothing happens.
    for (Animation* animation : body.GetComponentsBelow<Animation>(Search::WithInactive))
        if (animation->DefaultClip()) return SetLoopAnimationAndPlay(animation, usePureAnimation);
}

// Does nothing for a null animation, one without a default clip, or one that has no state under
// that clip's name.
void FormUtility::SetLoopAnimationAndPlay(Animation* animation, bool usePureAnimation) {
    AnimationState* state =
        animation && animation->DefaultClip() ? animation->State(animation->DefaultClip()->Name()) : nullptr;
    if (!state) return;
    state->SetLoop(true);
    animation->Play(state->Name());
    if (usePureAnimation) animation->GetSceneObject().GetOrAddComponent<AnimationEx>();
}

} // namespace orvanta
