/*
 * Declares the component that gives a model its dark pirate look and remembers how each changed
 * material looked before.
 */
#pragma once

#include "engine/base/Describe.h"
#include "engine/scene/Component.h"

namespace orvanta {

class Material;
class Renderer;
class Shader;

class PirateLookLikeMaterialSetter : public Component { // darkens the command center of the computer's bases
public:
    static constexpr std::string_view OVERLAY_SHADER_NAME = "ZOVR/UnlitMainOverlay(s+4)";
    static constexpr Color PIRATE_DARK_COLOR{0.3f, 0.3f, 0.3f, 1};

    ~PirateLookLikeMaterialSetter() override;
    // A disabled object gets its normal look back, so it does not come back dark when it is used
    // again.
    void OnDisable() override { SetPirateLook(false); }

    std::vector<Handle<Renderer>> RenderArrayToChangeMaterial;

    void SetPirateLook(bool enable);
    static void SetPirateLook(SceneObject* object); // when it carries the component

private:
    struct NormalLook {
        Handle<Material> Own;
        Handle<Shader> FormerShader;
        Color FormerColor;
    };

    bool _pirateLookLikeEnable = false;
    // Holds entries only while the dark look is on; turning it off empties the list.
    std::vector<NormalLook> _normalLooks;

    BOOST_DESCRIBE_CLASS(PirateLookLikeMaterialSetter, (Component), (RenderArrayToChangeMaterial), (), ())
};

} // namespace orvanta
