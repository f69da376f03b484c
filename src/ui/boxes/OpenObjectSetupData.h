#pragma once

#include "engine/base/Callback.h"
#include "engine/base/Maths.h"

namespace orvanta {

class ObjectRendererConfig;
class RectTransform;
class SceneObject;

// How UIFormOpenObjectEffect presents something new: its SetupData. It stands alone, since maps gather these.
struct OpenObjectSetupData {
    Handle<RectTransform> TargetObject; // a widget to move into the form
    std::optional<Vector2> FadeInStartAnchoredPosition;
    Vector2 FadeInCompletedAnchoredPosition;
    std::optional<float> FadeInStartScale, FadeInCompletedScale;
    std::string UpLabelText, BottomLabelText, DescriptionText, FallbackTTSCode;
    bool NewLevelData = false;
    int32_t Levels = 1, Deduvas = 0; // of NewLevelData: how many were reached, and what they brought
    bool DontChangeRectTransformSettings = false;
    Handle<SceneObject> Renderer3DObject;
    std::string Renderer3DItemCode, Renderer3DPathForModel;
    std::string ObjectIcon; // its name in the atlas
    bool SetBottomTextAndDescriptionByItemCode = false;
    bool Renderer3DDontAutoDestroyObject = false;
    std::string OptionalButtonText;
    Callback<void()> OptionalButtonAction;
    Callback<void(SceneObject&)> AfterRendererSetupAction;
    int32_t ClassOrCode = 0;
    int32_t SeenClassId = 0;                     // above 0: this class of buildings counts as seen
    Handle<ObjectRendererConfig> RendererConfig; // none: as the model says itself
};

} // namespace orvanta
