#include "ui/squad/UIFormSquadButton.h"

#include "engine/scene/Fields.h"
#include "engine/ui/RectTransform.h"

namespace orvanta {

static const Registered<UIFormSquadButton> registered;

} // namespace orvanta
