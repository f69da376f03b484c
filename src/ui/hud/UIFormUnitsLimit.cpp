#include "ui/hud/UIFormUnitsLimit.h"

#include "engine/base/text/Format.h"
#include "engine/scene/Fields.h"
#include "engine/ui/RectTransform.h"
#include "ui/text/ZoText.h"

namespace orvanta {

static const Registered<UIFormUnitsLimit> registered;

void UIFormUnitsLimit::UpdateWidgets() {
    UnitsLimitCounter->SetText(Format("{0}/{1}", UnitsBuilt, UnitsLimit));
}

} // namespace orvanta
