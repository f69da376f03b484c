#include "visuals/bubbles/ResourceHintBubble.h"

#include "engine/scene/Fields.h"
#include "engine/ui/CanvasGroup.h"
#include "ui/controls/UIIconValueCostCounter.h"

namespace orvanta {

static const Registered<ResourceHintBubble> registered;

ResourceHintBubble::~ResourceHintBubble() = default;

} // namespace orvanta
