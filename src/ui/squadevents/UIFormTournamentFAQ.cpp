/*
 * Tells listeners that the form is open, once the base class has finished opening.
 */
#include "ui/squadevents/UIFormTournamentFAQ.h"

#include "engine/scene/Fields.h"

namespace orvanta {

static const Registered<UIFormTournamentFAQ> form;

void UIFormTournamentFAQ::AfterFormOpened() {
    UIForm::AfterFormOpened();
    InvokeUIAction(FormOpenedEvent);
}

} // namespace orvanta
