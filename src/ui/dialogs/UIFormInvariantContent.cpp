#include "ui/dialogs/UIFormInvariantContent.h"

#include "engine/scene/Fields.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/RectTransform.h"

namespace orvanta {

static const Registered<UIFormInvariantContent> registered;

UIFormInvariantContent::UIFormInvariantContent() = default;
UIFormInvariantContent::~UIFormInvariantContent() = default;

bool UIFormInvariantContent::AddChildToInvariantContentHolder(Transform* child) {
    Transform* root = Root ? &Root->GetTransform() : &GetTransform();
    if (!child || child->Parent() == root) return false;
    child->SetParent(root, false);
    return true;
}

bool UIFormInvariantContent::DeattachInvariantContentObject(Component* content) {
    if (!content || content->IsDestroyed()) return false;
    std::erase_if(_invariantContentChilds, [&](const Handle<Component>& one) { return one.Get() == content; });
    content->GetTransform().SetParent(nullptr, false);
    DestroyObject(&content->GetSceneObject());
    return true;
}

} // namespace orvanta
