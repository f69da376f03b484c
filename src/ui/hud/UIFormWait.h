#pragma once

#include "ui/forms/UIForm.h"

namespace orvanta {

class ZoText;

class UIFormWait : public UIForm { // It asks the player to wait.
public:
    void OnCreate() override;
    Handle<ZoText> label;
    BOOST_DESCRIBE_CLASS(UIFormWait, (UIForm), (label), (), ())
};

} // namespace orvanta
