/*
 * Keeps the option texts and the index of the chosen one, and opens a list of buttons on a click.
 * Choosing closes the list and goes through SetValue to the label and the listeners. The open list
 * hangs under the canvas and not under the control, so it is closed explicitly when the options
 * are cleared or the control is switched off.
 */
#include "engine/ui/Dropdown.h"

#include "engine/scene/Fields.h"
#include "engine/ui/Button.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/DefaultParts.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/input/PointerData.h"

namespace orvanta {

static const Registered<Dropdown> registered;

void Dropdown::ClearOptions() {
    _options.clear();
    _value = 0;
    CloseList();
    ShowLabel();
}

void Dropdown::AddOptions(std::span<const std::string> texts) {
    _options.insert(_options.end(), texts.begin(), texts.end());
    ShowLabel();
}

void Dropdown::SetValue(int32_t index) {
    // Of three options, 7 becomes 2; with none, the index is 0.
    index = std::clamp(index, 0, std::max(0, int32_t(_options.size()) - 1));
    if (index == _value) return;
    // Keeps the control alive while listeners run, should one of them let it go.
    const Ref<Dropdown> self(this);
    _value = index;
    ShowLabel();
    ValueChanged(index);
}

void Dropdown::ShowLabel() {
    if (Label) Label->SetText(_value < int32_t(_options.size()) ? _options[size_t(_value)] : std::string());
}

void Dropdown::OnPointerClick(PointerData* data) {
    if ((data && data->Button != PointerButton::Left) || !IsActiveAndEnabled() || !IsInteractable()) return;
    if (_list)
        CloseList();
    else
        OpenList();
}

// Below the control, in front of all else on its canvas.
void Dropdown::OpenList() {
    const Canvas* canvas = RectTransform::CanvasAbove(&GetTransform());
    if (!canvas || _options.empty()) return;
    const Rect own = Rectangle().LocalRect();
    SceneObject& list = SceneObject::Create("Options", &GetTransform());
    list.SetLayer(GetSceneObject().Layer());
    RectTransform& rectangle = RectTransform::AddTo(list);
    rectangle.SetInsetAndSize(Edge::Left, 0, own.width);
    rectangle.SetInsetAndSize(Edge::Top, own.height, own.height * float(_options.size()));
    // The insets above are measured from the control, hence the move comes after them and keeps
    // the place.
    list.GetTransform().SetParent(&canvas->GetTransform(), true);
    _list = &list;
    for (int32_t i = 0; i < int32_t(_options.size()); ++i) {
        Button& option = DefaultParts::AddButton(rectangle, _options[size_t(i)]);
        option.Rectangle().SetInsetAndSize(Edge::Left, 0, own.width);
        option.Rectangle().SetInsetAndSize(Edge::Top, own.height * float(i), own.height);
        option.OnClick.Add([self = Handle<Dropdown>(this), i] {
            if (!self) return;
            // Closed first, so listeners of the value find no open list.
            self->CloseList();
            self->SetValue(i);
        });
    }
}

void Dropdown::CloseList() {
    DestroyObject(std::exchange(_list, {}));
}

void Dropdown::EngineSwitched(bool on) {
    Selectable::EngineSwitched(on);
    if (on)
        ShowLabel();
    else
        CloseList();
}

} // namespace orvanta
