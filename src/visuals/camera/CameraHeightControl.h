#pragma once

#include "engine/base/Describe.h"
#include "engine/scene/Component.h"

namespace orvanta {

class GameCamera;
class TouchControl;

// The zoom: the virtual camera sits on a line, at 0 on its closest point and at 1 on its farthest.
class CameraHeightControl : public Component {
public:
    // They are the speeds of the wheel.
    static constexpr float MinLerpSpeed = 3, MaxLerpSpeed = 6;

    ~CameraHeightControl() override;
    void OnCreate() override;
    void OnFrame() override;

    // It tells that a pinch began or ended.
    static inline Event<bool> OnZoomEvent;
    bool HeightControlEnabled = true;
    // They count pixels.
    float min2FingerDistance = 30, heightMinForce = 1;
    float heightLerpSpeed = 1;
    // It is the part of the zoom line for each pixel between the fingers.
    float heightPinchSpeed = 0.01f;
    float comebackLerpSpeed = 1, defaultHeight = 0.5f;
    // It is the line in use.
    std::vector<Vector3> positions{{}, {}};
    std::vector<Vector3> AsteroidsModePositions, RuzozAsteroidsModePositions, RuzozBaseModePositions,
        SquadWarModePositions;
    std::vector<Vector3> lowPerfomancePositions, highPerfomancePositions;
    float HeightPercent = 0;
    // It looks back to when the first finger came down.
    bool zooming_happened = false;
    float scaleFactor = 1;

    float Percent() const { return HeightPercent; }
    // The camera is there at once.
    void SetPercent(float percent);
    // The camera goes there smoothly.
    void SetTargetPercent(float target);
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
