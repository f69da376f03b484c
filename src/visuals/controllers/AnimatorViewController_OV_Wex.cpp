#include "visuals/controllers/AnimatorViewController_OV_Wex.h"

#include "engine/motion/AnimationClip.h"
#include "engine/motion/Animator.h"
#include "engine/scene/Fields.h"

namespace orvanta {

static const Registered<AnimatorViewControllerDesc_OV_Wex> registeredAnimatorViewControllerDesc_OV_Wex;
static const Registered<AnimatorViewController_OV_Wex> registeredAnimatorViewController_OV_Wex;

AnimatorViewControllerDesc_OV_Wex::~AnimatorViewControllerDesc_OV_Wex() = default;
AnimatorViewController_OV_Wex::~AnimatorViewController_OV_Wex() = default;

} // namespace orvanta
