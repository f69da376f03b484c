#include "visuals/bubbles/NameLevelBubble.h"

#include "engine/scene/Fields.h"
#include "ui/text/ZoText.h"

namespace orvanta {

static const Registered<NameLevelBubble> registered;

NameLevelBubble::~NameLevelBubble() = default;

} // namespace orvanta
