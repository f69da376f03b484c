#include "visuals/bubbles/ProgressBubble.h"

#include "engine/scene/Fields.h"
#include "engine/scene/Transform.h"
#include "engine/ui/Image.h"
#include "ui/squad/UIBadgeWidget.h"
#include "ui/text/ZoText.h"

namespace orvanta {

static const Registered<ProgressBubble> registered;

ProgressBubble::~ProgressBubble() = default;

} // namespace orvanta
