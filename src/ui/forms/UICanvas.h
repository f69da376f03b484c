#pragma once

#include "engine/ui/Canvas.h"

namespace orvanta {

class UIForm;
class UIScreenshoter;

// On every canvas of the interface. Forms hang in a holder that keeps inside the screen's safe area.
class UICanvas : public Component {
public:
    ~UICanvas() override;
    void OnCreate() override;

    orvanta::Canvas* Canvas() const;
    Handle<Camera> WorldCamera() const;
    void SetWorldCamera(const Handle<Camera>& camera);
    Handle<UIScreenshoter> ScreenShoter; // the picture of what lies behind a modal form

    void AttachForm(UIForm& form); // keeps its local place
    void StartScreenshotAnimation(bool opening);
    RectTransform& FormsHolder();

private:
    mutable Handle<orvanta::Canvas> _canvas;
    Handle<RectTransform> _formsHolder;
};

} // namespace orvanta
