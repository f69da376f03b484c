/*
 * Fills the debug menu's rows and passes their input on. The list hands a DebugItem to each row,
 * which shows it and keeps it; a click or toggle writes the new value into the item and then calls
 * its OnClick. The panel itself only shows the list and title and reports search text as an event.
 */
#include "debug/console/UIFormDebugPanel.h"

#include "core/services/StaticDependenciesHolder.h"
#include "debug/console/DebugHelper.h"
#include "debug/console/DebugTool.h"
#include "engine/scene/Fields.h"
#include "engine/ui/Toggle.h"
#include "ui/scroll/UIScrollList.h"
#include "ui/text/InputProxy.h"
#include "ui/text/ZoText.h"

namespace orvanta {

static const Registered<UIDebugItemWidget> registeredRow;
static const Registered<UIFormDebugPanel> registered;

void UIDebugItemWidget::Refresh(const Ref<IScrollItemData>& data) {
    UIScrollItem::Refresh(data);
    const Ref<DebugItem> item = As<DebugItem>(data);
    if (!item) return;
    _data = item;
    // Setting the toggle below can raise OnToggle; the flag keeps a mere redraw from running the
    // item's callback.
    _refresh = true;
    const bool hasInput = item->ItemType == DebugItemType::buttonWithInput;
    button->SetActive(!item->IsCheckBox());
    toggle->GetSceneObject().SetActive(item->IsCheckBox());
    toggle->SetIsOn(item->CheckBoxValue);
    label->SetText(item->Name());
    desc->SetText(item->Path);
    inputField->GetSceneObject().SetActive(hasInput);
    if (hasInput) inputField->SetMessage(item->Arg.ToText());
    // The path is shown only during a search, when the section header alone does not tell where a
    // row belongs.
    desc->GetSceneObject().SetActive(StaticDependenciesHolder::DebugHelper->IsSearch());
    _refresh = false;
}

void UIDebugItemWidget::OnToggle(bool isOn) {
    if (_refresh || !_data) return;
    // Stored before the callback, which may read it from the item.
    _data->CheckBoxValue = isOn;
    InvokeCallback();
}

void UIDebugItemWidget::InvokeCallback() {
    const Ref<DebugItem> item = _data; // The callback may fill the list anew, and this row with it.
    if (!item) return;
    // The typed text is kept in the item, so the next Refresh of the row shows it again.
    if (item->ItemType == DebugItemType::buttonWithInput) item->Arg = inputField->Message();
    item->OnClick(item, item->Arg);
}

void UIFormDebugPanel::OnEnable() {
    UIForm::OnEnable();
    title->SetText(DebugTool::RootMenu());
}

void UIFormDebugPanel::AfterFormOpened() {
    UIForm::AfterFormOpened();
    SetShown(scroll, true);
}

void UIFormDebugPanel::AfterFormClosed() {
    UIForm::AfterFormClosed();
    SetShown(scroll, false);
}

void UIFormDebugPanel::RefreshScroll(std::optional<ScrollItems> items) {
    title->SetText(StaticDependenciesHolder::DebugHelper->GetSectionHeader());
    // No items given means an empty list, not the previous one.
    scroll->Refresh(std::move(items).value_or(ScrollItems()));
}

void UIFormDebugPanel::ShowButtons(bool show) {
    SetShown(rootButton, show);
    SetShown(backButton, show);
}

void UIFormDebugPanel::OnTextChanged(const std::string& text) {
    InvokeUIAction(OnSearchChangeEvent, New<UIEventArgsWithObj>(this, Value(text)));
}

} // namespace orvanta
