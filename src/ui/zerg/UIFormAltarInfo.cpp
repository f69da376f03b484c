#include "ui/zerg/UIFormAltarInfo.h"

#include "engine/scene/Fields.h"

namespace orvanta {

static const Registered<UIFormAltarInfo> registered;

void UIFormAltarInfo::FormOpened() {
    UIForm::FormOpened();
    InvokeUIAction(FormOpenedEvent);
}

} // namespace orvanta
