#pragma once

#include "engine/scene/Component.h"

namespace orvanta {

class UIExtentions {
public:
    // Greys out or restores a ZoText, a button with all that lies on it, an image or a raw image. What derives from
    // one of these stays as it is.
    static void SetGrayScale(Component* element, bool isGray);
    static void SetGrayScaleOfAll(const SceneObject& root, bool isGray); // that is active below it
};

// Puts a grey copy in place of the material of the graphic beside it, for as long as it is there.
class UIMaterialHolder : public Component {
public:
    static constexpr std::string_view GRAYSCALE_MATERIAL_POSTFIX = "_(Grayscale)";
    static constexpr std::string_view GRAYSCALE_SOURCE_MATERIAL_ASSET_NAME = "Other/UIGrayscaleSourceMaterialHolder";

    ~UIMaterialHolder() override;
    void OnRemoved() override { Restore(); }
    bool Initialize();
    void Destroy();
    bool IsDestroyed() const { return _isDestroyed || Component::IsDestroyed(); }

private:
    void Restore();
    Handle<class MaskableGraphic> _target;
    Handle<class Material> _grayScaledMaterial;
    bool _isDestroyed = false, _initialized = false;
};

} // namespace orvanta
