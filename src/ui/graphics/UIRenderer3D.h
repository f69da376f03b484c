#pragma once

#include "engine/scene/Component.h"
#include "engine/ui/input/PointerEvents.h"

namespace orvanta {

class RawImage;
class RenderCamera;
class RenderTexture;
class Renderer;
class RotateObjectForUI;
class UIRenderer3DConfig;

// A picture of a living model. All models stand in one place and share one camera: each is visible only while its own
// picture is drawn.
class UIRenderer3D : public Component {
public:
    static constexpr float DEFAULT_CAMERA_FOV = 60;
    static constexpr int32_t ErrorSize = 50; // pixels, for an element without a size
    static inline bool onlyOneRTT = false;   // debug menu: each model is drawn once

    UIRenderer3D();
    ~UIRenderer3D() override;
    void Construct(RenderCamera& renderCamera);
    void OnCreate() override;
    void OnEnable() override;
    void OnDisable() override;
    void OnLateFrame() override;
    void OnRemoved() override;

    bool AutoDestroyObject = true; // the model ends when another comes, and with this element
    // When frames are slow, models are drawn once and stand still. This one tells something by its moves.
    bool MovesWhenSlow = false;
    Color CameraColor{12 / 255.0f, 19 / 255.0f, 71 / 255.0f, 1};
    Handle<UIRenderer3DConfig> Config; // the model's

    void SetObjectToRender(SceneObject* object); // none: the picture stays as it is
    SceneObject* ObjectToRender() const { return _objectToRender.Get(); }
    void SetAlpha(float alpha);
    // Of several loads for one renderer the latest counts: who loads takes a number first and looks whether it is still
    // the latest before he shows his model.
    int32_t BeginModelRequest() { return ++_lastRequest; }
    bool IsLatestModelRequest(int32_t number) const { return number == _lastRequest; }
    static void SetActiveToRenderList(const std::vector<Handle<Renderer>>& list, bool active);

protected:
    Handle<RotateObjectForUI> rotator;
    bool rotatorDisabled = false; // by a finger

private:
    void CreateRenderTexture(int32_t width, int32_t height);
    void FollowMagnifier();
    void LetGoOfModel(const SceneObject* next = nullptr);
    void SetupModel(SceneObject& model, const UIRenderer3DConfig& config);
    void Render();

    Handle<RenderCamera> _renderCamera;
    Handle<RawImage> _image;
    Handle<SceneObject> _objectToRender, m_rotatorObj;
    Handle<RenderTexture> _renderTexture;
    std::vector<Handle<Renderer>> _renderElementsArray;
    bool _rttCompleted = false, _hasRTT = false;
    int32_t _lastRequest = 0;
    float _scale = 1; // the magnifier's; the picture is as much finer
    BOOST_DESCRIBE_CLASS(UIRenderer3D, (Component), (AutoDestroyObject, MovesWhenSlow, CameraColor, SetAlpha), (), ())
};

class UIDraggableRenderer3D : public UIRenderer3D, public IBeginDrag, public IDrag, public IEndDrag {
public:
    void OnBeginDrag(PointerData* data) override;
    void OnDrag(PointerData* data) override; // a degree for each pixel
    void OnEndDrag(PointerData* data) override;

private:
    bool CanTurn() const;
    BOOST_DESCRIBE_CLASS(UIDraggableRenderer3D, (UIRenderer3D), (), (), ())
};

} // namespace orvanta
