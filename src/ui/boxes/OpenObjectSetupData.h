#pragma once

#include "engine/base/Callback.h"
#include "engine/base/Maths.h"

namespace orvanta {

class ObjectRendererConfig;
class RectTransform;
class SceneObject;

// How UIFormOpenObjectEffect presents something new: its SetupData. It stands alone, since maps gather these.
struct OpenObjectSetupData {
    Handle<RectTransform> TargetObject;
    std::optional<Vector2> FadeInStartAnchoredPosition;
    Vector2 FadeInCompletedAnchoredPosition;
    std::optional<float> FadeInStartScale, FadeInCompletedScale;
    std::string UpLabelText, BottomLabelText, DescriptionText, FallbackTTSCode;
    bool NewLevelData = false;
    bool DontChangeRectTransformSettings = false;
    Handle<SceneObject> Renderer3DObject;
    std::string Renderer3DItemCode, Renderer3DPathForModel;
    // It is the icon's name in the atlas.
    std::string ObjectIcon;
    bool SetBottomTextAndDescriptionByItemCode = false;
    bool Renderer3DDontAutoDestroyObject = false;
    std::string OptionalButtonText;
    Callback<void()> OptionalButtonAction;
    Callback<void(SceneObject&)> AfterRendererSetupAction;
    int32_t ClassOrCode = 0;
    int32_t SeenClassId = 0;
    // Without one the model's own settings hold.
    Handle<ObjectRendererConfig> RendererConfig;
};

} // namespace orvanta
