/*
 * Lets the base class open the form first, and then tells the listeners of FormOpenedEvent.
 */
#include "ui/story/UIFormEngineer.h"

#include "engine/scene/Fields.h"

namespace orvanta {

static const Registered<UIFormEngineer> registered;
static const Registered<UIFormEngineerHolder> holder;

void UIFormEngineer::FormOpened() {
    UIForm::FormOpened();
    InvokeUIAction(FormOpenedEvent);
}

} // namespace orvanta
