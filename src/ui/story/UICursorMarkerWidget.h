/*
 * Declares a dialog arrow that follows the target given to Setup, keeps that target in Data
 * between frames and reports clicks through ArrowClickedEvent.
 */
#pragma once

#include "model/world/DialogData.h"
#include "ui/forms/UIBase.h"

namespace orvanta {

class Animator;
class CanvasGroup;
class Image;

class UICursorMarkerWidget : public UIBase { // the arrow of a dialog, at something on the map or in the interface
public:
    using SetupData = CursorMarkerSetup;

    ~UICursorMarkerWidget() override;
    void OnEnable() override;
    void OnFrame() override;

    UIAction<> ArrowClickedEvent;
    Handle<SceneObject> root;
    Handle<CanvasGroup> rootCanvasGroup;
    Handle<RectTransform> rootLayout; // It bobs.
    Handle<Animator> animator;
    Handle<Image> arrow;
    // Share of the remaining turn or way per second: 10 gives about a sixth in a frame of 1/60 s.
    float rotationSpeed = 10, positionSpeed = 10;

    SetupData Data;
    void Setup(const SetupData& data, bool activate);
    void ResetTarget();
    void SetAnimatorState(bool pulse);
    void OnArrowClickedHandler();

private:
    void Follow(bool immediately);

    // NoPulse was asked for while the animator was inactive; OnEnable passes it on, ResetTarget
    // forgets it.
    bool _noPulseStateOnEnabled = false;
    BOOST_DESCRIBE_CLASS(UICursorMarkerWidget, (UIBase),
                         (root, rootCanvasGroup, rootLayout, animator, arrow, rotationSpeed, positionSpeed,
                          OnArrowClickedHandler),
                         (), ())
};

} // namespace orvanta
