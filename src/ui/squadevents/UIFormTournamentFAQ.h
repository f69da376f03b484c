#pragma once

#include "ui/forms/UIForm.h"

namespace orvanta {

class UIFormTournamentFAQ : public UIForm { // All that it shows is bound to its view model.
public:
    UIAction<> FormOpenedEvent;
    void AfterFormOpened() override;
    BOOST_DESCRIBE_CLASS(UIFormTournamentFAQ, (UIForm), (), (), ())
};

} // namespace orvanta
