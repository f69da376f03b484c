#pragma once

#include "engine/base/Describe.h"
#include "engine/scene/Component.h"

namespace orvanta {

class Camera;
class Renderer;

struct LensFlarePart { // one glow of a flare
    std::string LensColorShaderPropName;
    bool AlphaChangeOnly = false;
    Handle<Renderer> RenderPtr;

    void SetValue(float value) const; // a share of its material's colour
};
BOOST_DESCRIBE_STRUCT(LensFlarePart, (), (LensColorShaderPropName, AlphaChangeOnly, RenderPtr))

class LensFlareController : public Component { // glows while the camera sees its place, with no collider between
public:
    ~LensFlareController() override;
    void OnLateFrame() override;

    Handle<SceneObject> LensFlareRootObj;
    std::vector<LensFlarePart> LensFlareParts;
    float FadeInFadeOutTime = 0.1f, Intensity = 0;

    void OverrideCameraTransform(const Transform* camera);
    void OverrideCollisionLayerMask(int32_t mask);
    void SetActiveRootInstantly(bool active);

private:
    void TryInit();
    bool IsSeen() const;

    bool m_isInit = false;
    Handle<Camera> m_camera;
    float m_boundingSphereRadius = 1, m_currentLensTime = 0;
    int32_t m_collisionLayer = -1;

    BOOST_DESCRIBE_CLASS(LensFlareController, (Component),
                         (LensFlareRootObj, LensFlareParts, FadeInFadeOutTime, Intensity), (), ())
};

} // namespace orvanta
