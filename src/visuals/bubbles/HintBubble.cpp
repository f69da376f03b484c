#include "visuals/bubbles/HintBubble.h"

#include "engine/scene/Fields.h"
#include "engine/scene/Transform.h"
#include "engine/ui/Image.h"
#include "engine/ui/layout/LayoutElement.h"
#include "ui/text/ZoText.h"

namespace orvanta {

static const Registered<HintBubble> registered;

HintBubble::~HintBubble() = default;

} // namespace orvanta
