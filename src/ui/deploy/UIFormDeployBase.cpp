/*
 * Runs the deploy bar: it turns clicks and digit keys into selections, and battle events into
 * changes on the cards. Input ends in TrySelectWidget, which sets the card's state and reports the
 * click to the form's listeners. Changes to a unit go the other way: a method finds the record in
 * the shared list, alters it and has its card redrawn. Construct has to run before OnEnable, which
 * already reads the model.
 */
#include "ui/deploy/UIFormDeployBase.h"

#include "app/root/AppGlobalState.h"
#include "battle/heroes/Hero.h"
#include "config/ClassIds.h"
#include "config/ConfigQueryHelpers.h"
#include "config/Names.h"
#include "config/texts/DialogStrings.h"
#include "config/texts/FormPlayingReplayConstants.h"
#include "core/settings/PlatformHelper.h"
#include "debug/console/DebugTool.h"
#include "engine/scene/Component.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/input/Input.h"
#include "localisation/TextHelper.h"
#include "model/world/LibModel.h"
#include "platform/account/UserInfo.h"
#include "sync/queue/SyncQueue.h"
#include "tools/deploy/DeployTool.h"
#include "ui/controls/ZO_Btn.h"
#include "ui/deploy/UIDeployUnitWidget.h"
#include "ui/forms/FormUtility.h"
#include "ui/forms/Shown.h"
#include "ui/motion/UISmoothTextCounter.h"
#include "ui/scroll/UIScrollItem.h"
#include "ui/scroll/UIScrollList.h"
#include "ui/text/ZoText.h"
#include "ui/widgets/UIPopupWidget.h"
#include "ui/widgets/UISelectableItem.h"

namespace orvanta {

using namespace GlobalConstants;
using HeroState = DeployUnitsInfo::HeroState;

UIFormDeployBase::~UIFormDeployBase() = default;

void UIFormDeployBase::Construct(LibModel& libModel, SyncQueue& syncQueue, AppGlobalState& appGlobalState,
                                 UserInfo& userInfo, ConfigQueryHelpers& queries) {
    // Only the addresses are kept, so these objects must outlive the form's use of them.
    _libModel = &libModel;
    _syncQueue = &syncQueue;
    _appGlobalState = &appGlobalState;
    _userInfo = &userInfo;
    _queries = &queries;
}

void UIFormDeployBase::OnEnable() {
    UIForm::OnEnable();
    Listen(true);
    ShowTutorialHelpText();
    ReturnHomeButton->SetText(FormPlayingReplayConstants::ReturnHomeButtonText);
}

void UIFormDeployBase::OnDisable() {
    UIForm::OnDisable();
    Listen(false);
}

void UIFormDeployBase::Listen(bool listen) {
    // The flag is cleared on enabling as well as disabling, so a cooldown from an earlier showing
    // does not carry over.
    _cooldownIsActive = false;
    // Adding and removing go through the same list of links below, so an event added there is also
    // removed when the form is disabled.
    const auto link = [&](auto& event, auto handler) {
        if (listen)
            event.Add(this, handler);
        else
            event.Remove(this, handler);
    };
    link(UIHeroSkinItemWidget::OnItemClickedEvent, &UIFormDeployBase::ShipSkinItemClickedHandler);
    link(UIDeployUnitWidget::OnSelected, &UIFormDeployBase::OnDeployUnitWidgetSelected);
    link(Hero::OnHeroReceiveDamage, &UIFormDeployBase::HeroReceiveDamageHandler);
    link(DebugTool::SCROLL_MASK_SWITCHED, &UIFormDeployBase::DebugToolScrollMaskSwitched);
}

void UIFormDeployBase::AfterFormOpened() {
    UIForm::AfterFormOpened();
    SetShown(UnitsScroll, true);
}

UIScrollList* UIFormDeployBase::GetScroll() const {
    return UnitsScroll.Get();
}

// A key acts once, as it goes down: picking a hero twice would spend his ability.
void UIFormDeployBase::OnFrame() {
    // Digits are ignored on mobile platforms and while something covers the battle. The test for
    // any key comes first, so a frame without input ends here at once.
    if (!Input::AnyKeyDown() || PlatformHelper::IsMobilePlatform() || DeployTool::BattleIsCovered()) return;
    constexpr int32_t keys = 10;
    for (int32_t position = 0; position < keys; ++position) {
        // The digits run as on a keyboard, with 0 last: position 0 gives (0 + 1) % 10 = 1 and
        // position 9 gives 10 % 10 = 0.
        if (!Input::KeyDown(KeyCode(int32_t(KeyCode::Digit0) + (position + 1) % keys))) continue;
        if (UIDeployUnitWidget* widget = WidgetOfKey(position)) TrySelectWidget(*widget);
        // The first digit found ends the search even if it has no card, so one frame selects at
        // most one card and the lower position wins.
        return;
    }
}

// As long as the row stands still, a card's number is its place in it.
UIDeployUnitWidget* UIFormDeployBase::ScrollToUnit(int32_t position) {
    // Only the upper end is checked, so the caller must not pass a negative position.
    if (position >= std::ssize(_unitsInfo)) return nullptr;
    UIDeployUnitWidget* widget = WidgetOf(*UnitsScroll, _unitsInfo[position].get());
    // The scroll moves only if it is not locked and the card is out of sight. The card is returned
    // in either case.
    if (widget && !UnitsScroll->Locked() && UnitsScroll->ChildRectInvisible(widget->Rectangle()))
        UnitsScroll->ScrollTo(widget->index, /*smooth=*/true);
    return widget;
}

UIDeployUnitWidget* UIFormDeployBase::WidgetOf(UIScrollList& scroll, const DeployUnitsInfo* record) {
    // The result can be null, so callers test it before use.
    return As<UIDeployUnitWidget>(scroll.GetWidgetAccordingData(record));
}

void UIFormDeployBase::ClearWidgets(UIScrollList& scroll) {
    // Items that are not deploy cards are passed over.
    for (UIScrollItem* item : scroll.GetAllScrollWidgets())
        if (auto* widget = As<UIDeployUnitWidget>(item)) widget->Clear();
}

void UIFormDeployBase::Redraw(const Ref<DeployUnitsInfo>& record) {
    // Altering a record does not change the picture, so methods that write to one call this
    // afterwards. If the record has no card, nothing is drawn and the record still holds the new
    // values.
    if (UIDeployUnitWidget* widget = WidgetOf(*UnitsScroll, record.get())) widget->RefreshBase(record);
}

bool UIFormDeployBase::IsVisible() const {
    // The small margin below 1 allows for rounding at the end of a fade. An alpha of 0.9995 counts
    // as visible, one of 0.9 does not.
    return RootGroup->Alpha() > 0.999f;
}

void UIFormDeployBase::SetFormMode(Mode mode) {
    // ControlFormMode runs only on a real change, and by then _formMode already holds the new
    // mode.
    if (std::exchange(_formMode, mode) != mode) ControlFormMode(mode);
}

void UIFormDeployBase::ResetForm() {
    // The selected record is dropped before the selected item, so the handler that SetSelectedData
    // may call does not find an old record here.
    SelectedDeployUnitsInfo = nullptr;
    SetSelectedData(nullptr);
    _unitsInfo.clear();
    _perksInfo.clear();
    ClearWidgets(*UnitsScroll);
    _units.clear();
    _perkItems.clear();
    _cooldownIsActive = false;
    ResetAllHeroWidgetsProgresses();
    SetFormMode(Mode::None);
    ShowHideReturnHomeButton(false);
}

void UIFormDeployBase::RefreshScrollItemsDataList() {
    RefreshUnitsDataList();
    RefreshPerksDataList();
}

void UIFormDeployBase::RefreshUnitsScroll() {
    // The records are rebuilt first, since the widgets are then updated from them.
    RefreshUnitsDataList();
    UpdateWidgets(ScrollUpdateMode::Units);
}

void UIFormDeployBase::ItemClicked(Component* sender) {
    auto* widget = FormUtility::FindParentObject<UIDeployUnitWidget>(sender);
    if (!widget) return;
    // This comes before the selection on purpose, as it tests the state the card had before the
    // click. The first click on a hero therefore only selects him, and a second one can open the
    // skin chooser. In the other order a single click would do both.
    RequestSkinChooser(*widget, /*onlyIfPopupHidden=*/true, /*onlyIfSelected=*/true);
    TrySelectWidget(*widget);
}

void UIFormDeployBase::ChangeHeroSkinItemClicked(Component* sender) {
    auto* widget = FormUtility::FindParentObject<UIDeployUnitWidget>(sender);
    if (!widget) return;
    // The change button asks for the chooser whatever the card's state, and even while the popup
    // is shown.
    RequestSkinChooser(*widget, /*onlyIfPopupHidden=*/false, /*onlyIfSelected=*/false);
    TrySelectWidget(*widget);
}

void UIFormDeployBase::RequestSkinChooser(UIDeployUnitWidget& widget, bool onlyIfPopupHidden, bool onlyIfSelected) {
    if (!ChooseHeroSkinPopup || (onlyIfPopupHidden && ChooseHeroSkinPopup->IsShown())) return;
    const DeployUnitsInfo* record = widget.DeployUnitInfo.get();
    // A card without a record, a unit that is no hero and a hero without skins to choose from are
    // turned away here.
    if (!record || !record->Hero || !record->ChooseHeroSkinAvailable) return;
    if (!onlyIfSelected || widget.State() == DeployWidgetState::Selected)
        InvokeUIAction(ShowChooseSkinDiaogEvent, &widget);
}

void UIFormDeployBase::TrySelectWidget(UIDeployUnitWidget& widget) {
    const DeployWidgetState before = widget.State();
    // Only a Normal card is selected, and other states are left alone. The click is reported
    // either way with the state before and after, so a listener can tell a new selection from a
    // repeated click.
    if (before == DeployWidgetState::Normal) widget.SetState(DeployWidgetState::Selected);
    InvokeUIAction(DeployUnitWidgetClickedEvent, CardClick{&widget, before, widget.State()});
}

void UIFormDeployBase::DeployUnit(bool perkToDeploy) {
    RefreshEnergyCounter();
    if (perkToDeploy) return RefreshPerksItemWidgets();
    // The local reference keeps the record alive even if the selected one is replaced during the
    // calls below.
    const Ref<DeployUnitsInfo> record = SelectedDeployUnitsInfo;
    if (!_selectedData || !record) return;
    const Ref<DeployItemData> item = FindDeployItem(_units, _selectedData->ClassId(), _selectedData->CellId);
    if (!item) return;
    // A whole new record is built, but only the values that a deployment can change are copied
    // over. The old object stays in place, because the list and the selection both refer to it.
    const Ref<DeployUnitsInfo> fresh = GetRefreshedDeployUnitsInfoData(item->ClassId(), item->Count, item->CellId);
    if (record->Hero && fresh->Hero) {
        record->UseControlCount = fresh->UseControlCount;
        record->UseLeftCount = fresh->UseLeftCount;
        record->HeroPerkClassId = fresh->HeroPerkClassId;
        record->HeroPerkUsed = fresh->HeroPerkUsed;
        // A state of None is stored as HeroDeployed, while others such as PerkDeployed or Died are
        // copied as they are.
        record->HeroCurrentState =
            fresh->HeroCurrentState == HeroState::None ? HeroState::HeroDeployed : fresh->HeroCurrentState;
    }
    record->Count = fresh->Count;
    record->State = fresh->State;
    if (record->IsZerg()) return RefreshUnitsScroll(); // The larva that it has cost counts for all zergs.
    Redraw(record);
}

Ref<DeployUnitsInfo> UIFormDeployBase::RecordOnScroll(int32_t classId) const {
    // The first record of the class wins and cells are not told apart, so this does not suit a
    // class that fills several cells. Null means that the class is not on the bar.
    const auto found = std::ranges::find_if(_unitsInfo, [&](const auto& record) { return record->ClassId == classId; });
    return found == _unitsInfo.end() ? nullptr : *found;
}

void UIFormDeployBase::RefreshItemByClassId(int32_t classId, bool heroSkinClassIdChanged) {
    const Ref<DeployUnitsInfo> record = RecordOnScroll(classId);
    if (!record) return;
    // If the flag is false, the record keeps its skin and only the other battle data is renewed.
    RefreshHeroByActualData(*record, heroSkinClassIdChanged);
    Redraw(record);
}

void UIFormDeployBase::LockHeroPerkIfDied(int32_t heroClassId) {
    const Ref<DeployUnitsInfo> record = RecordOnScroll(heroClassId);
    if (!record) return;
    // The hero is looked up without a cell. If he is no longer among the units, his count becomes
    // 0.
    const Ref<DeployItemData> item = FindDeployItem(_units, heroClassId);
    record->Count = item ? item->Count : 0;
    record->HeroCurrentState = HeroState::Died;
    Redraw(record);
}

void UIFormDeployBase::HeroReceiveDamageHandler(Hero& hero) {
    // A defending hero may have the same class as one on the bar, so his damage must not reach
    // that card.
    const Ref<DeployUnitsInfo> record = hero.IsDefender() ? nullptr : RecordOnScroll(hero.ClassId());
    if (!record) return;
    record->HeroLeftHpPart = hero.GetLeftHpPart();
    Redraw(record);
}

void UIFormDeployBase::ResetAllHeroWidgetsProgresses() {
    for (UIScrollItem* item : UnitsScroll->GetAllScrollWidgets())
        if (auto* widget = As<UIDeployUnitWidget>(item)) widget->ClearProgress();
}

UIDeployUnitWidget* UIFormDeployBase::GetSquadUnitsWidgetIfVisible() const {
    // Only cards in view are searched, so a squad that is scrolled out of sight gives null.
    for (UIScrollItem* item : UnitsScroll->GetVisibleWidgets())
        if (auto* widget = As<UIDeployUnitWidget>(item); widget && widget->UnitClass == ObjectsClassIds::Squad)
            return widget;
    return nullptr;
}

void UIFormDeployBase::RefreshEnergyCounter() {
    // Outside a battle the counter is left as it is, neither shown nor hidden.
    if (_appGlobalState->AppState != AppState::Battle) return;
    // The counter needs both perks on the bar and a ship whose stored value is above 0.
    const bool isShown =
        HasPerkItems() && _libModel->Get(WorldSections::User, "buildings", std::to_string(ObjectsClassIds::Ship)) > 0;
    SetShown(EnergyCounter, isShown);
    if (isShown) EnergyCounter->Counter->SetText(EnergyText(_userInfo->energy));
}

void UIFormDeployBase::UpdateLarva(int32_t larva) {
    LarvaCounter->Counter->SetText(TextHelper::ToDigitNumber(larva));
}

void UIFormDeployBase::UpdatePerksCooldown(bool active) {
    RefreshEnergyCounter();
    // The flag is set before the perk cards are refreshed, so that the refresh meets the new
    // value.
    _cooldownIsActive = active;
    RefreshPerksItemWidgets();
}

void UIFormDeployBase::ControlPerksInteractableByReplaySpeed(int32_t speed) {
    if (_speedGate.Report(speed)) ControlPerksInteractableBySpeedInternal();
}

void UIFormDeployBase::ControlPerksInteractableBySpeedInternal() {
    // If the gate has no speed due, nothing changes. Otherwise perks can be used at speed 1 alone,
    // and a speed of 2 locks them.
    if (const std::optional<int32_t> speed = _speedGate.TakeDue()) SetPerksInteractable(*speed == 1);
}

void UIFormDeployBase::HideUnitsPerks() {
    SetShown(UnitsScroll, false);
}

void UIFormDeployBase::DisableOnlineUnitsCounter() {
    SetShown(OnlineUnitsCounter, false);
}

void UIFormDeployBase::ShowHideReturnHomeButton(bool show) {
    SetShown(ReturnHomeButton, show);
}

void UIFormDeployBase::ShowTutorialHelpText() {
    ShowText(TutorialHelpText, DialogStrings::TapToDeployOnFreeArea, !_libModel->TutorialCompleted());
}

void UIFormDeployBase::HideTutorialHelpText() {
    SetShown(TutorialHelpText, false);
}

void UIFormDeployBase::HideChooseHeroSkinPopupInstantly() {
    // The popup is optional, so a form without one skips this.
    if (ChooseHeroSkinPopup) ChooseHeroSkinPopup->HideInstantly();
}

void UIFormDeployBase::RefreshShipSkinSelectWidget(bool isEnabled) {
    RefreshShipSkin(isEnabled);
    ShowText(ChangeShipSkinButton, FormPlayingReplayConstants::ChangeHeroSkinButtonText, isEnabled);
    RefreshPerksButtonIcon();
}

void UIFormDeployBase::RefreshShipSkin(bool isEnabled) {
    if (!ShipSkinItemWidget) return;
    // The widget serves as a preview here, so its own button is switched off.
    if (ShipSkinItemWidget->Button) ShipSkinItemWidget->Button->Setinteractable(false);
    // The active skin is preferred, then the entry that stands for no skin. If neither exists, the
    // widget is hidden.
    auto worn = std::ranges::find_if(ShipSkins, [](const auto& skin) { return skin->ActiveSkin; });
    if (worn == ShipSkins.end())
        worn = std::ranges::find_if(ShipSkins, [](const auto& skin) { return skin->NoSkinItem; });
    SetShown(ShipSkinItemWidget, isEnabled && worn != ShipSkins.end());
    if (!isEnabled || worn == ShipSkins.end()) return;
    // The preview flag and the level of 0 are set on a clone, so the entry in ShipSkins keeps its
    // own values.
    const Ref<SkinItem> preview = (*worn)->Clone();
    preview->IsPreviewItem = true;
    preview->Level = 0;
    ShipSkinItemWidget->RefreshBase(preview);
}

void UIFormDeployBase::ChangeShipSkinButtonClicked() {
    // The dialog is requested only while the popup is hidden, so a second press does not ask for
    // it again.
    if (ChooseHeroSkinPopup && !ChooseHeroSkinPopup->IsShown())
        InvokeUIAction(ShowChooseShipSkinDialogEvent, ShipSkinItemWidget.Get());
}

void UIFormDeployBase::DebugToolScrollMaskSwitched(bool value) {
    // The value is stored as well as applied, so it can still be read after this event.
    _scrollMaskSwitchedFormDebugTool = value;
    SwitchScrollMask(nullptr, value);
}

} // namespace orvanta
