/*
 * Passes a menu click from the form to the widget that remembers the menu's battle.
 */
#include "ui/replay/UIFormTV.h"

#include "engine/scene/Fields.h"
#include "ui/replay/UIOrvantaTVWidget.h"

namespace orvanta {

static const Registered<UIFormTV> registered;

void UIFormTV::MenuItemClicked(Component* sender) {
    OrvantaTVWidget->MenuItemClicked(sender);
}

} // namespace orvanta
