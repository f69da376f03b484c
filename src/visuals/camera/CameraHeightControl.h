#pragma once

#include "engine/base/Describe.h"
#include "engine/scene/Component.h"

namespace orvanta {

class GameCamera;
class TouchControl;

// The zoom: the virtual camera sits on a line, at 0 on its closest point and at 1 on its farthest.
class CameraHeightControl : public Component {
public:
    static constexpr float MinLerpSpeed = 3, MaxLerpSpeed = 6; // of the wheel

    ~CameraHeightControl() override;
    void OnCreate() override;
    void OnFrame() override;

    static inline Event<bool> OnZoomEvent; // a pinch began or ended
    bool HeightControlEnabled = true;
    float min2FingerDistance = 30, heightMinForce = 1; // pixels
    float heightLerpSpeed = 1;
    float heightPinchSpeed = 0.01f; // of the zoom line for each pixel between the fingers
    float comebackLerpSpeed = 1, defaultHeight = 0.5f;
    std::vector<Vector3> positions{{}, {}}; // the line in use
    std::vector<Vector3> AsteroidsModePositions, RuzozAsteroidsModePositions, RuzozBaseModePositions,
        SquadWarModePositions;
    std::vector<Vector3> lowPerfomancePositions, highPerfomancePositions;
    float HeightPercent = 0;
    bool zooming_happened = false; // since the first finger came down
    float scaleFactor = 1;

    float Percent() const { return HeightPercent; }
    void SetPercent(float percent);      // at once
    void SetTargetPercent(float target); // smoothly
    float TargetPercent() const { return _percentTo; }
    void SetMaxPercent() { SetPercent(1); }
    void CameraToDefaultHeight();
    bool zooming() const { return _zooming; }
    void SetZooming(bool value);

    // Strong devices may zoom farther out.
    void SwitchPerfomanceMode();
    void SetCameraToHighPerfomanceMode();
    void SetCameraToLowPerfomanceMode();
    void RestoreScaleFactor();

    // With it the camera backs away from the closest views when the fingers let go.
    bool Outback() const { return _outback; }
    void SetOutback(bool value);
    void CheckOutback(bool enable);

private:
    void Pinch(const TouchControl& touches);
    void PlaceCamera();

    Handle<GameCamera> _rig;
    float _percentTo = 0, _outbackPercent = 0;
    bool _zooming = false, _highPerfomanceMode = false, _outback = false;

    BOOST_DESCRIBE_CLASS(CameraHeightControl, (Component),
                         (HeightControlEnabled, min2FingerDistance, heightMinForce, heightLerpSpeed, heightPinchSpeed,
                          comebackLerpSpeed, defaultHeight, positions, AsteroidsModePositions,
                          RuzozAsteroidsModePositions, RuzozBaseModePositions, SquadWarModePositions),
                         (), ())
};

} // namespace orvanta
