#include "ui/roulette/UIFormRouletteButtons.h"

#include "engine/scene/Fields.h"
#include "engine/ui/RectTransform.h"

namespace orvanta {

static const Registered<UIFormRouletteButtons> registered;

} // namespace orvanta
