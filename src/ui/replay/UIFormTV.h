#pragma once

#include "ui/forms/UIForm.h"

namespace orvanta {

class Component;
class UIOrvantaTVWidget;

class UIFormTV : public UIForm { // a window with battles that are worth watching
public:
    UIAction<> CloseEvent;
    Handle<UIOrvantaTVWidget> OrvantaTVWidget;
    void OnClose() { InvokeUIAction(CloseEvent); }
    void MenuItemClicked(Component* sender); // An open menu hangs below the form.
    BOOST_DESCRIBE_CLASS(UIFormTV, (UIForm), (OrvantaTVWidget, OnClose, MenuItemClicked), (), ())
};

} // namespace orvanta
