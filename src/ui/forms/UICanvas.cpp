#include "ui/forms/UICanvas.h"

#include "engine/scene/Fields.h"
#include "engine/ui/RectTransform.h"
#include "ui/controls/RectTransformExtensions.h"
#include "ui/forms/UIForm.h"
#include "ui/forms/UISafeArea.h"
#include "ui/forms/UIScreenshoter.h"

namespace orvanta {

static const Registered<UICanvas> registered;

UICanvas::~UICanvas() = default;

void UICanvas::OnCreate() {
    FormsHolder();
}

orvanta::Canvas* UICanvas::Canvas() const {
    if (!_canvas) _canvas = GetComponent<orvanta::Canvas>();
    return _canvas.Get();
}

Handle<Camera> UICanvas::WorldCamera() const {
    return Canvas() ? Canvas()->WorldCamera() : nullptr;
}

void UICanvas::SetWorldCamera(const Handle<Camera>& camera) {
    if (Canvas()) Canvas()->SetWorldCamera(camera);
}

RectTransform& UICanvas::FormsHolder() {
    if (_formsHolder) return *_formsHolder;
    SceneObject& object = SceneObject::Create("Holder", &GetTransform());
    object.SetLayer(GetSceneObject().Layer());
    RectTransform& holder = RectTransform::AddTo(object);
    _formsHolder = &holder;
    holder.SetLocalScale({1, 1, 1});
    RectTransformExtensions::Expand(holder);
    object.AddComponent<UISafeArea>();
    return holder;
}

void UICanvas::AttachForm(UIForm& form) {
    form.GetTransform().SetParent(&FormsHolder(), false);
}

void UICanvas::StartScreenshotAnimation(bool opening) {
    if (ScreenShoter) ScreenShoter->StartAlphaAndColorJobs(opening);
}

} // namespace orvanta
