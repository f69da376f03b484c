/*
 * Registers the toggle item's class during static initialization and defines its destructor.
 */
#include "ui/UIRestPointsToggleItem.h"

#include "engine/scene/Fields.h"
#include "engine/ui/Toggle.h"
#include "ui/ZoText.h"

namespace orvanta {

static const Registered<UIRestPointsToggleItem> registered;

UIRestPointsToggleItem::~UIRestPointsToggleItem() = default;

} // namespace orvanta
