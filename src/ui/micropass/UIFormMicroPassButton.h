#pragma once

#include "ui/forms/UIForm.h"

namespace orvanta {

class UIFormMicroPassButton : public UIForm { // Its view model supplies a button for each micro pass.
public:
    // The offset counts from where the template puts the button.
    void SetOffset(Vector2 offset);

private:
    Vector2 _offset;
    BOOST_DESCRIBE_CLASS(UIFormMicroPassButton, (UIForm), (), (), ())
};

} // namespace orvanta
