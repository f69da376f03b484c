#pragma once

#include "ui/forms/UIEventArgs.h"

namespace orvanta {

// What a popup of the server ends with: its button's action, and how that is carried out. Forms tell it as the five
// parameters of a UIEventArgsWithObjects.
struct PopupChoice {
    std::string Action, Url;
    bool DisableBlurscreen = false;
    // The address opens outside, not in the page over the game.
    bool OpenOutside = false;
    std::string MetaType;

    Ref<UIEventArgs> ToArgs(RefCounted* sender) const;
    // Other arguments read as empty.
    static PopupChoice From(const UIEventArgs& args);
};

} // namespace orvanta
