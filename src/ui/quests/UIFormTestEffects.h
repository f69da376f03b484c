#pragma once

#include "ui/forms/UIForm.h"

namespace orvanta {

class UIFormTestEffects : public UIForm { // Its template holds the effects that developers want to look at.
public:
    UIAction<> CloseEvent;
    void Close() { InvokeUIAction(CloseEvent); }
    BOOST_DESCRIBE_CLASS(UIFormTestEffects, (UIForm), (Close), (), ())
};

} // namespace orvanta
