/*
 * Hangs contents under the form and takes them away again. The list of contents is extended by the
 * creating template in the header, once a child has been accepted here; detaching removes the
 * entry, unparents the object and destroys it.
 */
#include "ui/dialogs/UIFormInvariantContent.h"

#include "engine/scene/Fields.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/RectTransform.h"

namespace orvanta {

static const Registered<UIFormInvariantContent> registered;

UIFormInvariantContent::UIFormInvariantContent() = default;
UIFormInvariantContent::~UIFormInvariantContent() = default;

bool UIFormInvariantContent::AddChildToInvariantContentHolder(Transform* child) {
    // The check reads the list and not the scene tree, so a child counts as present only once it
    // has been listed.
    if (!child || InvariantContentHolderContainsChild(child)) return false;
    child->SetParent(Root ? Root.Get() : &GetTransform(), /*keepWorld=*/false);
    return true;
}

bool UIFormInvariantContent::InvariantContentHolderContainsChild(const Transform* child) const {
    return std::ranges::any_of(_invariantContentChilds,
                               [&](const Handle<Component>& one) { return one && &one->GetTransform() == child; });
}

void UIFormInvariantContent::ShowHideBack(bool show) {
    if (BackShadow) BackShadow->SetAlpha(show ? 1 : 0);
}

void UIFormInvariantContent::DeattachInvariantContentObjects() {
    // The list is emptied first because each detaching erases from it, which would invalidate a
    // loop running over it. The newest content goes first.
    const auto contents = std::exchange(_invariantContentChilds, {});
    for (auto content = contents.rbegin(); content != contents.rend(); ++content)
        DeattachInvariantContentObject(content->Get());
}

bool UIFormInvariantContent::DeattachInvariantContentObject(Component* content) {
    if (!content || content->IsDestroyed()) return false;
    std::erase_if(_invariantContentChilds, [&](const Handle<Component>& one) { return one.Get() == content; });
    content->GetTransform().SetParent(nullptr, false);
    DestroyObject(&content->GetSceneObject());
    return true;
}

} // namespace orvanta
