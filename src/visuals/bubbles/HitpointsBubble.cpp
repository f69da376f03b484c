#include "visuals/bubbles/HitpointsBubble.h"

#include "engine/scene/Fields.h"
#include "engine/scene/Transform.h"
#include "engine/ui/Image.h"
#include "ui/squad/UIBadgeWidget.h"
#include "ui/text/ZoText.h"

namespace orvanta {

static const Registered<HitpointsBubble> registered;

HitpointsBubble::~HitpointsBubble() = default;

} // namespace orvanta
