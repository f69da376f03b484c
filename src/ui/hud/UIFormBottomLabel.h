#pragma once

#include "ui/forms/UIForm.h"

namespace orvanta {

class ZoText;

class UIFormBottomLabel : public UIForm { // It shows one line at the bottom of the screen.
public:
    Handle<ZoText> message;
    Handle<SceneObject> Plate; // It lies below the message, and shows with it.
    void AddMessage(std::string_view text);
    void ShowHide(bool show); // An empty line stays hidden.
    BOOST_DESCRIBE_CLASS(UIFormBottomLabel, (UIForm), (message, Plate), (), ())
};

} // namespace orvanta
