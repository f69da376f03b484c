/*
 * Handles the choice of a row in the leaderboards and the button menu that opens beside it. A
 * click first clears the former choice, then marks the new row, stores the player's name or squad
 * id in the form and builds a menu from them. When a menu button is clicked, the stored values go
 * out with the action that matches the button's text. View model rows and widget rows keep their
 * choice in separate fields, but ResetSelectedInfo clears them together, so at most one row is
 * chosen.
 */
#include "ui/leaderboards/UIFormTop.h"
#include "config/Feature.h"
#include "config/texts/FormSquadControlConstants.h"
#include "config/texts/SelectedItemMenuConstants.h"
#include "core/services/StaticDependenciesHolder.h"
#include "core/settings/PlatformHelper.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/RectTransform.h"
#include "features/chat/ChatMuteHelper.h"
#include "model/world/LibModel.h"
#include "platform/account/UserInfo.h"
#include "ui/controls/ZO_Btn.h"
#include "ui/replay/UIOrvantaTVWidget.h"
#include "ui/scroll/UIScrollList.h"
#include "ui/widgets/UIButtonsMenu.h"

namespace orvanta {

using Entries = GlobalConstants::SelectedItemMenuConstants;
using SquadTexts = GlobalConstants::FormSquadControlConstants;

// ---- Choosing a row. A second tap on the same one takes the choice back.

void UIFormTop::TopUserClicked(TopUserViewModelBase& row) {
    // This has to be read before ResetSelectedInfo, which empties SelectedTopUserItem. Tapping row
    // A, then A again gives true the second time, so the row stays unmarked and the menu closes;
    // tapping B instead moves the choice.
    const bool wasChosen = SelectedTopUserItem.get() == &row;
    ResetSelectedInfo();
    if (wasChosen) return HideButtonsMenu(/*animation=*/true);
    row.Select(true);
    SelectedTopUserItem = &row;
    auto* place = dynamic_cast<RectTransform*>(row.ObjectTransform.Get());
    // Our own row, or one without a RectTransform to place the menu at, stays selected but gets no
    // menu.
    if (row.Model.IsItMe || !place) return HideButtonsMenu(/*animation=*/true);
    _playerName = row.Model.User ? row.Model.User->Name.ToString() : "";
    if (row.Model.Squad) _playerSquadId = row.Model.Squad->SquadId.AsPrimitive();
    // The id is an optional that the reset has emptied, and an empty optional differs from any
    // number. If our squad is 7, a player of squad 7 gives false, while one of squad 9 or one
    // without squad data gives true.
    CreateTopPlayerContextMenu(*place, _playerSquadId != Holder::LibModel->squadId);
}

void UIFormTop::TopSquadClicked(TopSquadViewModelBase& row) {
    const bool wasChosen = SelectedTopSquadItem.get() == &row;
    ResetSelectedInfo();
    if (wasChosen) return HideButtonsMenu(/*animation=*/true);
    row.Select(true);
    SelectedTopSquadItem = &row;
    auto* place = dynamic_cast<RectTransform*>(row.ObjectTransform.Get());
    if (row.Model.IsItOurs || !place) return HideButtonsMenu(/*animation=*/true);
    // No name is stored for a squad row. Its menu has a single entry, which needs just the id.
    _playerSquadId = row.Model.Squad.SquadId.AsPrimitive();
    CreateTopSquadContextMenu(*place);
}

// Does the toggling for the widget rows and tells whether the row is chosen now. On false the
// caller must stop, since the stored name and squad id have been cleared and the menu is closing.
bool UIFormTop::Choose(UITopRowWidget& row) {
    const bool wasChosen = _lastSelectedWidget.Get() == &row;
    ResetSelectedInfo();
    if (wasChosen) {
        HideButtonsMenu(/*animation=*/true);
        return false;
    }
    _lastSelectedWidget = &row;
    row.SetSelected(true);
    return true;
}

void UIFormTop::TopPlayersItemClicked(Component* sender) {
    auto* row = sender->GetSceneObject().GetComponentAbove<UITopPlayersWidget>();
    const Ref<TopPlayersItem> player = row ? row->TopPlayerInfo() : nullptr;
    // Choose comes last because it changes the selection. A click on a separator or on a row
    // without data ends before it and leaves the current choice and menu as they were.
    if (!player || player->IsSeparator || !Choose(*row)) return;
    _playerName = player->PlayerName;
    _playerSquadId = player->SquadId;
    CreateTopPlayerContextMenu(row->rectTransform(), SquadButtonIsVisible(*player));
}

void UIFormTop::TypedItemClicked(Component* sender) {
    auto* row = sender->GetSceneObject().GetComponentAbove<UITopSquadsWidget>();
    const Ref<SquadInfo> squad = row ? row->SquadInfo() : nullptr;
    if (!squad || squad->IsSeparator || !Choose(*row)) return;
    _playerSquadId = squad->id;
    CreateTopSquadContextMenu(row->rectTransform());
}

// Decides whether the invite entry is offered: just on the friends sheet, while we are in a squad,
// and for somebody else outside it. Where IsKakaoBuild is set, the player must also have a squad
// already, so a SquadId of 0 gives false there and true elsewhere.
bool UIFormTop::SquadButtonIsVisible(const TopPlayersItem& player) const {
    const LibModel& model = *Holder::LibModel;
    if (_currentSheet != SheetType::TopFriends || !model.IsInSquad()) return false;
    if (player.PlayerName == Holder::UserInfo->userName() || player.SquadId == model.squadId) return false;
    return !PlatformHelper::IsKakaoBuild || player.SquadId != 0;
}

// This button sits in the row itself, so the invite goes out without choosing the row or opening
// the menu.
void UIFormTop::InviteToSquadClicked(Component* sender) {
    auto* row = sender->GetSceneObject().GetComponentAbove<UITopPlayersWidget>();
    if (const Ref<TopPlayersItem> player = row ? row->TopPlayerInfo() : nullptr)
        InvokeUIAction(InviteToSquadEvent, player->PlayerName);
}

// ---- The menu

void UIFormTop::CreateTopPlayerContextMenu(RectTransform& target, bool showInviteToSquadButton) {
    if (!SelectedItemWidgetMenu) return;
    // The old menu goes at once, before the name check, so that a click on our own row still
    // closes the menu of another one.
    HideButtonsMenu(/*animation=*/false);
    if (_playerName == Holder::UserInfo->userName()) return;
    UIButtonsMenu::Texts entries{SquadTexts::VisitCommand};
    UIButtonsMenu::ButtonsSetup looks;
    if (Feature::UserProfile()) entries.push_back(SquadTexts::Profile);
    if (_playerSquadId) entries.push_back(SquadTexts::ViewSquadTitle);
    if (ShowAttackButton) entries.push_back(Entries::Attack);
    if (showInviteToSquadButton) {
        entries.push_back(Entries::InviteToSquad);
        // The look is keyed by the entry just added, hence it must be set right after push_back.
        // An invited player's entry stays in the menu, in grey.
        looks[entries.back()].Gray = InviteToSquadHelper::IsInvited(_playerName);
    }
    SelectedItemWidgetMenu->SetupButtonsWithAutoAlignmentCustomButtonsSetup(&target, SheetOf(_currentSheet).List.Get(),
                                                                            looks, /*pinToEdges=*/true, entries);
    SelectedItemWidgetMenu->Show();
}

void UIFormTop::CreateTopSquadContextMenu(RectTransform& target) {
    if (!SelectedItemWidgetMenu) return;
    HideButtonsMenu(/*animation=*/false);
    SelectedItemWidgetMenu->SetupButtonsWithAutoAlignment(&target, SheetOf(_currentSheet).List.Get(),
                                                          {SquadTexts::ViewSquadTitle}, /*pinToEdges=*/true);
    SelectedItemWidgetMenu->Show();
}

void UIFormTop::MenuItemClicked(Component* sender) {
    if (_currentSheet == SheetType::OrvantaTV) return OrvantaTVWidget->MenuItemClicked(sender);
    const auto* button = sender->GetComponent<ZO_Btn>();
    // Name and squad are copied here because ResetSelectedInfo clears the fields before the
    // actions are raised. The handlers therefore run with the menu hidden and no row chosen.
    const std::string entry = button ? button->ContentString : "", name = _playerName;
    const std::optional<int32_t> squad = _playerSquadId;
    HideButtonsMenu(/*animation=*/false);
    ResetSelectedInfo();
    // Entries are told apart by their text, so these comparisons must use the same constants that
    // the menu was built from. A new entry needs a branch here as well as a line in the menu.
    if (entry == SquadTexts::VisitCommand.Text()) return InvokeUIAction(OnVisitEvent, name);
    if (entry == SquadTexts::Profile.Text()) return InvokeUIAction(OnProfileEvent, name);
    if (entry == SquadTexts::ViewSquadTitle.Text()) return InvokeUIAction(OnViewSquadEvent, squad);
    if (entry == Entries::Attack.Text()) return InvokeUIAction(OnAttackEvent, name);
    if (entry == Entries::InviteToSquad.Text()) InvokeUIAction(InviteToSquadEvent, name);
}

void UIFormTop::HideButtonsMenu(bool animation) {
    if (SelectedItemWidgetMenu) SelectedItemWidgetMenu->Hide(animation);
}

// Our own rows stay marked.
void UIFormTop::ResetSelectedInfo() {
    // The exchange empties the field before the row is called, so a second reset finds nothing to
    // deselect.
    if (const auto row = std::exchange(SelectedTopUserItem, nullptr)) row->Select(false);
    if (const auto row = std::exchange(SelectedTopSquadItem, nullptr)) row->Select(false);
    // An own row is recognised by a MenuButton that exists but is switched off. Such a row gets
    // true here; one with an active button, or with none, gets false.
    if (UITopRowWidget* row = std::exchange(_lastSelectedWidget, nullptr).Get())
        row->SetSelected(row->MenuButton && !row->MenuButton->GetSceneObject().ActiveSelf());
    _playerName.clear();
    _playerSquadId.reset();
}

void UIFormTop::ScrollMoved(UIScrollList& list) {
    // A list that moves without being dragged keeps the menu and the choice. A drag ends both,
    // since the menu was placed at a row that is now moving away.
    if (list.Dragging()) MouseWheelHappend(list);
}

void UIFormTop::MouseWheelHappend(UIScrollList&) {
    HideButtonsMenu(/*animation=*/true);
    ResetSelectedInfo();
}

} // namespace orvanta
