#pragma once

#include "engine/base/Describe.h"
#include "engine/scene/Component.h"

namespace orvanta {

class GameCamera;
class ReplayCameraTargetControl;
class VirtualCamera;

// Decides which virtual camera is live. A touch brings back the rig's own one, from where the other one stood.
class CameraSwitcher : public Component {
public:
    static constexpr int32_t HIGH_PRIORITY = 20, LOW_PRIORITY = 10;

    ~CameraSwitcher() override;
    void OnCreate() override;
    void OnEnable() override;
    void OnLateFrame() override;
    void OnDisable() override;

    bool InControl() const;
    void SetCameraActive(VirtualCamera& activeCamera);
    void SwitchToControl();
    void SetRotation(float pitchAngle, float yawAngle);
    void SetReplayCameraTargetControl(ReplayCameraTargetControl& control); // it comes from another template

private:
    void OnAnyTouch();

    Handle<Transform> _brainTransform;
    Handle<GameCamera> _gameCamera;
    Handle<VirtualCamera> _controlCamera;
    Handle<ReplayCameraTargetControl> _replayCameraTargetControl;
    std::vector<Handle<VirtualCamera>> _cameras;

    BOOST_DESCRIBE_CLASS(CameraSwitcher, (Component), (), (), (_brainTransform, _gameCamera, _controlCamera))
};

} // namespace orvanta
