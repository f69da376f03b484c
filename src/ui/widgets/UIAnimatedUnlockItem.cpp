/*
 * Swaps a lock's sprite around an animation: Play shows the closed lock and starts the animator,
 * and the end of the clip opens it. Controller and Icon must be set for both steps, and Rays for
 * the end.
 */
#include "ui/widgets/UIAnimatedUnlockItem.h"

#include "engine/motion/Animator.h"
#include "engine/scene/Fields.h"
#include "engine/ui/Image.h"
#include "render/pools/MasterAudioHelper.h"
#include "ui/forms/FormUtility.h"

namespace orvanta {

static const Registered<UIAnimatedUnlockItem> registered;

UIAnimatedUnlockItem::~UIAnimatedUnlockItem() = default;

void UIAnimatedUnlockItem::Play() {
    FormUtility::SetImageFromAtlas(Icon.Get(), LockedId, /*resizeTargetByNativeSize=*/true);
    Controller->SetEnabled(true);
}

void UIAnimatedUnlockItem::OnAnimationCompleted() {
    // The animator stops first, so that it no longer drives the lock when the open sprite and its
    // size are set.
    Controller->SetEnabled(false);
    FormUtility::SetImageFromAtlas(Icon.Get(), UnlockedId, /*resizeTargetByNativeSize=*/true);
    Rays->SetActive(true);
    MasterAudioHelper::Play2DSound("gui", "pass_level_unlock");
}

} // namespace orvanta
