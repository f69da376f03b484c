#include "ui/forms/UIBase.h"

#include "engine/scene/Fields.h"
#include "engine/scene/Resources.h"
#include "engine/ui/Image.h"
#include "engine/ui/Mask.h"
#include "engine/ui/RectMask.h"
#include "engine/ui/RectTransform.h"
#include "ui/controls/GuiSoundController.h"
#include "ui/motion/ILocalAnimationSpeedChangable.h"

namespace orvanta {

static const Registered<UIBase> registered;

void UIBase::LogicalGroup::SetActive(bool active) const {
    // The list is copied because a widget may close the form that has this group.
    const std::vector<Handle<SceneObject>> switched = widgets;
    for (const Handle<SceneObject>& widget : switched)
        if (widget) widget->SetActive(active);
}

void UIBase::LogicalGroup::SetEnabled(bool enabled) {
    _enabled = enabled;
    SetActive(enabled);
}

UIBase::UIBase() = default;
UIBase::~UIBase() = default;

void UIBase::MakeDefaultParts() {
    UiBehaviour::MakeDefaultParts();
    ShowPanel("UI/Card");
}

void UIBase::ShowPanel(std::string_view picture) {
    Sprite* panel = Resources::Load<Sprite>(picture);
    Image* back = GetSceneObject().GetComponent<Image>();
    if (GetTransform().Parent() || !panel || !back) return;
    back->SetSprite(panel);
    back->SetType(ImageType::Sliced);
    back->SetColor({1, 1, 1, 1});
}

void UIBase::OnStart() {
    if (!disableMasks) return;
    for (Mask* mask : GetSceneObject().GetComponentsBelow<Mask>(Search::WithInactive)) mask->SetEnabled(false);
    for (RectMask* mask : GetSceneObject().GetComponentsBelow<RectMask>(Search::WithInactive)) mask->SetEnabled(false);
}

const UIBase::LogicalGroup* UIBase::GetLogicalGroup(std::string_view name) const {
    const auto found = std::ranges::find(_logicalGroups, name, &LogicalGroup::name);
    return found == _logicalGroups.end() ? nullptr : &*found;
}

void UIBase::EnableLogicalGroup(std::string_view name) {
    if (const LogicalGroup* group = GetLogicalGroup(name)) group->SetActive(true);
}

void UIBase::DisableLogicalGroup(std::string_view name) {
    if (const LogicalGroup* group = GetLogicalGroup(name)) group->SetActive(false);
}

void UIBase::EnableLogicalGroups(std::initializer_list<std::string_view> names) {
    for (std::string_view name : names) EnableLogicalGroup(name);
}

void UIBase::DisableLogicalGroups(std::initializer_list<std::string_view> names) {
    for (std::string_view name : names) DisableLogicalGroup(name);
}

void UIBase::EnableAllLogicalGroups() {
    for (size_t i = 0; i < _logicalGroups.size(); ++i) _logicalGroups[i].SetActive(true);
}

void UIBase::DisableAllLogicalGroups() {
    for (size_t i = 0; i < _logicalGroups.size(); ++i) _logicalGroups[i].SetActive(false);
}

RectTransform* UIBase::GetTransformByName(std::string_view transformName) const {
    for (Transform* transform : GetTransform().AllBelow()) {
        if (transform->Name() != transformName) continue;
        if (RectTransform* rectangle = RectTransform::Of(transform)) return rectangle;
    }
    return nullptr;
}

void UIBase::PlaySound() {
    GuiSoundController::PlayUIBaseSound(*this);
}

void UIBase::ChangeILocalSpeedChangableItemsSpeed(float speed) {
    for (auto* item : GetSceneObject().GetComponentsBelow<ILocalAnimationSpeedChangable>(Search::WithInactive))
        item->ChangeSpeed(speed);
    InvokeUIAction(LocalAnimationsSpeedChangedEvent, New<UIEventArgsWithObj>(speed));
}

void UIBase::InvokeCallback(const Event<const UIEventArgs&>& handlers, const Ref<UIEventArgs>& args) {
    const Ref<UIEventArgs> told = args ? args : New<UIEventArgs>(this);
    handlers(*told);
}

} // namespace orvanta
