/*
 * Draws the panel of the base editor and the tray of objects that wait for a place. Refresh sets
 * labels and button looks and hands the waiting rows to the list; once the list is populated,
 * OnScrollPopulated decides whether it can scroll and brings the selected row into view.
 * _selectedRow carries the selection from the one to the other, so it has to be set before the
 * list is refreshed. A click on a row leaves as ItemClickedEvent with the data of that row.
 */
#include "ui/layouts/UIFormBaseEditor.h"

#include "battle/objects/MapObject.h"
#include "config/texts/FormBaseEditorConstants.h"
#include "core/collections/IScrollItemData.h"
#include "core/settings/PlatformHelper.h"
#include "engine/base/text/FormatOrAsIs.h"
#include "engine/scene/Fields.h"
#include "engine/ui/Image.h"
#include "engine/ui/RectTransform.h"
#include "ui/controls/UIExtentions.h"
#include "ui/controls/ZOBtnStyle.h"
#include "ui/controls/ZO_Btn.h"
#include "ui/forms/FormUtility.h"
#include "ui/forms/UIForm.h"
#include "ui/scroll/UIScrollItem.h"
#include "ui/scroll/UIScrollList.h"
#include "ui/text/ZoText.h"

namespace orvanta {

using Texts = GlobalConstants::FormBaseEditorConstants;

static const Registered<UIEditBaseItemWidget> registeredRow;
static const Registered<UIFormBaseEditor> registeredForm;

EditObjectData::~EditObjectData() = default;
UIEditBaseItemWidget::~UIEditBaseItemWidget() = default;
UIFormBaseEditor::~UIFormBaseEditor() = default;

void UIEditBaseItemWidget::Refresh(const Ref<IScrollItemData>& data) {
    UIScrollItem::Refresh(data);
    // The cast to a reference throws std::bad_cast for other data, so this row may be used just in
    // lists of EditObjectData.
    const auto& kind = dynamic_cast<const EditObjectData&>(*data);
    // The class id written as text is the icon's name in the atlas: 205 looks for "205".
    FormUtility::SetImageFromAtlas(Icon.Get(), std::to_string(kind.ClassId));
    Count->SetText(Format("x{0}", kind.Objects.size()));
    // Level 0, the default, leaves the text empty, which also clears what the row showed before.
    Level->SetText(kind.Level > 0 ? FormatOrAsIs(GlobalConstants::FormBaseEditorConstants::LevShot.Text(), kind.Level)
                                  : "");
    Selection->SetActive(kind.State == EditWidgetState::Selected);
    Module->SetActive(kind.HasModule);
}

static bool HasMouse() {
    const Platforms platform = PlatformHelper::currentPlatform();
    return platform == Platforms::editor || platform == Platforms::canvas;
}

void UIFormBaseEditor::OnCreate() {
    UIForm::OnCreate();
    // The handler is added here and not in Refresh, which runs repeatedly and would add it again.
    List->ScrollPopulated.Add(this, &UIFormBaseEditor::OnScrollPopulated);
}

void UIFormBaseEditor::Refresh(const Shown& shown, const std::vector<Ref<EditObjectData>>& waiting) {
    ModeLabel->SetText(shown.SquadMap ? Texts::EditorModeAtWarText.Text() : Texts::EditorModeText.Text());
    SaveButton->SetText(waiting.empty() ? Texts::SaveButtonTextText.Text() : Texts::SaveButtonFinishLaterText.Text());
    EraseModeButton->SetStyle(shown.EraseMode ? EraseModeButtonStyleSwitchedOn : EraseModeButtonStyleSwitchedOff);
    EraseModeButton->ValidateByStyle();
    EraseModeButton->SetText(shown.EraseMode ? Texts::EraseModeButtonSwitchedOnText.Text()
                                             : Texts::EraseModeButtonSwitchedOffText.Text());
    // Objects may still wait when an inactive layout is saved, so the button turns grey just for
    // the active one. Grey is a look: SaveAndReturn raises its event regardless, and the listener
    // has to decide.
    UIExtentions::SetGrayScale(SaveButton.Get(), shown.IsActiveLayout && !waiting.empty());
    UIExtentions::SetGrayScale(RemoveAllButton.Get(), !shown.AnyPlaced);
    UIExtentions::SetGrayScale(EraseModeButton.Get(), !shown.AnyPlaced);
    SelectObjectHint->SetActive(shown.SelectObjectHint && !waiting.empty());

    const auto selected =
        std::ranges::find_if(waiting, [](auto& row) { return row->State == EditWidgetState::Selected; });
    // The index is -1 with no selected row and 2 if the third row is the first one selected.
    _selectedRow = selected == waiting.end() ? -1 : int32_t(selected - waiting.begin());
    Tray->SetActive(!waiting.empty());
    // With nothing waiting, the tray is hidden and the list is left as it was.
    if (!waiting.empty()) List->Refresh({waiting.begin(), waiting.end()});
}

void UIFormBaseEditor::OnScrollPopulated(UIScrollList&) {
    const bool fits = List->ContentSizeLessThenScrollSize();
    Frames->SetActive(!fits);
    ScrollButtons->SetActive(!fits && HasMouse());
    // A list that fits is locked and needs no scrolling to the selection. A longer one has to be
    // unlocked again, as an earlier, shorter filling may have locked it.
    if (fits) return List->Lock();
    List->Unlock();
    if (_selectedRow >= 0) List->ScrollTo(_selectedRow, /*smooth=*/true);
}

void UIFormBaseEditor::ItemClickedHanler(const Value& sender) {
    // The sender is the control that was clicked, so the row is searched for among its parents. A
    // click outside a row, or on a kind with no objects left, is dropped.
    const auto* row = FormUtility::FindParentObject<UIEditBaseItemWidget>(sender.AsObject<Component>());
    auto* kind = row ? dynamic_cast<EditObjectData*>(row->ScrollItemData.get()) : nullptr;
    if (kind && !kind->Objects.empty())
        InvokeUIAction(ItemClickedEvent, New<UIEventArgsWithObj>(this, Value(Ref(kind))));
}

} // namespace orvanta
