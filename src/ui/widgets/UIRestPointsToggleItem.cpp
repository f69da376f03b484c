#include "ui/widgets/UIRestPointsToggleItem.h"

#include "engine/scene/Fields.h"
#include "engine/ui/Toggle.h"
#include "ui/text/ZoText.h"

namespace orvanta {

static const Registered<UIRestPointsToggleItem> registered;

UIRestPointsToggleItem::~UIRestPointsToggleItem() = default;

} // namespace orvanta
