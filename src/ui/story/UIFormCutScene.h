#pragma once

#include "engine/motion/AnimationCurve.h"
#include "ui/forms/UIForm.h"

namespace orvanta {

class Image;

class UIFormCutScene : public UIForm { // It shows the borders of a cut scene, and takes them away when it is over.
public:
    static constexpr int32_t Endless = 9999;

    ~UIFormCutScene() override;
    void OnEnable() override;
    void OnFrame() override;

    UIAction<> AnimationCompleted;   // The scene's time is over.
    void SetCutScene(float seconds); // 0 ends it

private:
    void Animate(bool show);

    Handle<Image> borderTop, borderBottom;
    AnimationCurve BordersCurve; // seconds -> how far they stand outside
    float fadeinDuration = 1.5f; // of the messages
    float _time = 0, _secondsLeft = 0;
    int32_t _cutScene = 0;
    bool _show = false;

    BOOST_DESCRIBE_CLASS(UIFormCutScene, (UIForm), (), (), (borderTop, borderBottom, BordersCurve, fadeinDuration))
};

} // namespace orvanta
