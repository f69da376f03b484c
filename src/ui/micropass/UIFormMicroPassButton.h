#pragma once

#include "ui/forms/UIForm.h"

namespace orvanta {

class UIFormMicroPassButton : public UIForm { // Its view model supplies a button for each micro pass.
public:
    void SetOffset(Vector2 offset); // from where its template puts it

private:
    Vector2 _offset;
    BOOST_DESCRIBE_CLASS(UIFormMicroPassButton, (UIForm), (), (), ())
};

} // namespace orvanta
