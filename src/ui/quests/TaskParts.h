#pragma once

#include "engine/scene/SceneObject.h"
#include "engine/ui/Image.h"
#include "tools/quests/QuestDetails.h"
#include "ui/controls/ZO_Btn.h"
#include "ui/forms/FormUtility.h"
#include "ui/text/ZoText.h"

// Rows of tasks fill in what their template has, and leave out the rest.

namespace orvanta::TaskParts {

inline void Show(const Handle<SceneObject>& object, bool active) {
    if (object) object->SetActive(active);
}
template <class T> void Show(const Handle<T>& part, bool active) {
    if (part) part->GetSceneObject().SetActive(active);
}
inline void Say(const Handle<ZoText>& text, std::string_view words) {
    if (text) text->SetText(words);
}
inline void ShowButton(const Handle<ZO_Btn>& button, bool active, int32_t questId) {
    Show(button, active);
    if (!button) return;
    button->SetInteractable(active);
    button->ContentString = std::to_string(questId);
}
inline void ShowPicture(const Handle<Image>& image, const QuestDetails& quest) { // of what is asked for
    if (image) FormUtility::SetImageFromAtlas(image.Get(), quest.Picture.empty() ? "ui_icon_prize" : quest.Picture);
}

} // namespace orvanta::TaskParts
