#include "visuals/controllers/EffectsControllerWithAnimator.h"

#include "engine/draw/Renderer.h"
#include "engine/scene/Fields.h"

namespace orvanta {

static const Registered<StandardAnimationStateToIndexMapHolder> registeredStandardAnimationStateToIndexMapHolder;
static const Registered<EffectsControllerWithAnimator> registeredEffectsControllerWithAnimator;

StandardAnimationStateToIndexMapHolder::~StandardAnimationStateToIndexMapHolder() = default;
EffectsControllerWithAnimator::~EffectsControllerWithAnimator() = default;

} // namespace orvanta
