#pragma once

#include "ui/forms/UIForm.h"

namespace orvanta {

class UIFormAltarInfo : public UIForm { // It tells what the altar of the zerg base does.
public:
    UIAction<> FormOpenedEvent;
    void FormOpened() override;
    BOOST_DESCRIBE_CLASS(UIFormAltarInfo, (UIForm), (), (), ())
};

} // namespace orvanta
