#pragma once

#include "ui/forms/UIEventArgs.h"

namespace orvanta {

// What a popup of the server ends with: its button's action, and how that is carried out. Forms tell it as the five
// parameters of a UIEventArgsWithObjects.
struct PopupChoice {
    std::string Action, Url;
    bool DisableBlurscreen = false;
    bool OpenOutside = false; // the address, not in the page over the game
    std::string MetaType;

    Ref<UIEventArgs> ToArgs(RefCounted* sender) const;
    static PopupChoice From(const UIEventArgs& args); // other arguments read as empty
};

} // namespace orvanta
