/*
 * Runs the form in which the player selects, edits, copies and activates saved base layouts, on
 * one sheet for the normal base and one for the squad war base. Refresh matches layouts to Slots
 * by index, and OnFrame then loads their pictures one at a time. The open sheet, the mode and the
 * slots' selection decide what is shown, and SetButtonsActive turns the selected slot into the
 * flags that the click handlers check. A handler raises either its action or the matching refusal,
 * and the work itself is left to the listeners.
 */
#include "ui/layouts/UIFormManageBase.h"
#include "engine/ui/Image.h"
#include "engine/ui/RawImage.h"

#include "core/services/StaticDependenciesHolder.h"
#include "engine/scene/Fields.h"
#include "engine/ui/RectTransform.h"
#include "features/layouts/BaseEditorHelper.h"
#include "features/layouts/SaveData.h"
#include "model/world/LibModel.h"
#include "net/messages/SquadWarMessages.h"
#include "sync/records/SyncData.h"
#include "ui/controls/UIExtentions.h"
#include "ui/controls/ZOBtnStyle.h"
#include "ui/controls/ZO_Btn.h"
#include "ui/forms/FormUtility.h"
#include "ui/forms/UIForm.h"
#include "ui/layouts/LayoutState.h"
#include "ui/layouts/UIManageBaseItem.h"

namespace orvanta {

static const Registered<UIFormManageBase> registered;

UIFormManageBase::UIFormManageBase() = default;
UIFormManageBase::~UIFormManageBase() = default;

void UIFormManageBase::AfterFormOpened() {
    UIForm::AfterFormOpened();
    // Until this is set OnFrame does nothing, so no picture is decoded while the form is still
    // opening.
    _opened = true;
    InvokeUIAction(FormOpenedEvent);
}

void UIFormManageBase::OnRemoved() {
    // The item mode is shared by the whole class, so a form removed in the middle of a copy would
    // leave Copy behind for the next one.
    UIManageBaseItem::SetCurrentMode(UIManageBaseItem::Mode::Normal);
    UIForm::OnRemoved();
}

// One picture is decoded in a frame.
void UIFormManageBase::OnFrame() {
    if (!_opened) return;
    for (size_t index = 0; index < _layouts.size(); ++index) {
        const SaveData& layout = *_layouts[index];
        // A picture is due when its text differs from the one last shown in this slot, so a new
        // screenshot is loaded and an unchanged one is skipped.
        if (layout.State == LayoutState::Empty || layout.Screenshot.empty() ||
            layout.Screenshot == _shownPictures[index])
            continue;
        // The picture is noted before it is decoded. One that cannot be decoded is thus tried once
        // and not again in each frame.
        _shownPictures[index] = layout.Screenshot;
        UIManageBaseItem& slot = *Slots[index];
        slot.ReloadScreenshot = false;
        const std::optional<Bytes> picture = BaseEditorHelper::PictureOf(layout);
        if (picture)
            slot.LoadTexture(*picture);
        else
            slot.SetNoImage(true);
        return slot.RefreshCenterLabel(/*showLoadingIfNotActive=*/false);
    }
}

// This is worked out anew at each call, since the player's squad and the edit checks can change
// while the form is open.
bool UIFormManageBase::CanMilitaryBaseButtonBeActive() {
    return Holder::LibModel->IsInSquad() && !Holder::LibModel->CanNotEditWarBaseAllChecks();
}

UIManageBaseItem* UIFormManageBase::OpenedSheetSelectedItem() const {
    // Each sheet keeps its own selection, so a slot of the hidden sheet may be selected too.
    // Comparing the kind of slot with the open sheet picks the right one; the result is null if
    // that sheet has none.
    for (const Handle<UIManageBaseItem>& slot : Slots)
        if (slot->Selected() && slot->MilitaryLayoutItem == (_sheet == SheetType::MilitaryBase)) return slot.Get();
    return nullptr;
}

void UIFormManageBase::Refresh(const BuilderLayouts& builderLayoutStates, const SquadWarLayouts& squadWarLayoutStates) {
    _layouts.clear();
    for (const auto& [key, layout] : builderLayoutStates) _layouts.push_back(layout);
    for (const auto& [key, layout] : squadWarLayoutStates) _layouts.push_back(layout);
    // Entries that exist already are kept, so a refresh does not decode unchanged pictures again.
    // New entries start empty.
    _shownPictures.resize(_layouts.size());
    // The first refresh ends the loading state. A copy in progress is not ended here.
    if (_mode == Mode::None) SetMode(Mode::Normal);
    // Builder layouts take the first slots and war layouts the next: with 3 and 2 of them, slots 0
    // to 2 and 3 to 4. There must be at least as many slots as layouts, as neither the span nor
    // the indexing below checks this.
    const std::span<const Handle<UIManageBaseItem>> slots = Slots;
    RefreshLayoutItems(builderLayoutStates, slots.first(builderLayoutStates.size()), _mode);
    RefreshLayoutItems(squadWarLayoutStates, slots.subspan(builderLayoutStates.size()), _mode);
    for (size_t index = 0; index < _layouts.size(); ++index) {
        const SaveData& layout = *_layouts[index];
        UIManageBaseItem& slot = *Slots[index];
        // Forgetting a picture that was taken away lets the same one load again if it comes back.
        if (layout.Screenshot.empty()) _shownPictures[index].clear();
        slot.BaseImage->SetEnabled(!layout.Screenshot.empty() || slot.EmptyLayoutIcon);
        const auto isChosen = [&](auto& other) {
            return other->Selected() && other->MilitaryLayoutItem == slot.MilitaryLayoutItem;
        };
        // The active layout is selected just when its sheet has no selection yet, so the player's
        // own choice survives a refresh.
        if (layout.State == LayoutState::Active && std::ranges::none_of(Slots, isChosen))
            slot.SetSelectedProperty(true);
    }
    // Setting the same sheet again moves the player to the normal one if he may no longer see the
    // war base. If the sheet stays the same, the call returns early, which is why the buttons are
    // updated separately.
    SetCurrentSheet(_sheet);
    SetButtonsActive();
}

void UIFormManageBase::SetModeToNormalAndSelectImemCopiedLayoutIn(UIManageBaseItem* item) {
    SetModeToNormal();
    if (item) item->SetSelected(true);
}

void UIFormManageBase::SetCurrentSheet(SheetType sheet) {
    const bool war = sheet == SheetType::MilitaryBase && CanMilitaryBaseButtonBeActive();
    sheet = war ? SheetType::MilitaryBase : SheetType::NormalBase;
    if (sheet == _sheet) return;
    // The source of a copy lies on the sheet that is being left, so the copy is given up and the
    // listener is told.
    if (_mode == Mode::Copy) {
        SetMode(Mode::Normal);
        InvokeUIAction(CopyAbandonedEvent);
    }
    UIManageBaseItem::RememberIddleStateAnimationTime();
    _sheet = sheet;
    NormalBaseSheet->SetActive(!war);
    MilitaryBaseSheet->SetActive(war);
    NormalBaseButton->SetStyle(war ? HiddenSheetStyle : ShownSheetStyle);
    MilitaryBaseButton->SetStyle(war ? ShownSheetStyle : HiddenSheetStyle);
    for (const Handle<ZO_Btn>& tab : {NormalBaseButton, MilitaryBaseButton}) tab->ValidateByStyle();
    SetButtonsActive();
    InvokeUIAction(CurrentSheetChangedEvent);
}

void UIFormManageBase::SetMode(Mode mode) {
    _mode = mode;
    // The loop goes over all slots, so the mark of an earlier source is removed when the new one
    // is set or the copying ends.
    for (const Handle<UIManageBaseItem>& slot : Slots)
        slot->SetCopyFromItem(mode == Mode::Copy && slot.Get() == OpenedSheetSelectedItem());
    // Items know no loading mode, so None becomes Normal for them.
    UIManageBaseItem::SetCurrentMode(mode == Mode::Copy ? UIManageBaseItem::Mode::Copy
                                                        : UIManageBaseItem::Mode::Normal);
    LoadingText->SetActive(mode == Mode::None);
    Sheets->SetActive(mode != Mode::None);
    Actions->SetActive(mode == Mode::Normal);
    Copying->SetActive(mode == Mode::Copy);
}

// Grey buttons can be pressed, so that the player hears why they refuse.
void UIFormManageBase::SetButtonsActive() {
    const UIManageBaseItem* slot = OpenedSheetSelectedItem();
    for (const Handle<UIManageBaseItem>& each : Slots) each->Selection->GetSceneObject().SetActive(each.Get() == slot);
    // With no slot selected the state counts as Empty, which switches off copying and activating
    // too.
    const LayoutState state = slot ? slot->ItemLayoutState() : LayoutState::Empty;
    const bool war = slot && slot->MilitaryLayoutItem;
    // An active war layout is closed to editing while the squad war is active. An active normal
    // layout stays open to it.
    _canEdit =
        slot && !(war && state == LayoutState::Active && Holder::LibModel->GetWarState() == SquadWarState::active);
    _canCopy = state != LayoutState::Empty;
    // Activation needs a finished layout that is not active yet; Empty, Active and
    // NotFinishedOrOld are refused. A war layout also needs the war base to be unlocked.
    _canActivate = state == LayoutState::ValidNotActive && !(war && BaseEditorHelper::IsWarBaseLocked());
    // The first entry spells out std::pair because the compiler takes the element type from it;
    // the bare braces after it could not supply one.
    for (const auto& [button, usable] : {std::pair(EditButton, _canEdit),
                                         {CopyButton, _canCopy},
                                         {MakeActiveButton, _canActivate},
                                         {MilitaryBaseButton, CanMilitaryBaseButtonBeActive()}})
        UIExtentions::SetGrayScale(button.Get(), !usable);
}

void UIFormManageBase::MilitaryBaseClickHandler() {
    if (CanMilitaryBaseButtonBeActive())
        SetCurrentSheet(SheetType::MilitaryBase);
    else
        InvokeUIAction(MilitaryBaseUnactiveButtonClickEvent);
}

// The selected slot goes along, so that the listener can tell why this one is refused. Callers
// have checked that there is one.
void UIFormManageBase::TellOfSlot(UIAction<>& refusal) {
    InvokeUIAction(refusal, New<UIEventArgsWithObj>(this, Value(Ref(OpenedSheetSelectedItem()))));
}

void UIFormManageBase::EditBaseClickHandler() {
    if (!OpenedSheetSelectedItem()) return;
    if (_canEdit)
        InvokeUIAction(EditBaseClickEvent);
    else
        TellOfSlot(EditBaseUnactiveButtonClickEvent);
}

void UIFormManageBase::MakeBaseActiveClickHandler() {
    if (!OpenedSheetSelectedItem()) return;
    if (_canActivate)
        InvokeUIAction(MakeBaseActiveClickEvent);
    else
        TellOfSlot(MakeBaseActiveUnactiveButtonClickEvent);
}

void UIFormManageBase::CopyBaseClickHandler() {
    if (!OpenedSheetSelectedItem()) return;
    // Copying starts without an event, as the target is not known yet. The next click on another
    // slot raises CopyLayoutToEvent.
    if (_canCopy)
        SetMode(Mode::Copy);
    else
        TellOfSlot(CopyLayoutToUnactiveButtonClickEvent);
}

void UIFormManageBase::CancelClickHandler() {
    SetMode(Mode::Normal);
    InvokeUIAction(CancelClickEvent);
}

void UIFormManageBase::ManageBaseItemClicked(const Value& sender) {
    auto* slot = FormUtility::FindParentObject<UIManageBaseItem>(sender.AsObject<Component>());
    // In copy mode the source is the selected slot, so this check also keeps a layout from being
    // copied onto itself.
    if (!slot || slot->Selected()) return;
    if (_mode == Mode::Copy) {
        // The listener gets the source first and the target second. The form stays in copy mode
        // until the mode is set back from outside or the player cancels or changes the sheet.
        const std::vector<Value> sourceAndTarget{Value(Ref(OpenedSheetSelectedItem())), Value(Ref(slot))};
        return InvokeUIAction(CopyLayoutToEvent, New<UIEventArgsWithObjects>(this, sourceAndTarget));
    }
    slot->SetSelected(true);
    SetButtonsActive();
}

void UIFormManageBase::RemoveStates() {
    // The resets are started without waiting for one another, so they may finish in a different
    // order. Each gets the form's destroy token.
    for (std::string& key : BaseEditorHelper::GetLayoutKeys())
        BaseEditorHelper::ResetSavedState(std::move(key), DestroyToken()).Forget();
}

} // namespace orvanta
