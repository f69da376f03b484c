#pragma once

#include "engine/base/Describe.h"
#include "engine/draw/Camera.h"
#include "engine/motion/AnimationCurve.h"

namespace orvanta {

class GameCamera;

// Small components that follow a camera, or are followed by one.

class CameraOnDestroyCleaner : public Component { // a camera must not end while it draws into a picture
public:
    ~CameraOnDestroyCleaner() override;
    void OnCreate() override;
    void OnRemoved() override;

private:
    Ref<Camera> _target; // it may end first

    BOOST_DESCRIBE_CLASS(CameraOnDestroyCleaner, (Component), (), (), ())
};

class DynamicPixelsController : public Component { // keeps a canvas in the world sharp at every zoom
public:
    static constexpr float TOLERANCE = 0.01f;

    ~DynamicPixelsController() override;
    void OnFrame() override;

    AnimationCurve distanceCurve; // pixels for each unit, over the zoom

private:
    float _percent = -1;

    BOOST_DESCRIBE_CLASS(DynamicPixelsController, (Component), (distanceCurve), (), ())
};

class BindCameraSizeToScale : public Component { // an orthographic camera sees as much as a transform is large
public:
    enum class Axis : int32_t { X = 0, Y, Z };
    BOOST_DESCRIBE_NESTED_ENUM(Axis, X, Y, Z)

    ~BindCameraSizeToScale() override;
    void OnLateFrame() override { SetCameraSize(); }

    Handle<orvanta::Camera> Camera;
    Handle<Transform> Tr;
    Axis ReferenceAxis = Axis::X;
    float K = 0;

    void SetCameraSize();
    void GetCurrentK(); // keeps the present framing

private:
    float ReferenceScale() const;

    BOOST_DESCRIBE_CLASS(BindCameraSizeToScale, (Component), (Camera, Tr, ReferenceAxis, K), (), ())
};

class CameraFlyByController : public Component { // lets a cutscene's clips drive the game's camera
public:
    ~CameraFlyByController() override;

    Vector3 Position() const;
    void SetPosition(const Vector3& value);
    Quaternion Rotation() const;
    void SetRotation(const Quaternion& value);
    float Percent() const;
    void SetPercent(float value);
    float Angle() const;
    void SetAngle(float value);

private:
    GameCamera* Rig() const; // none in a template, and while it is being copied

    BOOST_DESCRIBE_CLASS(CameraFlyByController, (Component),
                         (Position, SetPosition, Rotation, SetRotation, Percent, SetPercent, Angle, SetAngle), (), ())
};

class OldLODForTests : public Component { // makes the level of detail follow the zoom
public:
    ~OldLODForTests() override;
    void OnCreate() override { OnFrame(); }
    void OnFrame() override;

    float lod0 = 0.5f;

    BOOST_DESCRIBE_CLASS(OldLODForTests, (Component), (lod0), (), ())
};

class RenderTextureDrawable : public Component {
public:
    ~RenderTextureDrawable() override;

    BOOST_DESCRIBE_CLASS(RenderTextureDrawable, (Component), (), (), ())
};

} // namespace orvanta
