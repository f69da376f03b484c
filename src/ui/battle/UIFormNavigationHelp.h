/*
 * Declares the gesture help form, which has one container of hints for standalone platforms and
 * one for mobile. It watches the game camera while enabled and needs no calls from outside except
 * UpdateFormState.
 */
#pragma once

#include "engine/base/Ref.h"
#include "ui/forms/UIForm.h"

namespace orvanta {

class GameCamera;
class HighlightImage;
class SceneObject;
class ZoText;
struct Ray;

class UIFormNavigationHelp : public UIForm { // It teaches the gestures, and lights each one up when it is made.
public:
    enum class NavigationPresentationState : int32_t { Standalone = 0, Mobile = 1 };

    void OnEnable() override;
    void OnDisable() override;
    void OnFrame() override;

    Handle<SceneObject> StandaloneContainer, MobileContainer;
    // Each hint has a list of labels, all given the same words, so several layouts can repeat it.
    std::vector<Handle<ZoText>> ZoomTexts, DeployTexts, DeployFewTexts, LookAroundTexts, CameraAngleTexts,
        RotateCameraTexts;
    std::vector<Handle<HighlightImage>> ZoomIcons, DragIcons, ViewIcons, DeployIcons, RotationIcons, DeployFewIcons;

    void UpdateFormState(NavigationPresentationState state);

private:
    void OnTouch(const Ray&, float);
    void OnAutoTouch(const Vector3&);

    // Set in OnEnable. When it is empty, OnFrame and OnDisable leave the camera alone.
    Handle<GameCamera> _camera;

    BOOST_DESCRIBE_CLASS(UIFormNavigationHelp, (UIForm),
                         (StandaloneContainer, MobileContainer, ZoomTexts, DeployTexts, DeployFewTexts, LookAroundTexts,
                          CameraAngleTexts, RotateCameraTexts, ZoomIcons, DragIcons, ViewIcons, DeployIcons,
                          RotationIcons, DeployFewIcons),
                         (), ())
};

} // namespace orvanta
