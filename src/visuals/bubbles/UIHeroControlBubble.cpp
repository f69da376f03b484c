#include "visuals/bubbles/UIHeroControlBubble.h"

#include "engine/motion/Animation.h"
#include "engine/scene/Fields.h"
#include "engine/scene/Transform.h"
#include "engine/ui/Image.h"

namespace orvanta {

static const Registered<UIHeroControlBubble> registered;

UIHeroControlBubble::~UIHeroControlBubble() = default;

} // namespace orvanta
