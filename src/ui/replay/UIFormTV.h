#pragma once

#include "ui/forms/UIForm.h"

namespace orvanta {

class UIOrvantaTVWidget;

class UIFormTV : public UIForm { // a window with battles that are worth watching
public:
    UIAction<> CloseEvent;
    Handle<UIOrvantaTVWidget> OrvantaTVWidget;
    void OnClose() { InvokeUIAction(CloseEvent); }
    BOOST_DESCRIBE_CLASS(UIFormTV, (UIForm), (OrvantaTVWidget, OnClose), (), ())
};

} // namespace orvanta
