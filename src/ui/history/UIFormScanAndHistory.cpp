/*
 * Fills the form for scans and attack logs, and runs the menu that opens for a row. Rows call the
 * handlers with themselves as argument: replay and revenge pass the row's attack straight to an
 * event, while OnMenuHandler keeps it in _menuAttack until MenuItemClicked picks an event or
 * CloseMenu drops it. Switching between the logs, dragging the list or turning the wheel closes
 * the menu too.
 */
#include "ui/history/UIFormScanAndHistory.h"

#include "config/Feature.h"
#include "config/Names.h"
#include "config/texts/FormSquadControlConstants.h"
#include "config/texts/SelectedItemMenuConstants.h"
#include "core/services/StaticDependenciesHolder.h"
#include "engine/scene/Component.h"
#include "engine/scene/Fields.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/RectTransform.h"
#include "localisation/TextHelper.h"
#include "model/world/LibModel.h"
#include "ui/controls/ZOBtnStyle.h"
#include "ui/controls/ZO_Btn.h"
#include "ui/forms/FormUtility.h"
#include "ui/forms/Shown.h"
#include "ui/history/AttackRows.h"
#include "ui/scroll/UIScrollList.h"
#include "ui/text/ZoFontStyle.h"
#include "ui/text/ZoText.h"
#include "ui/widgets/UIButtonsMenu.h"

namespace orvanta {

using Entries = GlobalConstants::SelectedItemMenuConstants;
using SquadTexts = GlobalConstants::FormSquadControlConstants;

static const Registered<UIFormScanAndHistory> registered;

static const Ref<Attack>& AttackOf(Component* row) {
    // A component of another type makes this cast throw std::bad_cast. The reference points into
    // the row, so whoever keeps the attack for later must copy the Ref.
    return dynamic_cast<UIAttackRow&>(*row).AttackInfo;
}

static UIButtonsMenu::Texts MenuEntriesOf(const Attack& attack) {
    UIButtonsMenu::Texts entries{Entries::VisitUpCase};
    if (Feature::UserProfile()) entries.push_back(SquadTexts::ProfileUpCase);
    // A squad id of 0 means no squad, and the player's own squad gets no entry either.
    if (attack.squad_id > 0 && attack.squad_id != Holder::LibModel->squadId)
        entries.push_back(Entries::ViewSquadUpCase);
    if (attack.replay_available) entries.push_back(Entries::ShareReplayUpCase);
    return entries;
}

void UIFormScanAndHistory::OnCreate() {
    UIForm::OnCreate();
    List->ScrollMoved.Add(this, &UIFormScanAndHistory::OnScrollMoved);
    List->MouseWheelHappend.Add(this, &UIFormScanAndHistory::OnMouseWheel);
}

void UIFormScanAndHistory::UpdateFame(int32_t fame) {
    Fame->SetText(TextHelper::ToDigitNumber(fame));
}

void UIFormScanAndHistory::UpdateScanCost(int32_t cost) {
    // Having exactly the cost is enough.
    const bool canPay = Holder::LibModel->GetFromOurWorldNoDry(WorldSections::User, "resources", "minerals") >= cost;
    ScanCost->SetZoFontStyle(canPay ? AvailableStyle : UnavailableStyle);
    ScanCost->SetText(TextHelper::ToDigitNumber(cost));
}

void UIFormScanAndHistory::SetupUnderShieldAttack(int32_t cutTime) {
    SetShown(UnderShieldLayout, cutTime > 0);
    UnderShieldCounter->SetText(
        "-" + FormUtility::FormatSecondsWithoutZeros(cutTime, /*returnThree=*/false, /*shortTimeNames=*/true));
}

void UIFormScanAndHistory::SetupHistoryModeButtons(AttackHistoryMode mode) {
    // The menu belongs to a row of the log shown so far, so it goes at once, without animation.
    CloseMenu(/*animation=*/false);
    DefenceLogButton->SetStyle(mode == AttackHistoryMode::Defence ? ChosenModeStyle : OtherModeStyle);
    AttackLogButton->SetStyle(mode == AttackHistoryMode::Attack ? ChosenModeStyle : OtherModeStyle);
}

void UIFormScanAndHistory::SetInfo(std::string_view text) {
    List->Refresh({});
    ShowText(Info, text);
}

void UIFormScanAndHistory::RefreshAttacks(const std::vector<Ref<Attack>>& attacks) {
    SetShown(Info, false);
    List->Clear();
    List->Refresh(AttackRowData::ListOf(attacks));
}

void UIFormScanAndHistory::OnReplayHandler(Component* row) {
    InvokeUIAction(ReplayEvent, AttackOf(row));
}

void UIFormScanAndHistory::OnRevengeHandler(Component* row) {
    InvokeUIAction(RevengeEvent, AttackOf(row));
}

void UIFormScanAndHistory::OnMenuHandler(Component* row) {
    // A second press on the same row closes the menu; a press on another row sets it up there,
    // with the entries for that attack.
    if (Menu->Shown() && _menuAttack == AttackOf(row)) return CloseMenu(/*animation=*/true);
    _menuAttack = AttackOf(row);
    Menu->SetupButtonsWithAutoAlignment(row->GetComponent<RectTransform>(), List.Get(), MenuEntriesOf(*_menuAttack),
                                        /*pinToEdges=*/true);
    Menu->Show();
}

void UIFormScanAndHistory::MenuItemClicked(Component* sender) {
    // CloseMenu clears _menuAttack, so the attack is copied first; the entry's text is also read
    // before the menu is hidden.
    const Ref<Attack> attack = _menuAttack;
    const std::string entry = sender->GetComponent<ZO_Btn>()->ContentString;
    CloseMenu(/*animation=*/false);
    if (!attack) return;
    // Entries are told apart by their localised text, from the same constants that MenuEntriesOf
    // uses. A new entry there needs a line here as well, or a click on it only closes the menu.
    if (entry == Entries::VisitUpCase.Text()) return InvokeUIAction(VisitEvent, attack);
    if (entry == SquadTexts::ProfileUpCase.Text()) return InvokeUIAction(OnProfileEvent, attack);
    if (entry == Entries::ViewSquadUpCase.Text()) return InvokeUIAction(ViewSquadEvent, attack);
    if (entry == Entries::ShareReplayUpCase.Text()) InvokeUIAction(ShareReplayEvent, attack);
}

void UIFormScanAndHistory::OnScrollMoved(UIScrollList& list) {
    // A move of the list without a drag leaves the menu open.
    if (list.Dragging()) CloseMenu(/*animation=*/true);
}

void UIFormScanAndHistory::OnMouseWheel(UIScrollList&) {
    CloseMenu(/*animation=*/true);
}

void UIFormScanAndHistory::CloseMenu(bool animation) {
    // Hide runs only if an attack was held, so the repeated calls during a drag do nothing after
    // the first.
    if (std::exchange(_menuAttack, nullptr)) Menu->Hide(animation);
}

} // namespace orvanta
