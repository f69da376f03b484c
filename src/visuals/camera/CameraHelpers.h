#pragma once

#include "engine/base/Describe.h"
#include "engine/draw/Camera.h"
#include "engine/motion/AnimationCurve.h"

namespace orvanta {

class GameCamera;

// Small components that follow a camera, or are followed by one.

// Ends a camera safely, as it must not end while it draws into a picture.
class CameraOnDestroyCleaner : public Component {
public:
    ~CameraOnDestroyCleaner() override;
    void OnCreate() override;
    void OnRemoved() override;

private:
    // The camera may end before this component, so it is kept here.
    Ref<Camera> _target;

    BOOST_DESCRIBE_CLASS(CameraOnDestroyCleaner, (Component), (), (), ())
};

// Keeps a canvas in the world sharp at every zoom.
class DynamicPixelsController : public Component {
public:
    static constexpr float TOLERANCE = 0.01f;

    ~DynamicPixelsController() override;
    void OnFrame() override;

    // Gives the pixels for each unit, over the zoom.
    AnimationCurve distanceCurve;

private:
    float _percent = -1;

    BOOST_DESCRIBE_CLASS(DynamicPixelsController, (Component), (distanceCurve), (), ())
};

// Lets an orthographic camera see as much as a transform is large.
class BindCameraSizeToScale : public Component {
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
    // It keeps the present framing.
    void GetCurrentK();

private:
    float ReferenceScale() const;

    BOOST_DESCRIBE_CLASS(BindCameraSizeToScale, (Component), (Camera, Tr, ReferenceAxis, K), (), ())
};

// Lets a cutscene's clips drive the game's camera.
class CameraFlyByController : public Component {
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
    // Gives none in a template, and while it is being copied.
    GameCamera* Rig() const;

    BOOST_DESCRIBE_CLASS(CameraFlyByController, (Component),
                         (Position, SetPosition, Rotation, SetRotation, Percent, SetPercent, Angle, SetAngle), (), ())
};

// Makes the level of detail follow the zoom.
class OldLODForTests : public Component {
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
