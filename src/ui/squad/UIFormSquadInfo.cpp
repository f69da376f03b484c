/*
 * Shows a squad on one of three pages: its members, its description or the description editor. The
 * mode says which pages are allowed, and each change of page goes through SetCurrentContentType,
 * which refuses the others and lets SetupContent redraw. UpdateSquadInfoData stores the record
 * first and then fills the texts, the editor and the member list from it. A click on a member
 * opens a short menu, and the choice leaves as an action with the member's name. ClearSelection
 * ends that menu when the page changes or the list is touched.
 */
#include "ui/squad/UIFormSquadInfo.h"

#include "config/ConfigConstants.h"
#include "config/Feature.h"
#include "config/texts/DialogStrings.h"
#include "config/texts/FormBaseEditorConstants.h"
#include "config/texts/FormSquadControlConstants.h"
#include "core/services/StaticDependenciesHolder.h"
#include "engine/ui/RectTransform.h"
#include "features/squadevents/SquadEventHelper.h"
#include "localisation/L10N.h"
#include "localisation/TextHelper.h"
#include "platform/account/UserInfo.h"
#include "sync/records/SquadMember.h"
#include "tools/chain/Wiring.h"
#include "ui/controls/UIExtentions.h"
#include "ui/controls/ZO_Btn.h"
#include "ui/forms/FormUtility.h"
#include "ui/forms/Shown.h"
#include "ui/scroll/UIScrollList.h"
#include "ui/squad/BadgeWidgetHelper.h"
#include "ui/squad/SquadMemberRows.h"
#include "ui/squad/UIBadgeWidget.h"
#include "ui/squad/UISquadSettingsEditor.h"
#include "ui/text/AsTyped.h"
#include "ui/text/ZoText.h"
#include "ui/widgets/UIButtonsMenu.h"

namespace orvanta {

using Form = UIFormSquadInfo;
using Texts = GlobalConstants::FormSquadControlConstants;

static const Registered<UIFormSquadInfo> registered;

UIFormSquadInfo::~UIFormSquadInfo() = default;

void UIFormSquadInfo::OnEnable() {
    UIForm::OnEnable();
    ShowText(MembersSpriteLabel, Texts::SquadInfoTitlesMembers.Text());
    ShowText(RequiredFameSpriteLabel, Texts::SquadMinFameLable.Text());
    ShowText(TypeSpriteLabel, Texts::SquadInfoTitlesType.Text());
    BackButton->SetText(Texts::BackButton.Text());
    SaveChangesButton->SetText(GlobalConstants::FormBaseEditorConstants::SaveButtonTextText.Text());
    if (!_squadInfoData) ShowLoadingMessage(Texts::LoadingSquadInfo.Text()); // It also comes back from behind a window.
    ClearSelection();
    Listen(true);
}

void UIFormSquadInfo::OnDisable() {
    Listen(false);
    UIForm::OnDisable();
}

// OnEnable and OnDisable pass true and false, so whatever is wired here is also taken off again.
// The wheel leads straight to ClearSelection, while a move has to prove a drag first.
void UIFormSquadInfo::Listen(bool listen) {
    const Wiring wire(this, listen);
    wire(SquadMembersScrollList->ScrollPopulated, &Form::OnMembersPopulated);
    wire(SquadMembersScrollList->ScrollMoved, &Form::OnMembersMoved);
    wire(SquadMembersScrollList->MouseWheelHappend, &Form::ClearSelection);
}

void UIFormSquadInfo::ShowLoadingMessage(std::string_view text) {
    // An empty text hides the label, which is how ShowMembers takes the message away.
    ShowText(LoadingSprite, text, !text.empty());
}

// ---- Which page is shown

void UIFormSquadInfo::HideAllContentTypeGroups() {
    for (const Handle<SceneObject>& group : {SquadInfoGroup, SquadDescriptionGroup, SquadDescriptionEditGroup})
        SetShown(group, false);
    // The back button goes away with the pages, so code that wants it has to show it after
    // SetupContent has run.
    SetShown(BackButton, false);
}

static bool Allows(Form::Mode mode, Form::ContentType content) {
    using Content = Form::ContentType;
    // The editor is the only page in EditDescription. ViewDescription allows the description
    // alone, View the description and the members.
    if (mode == Form::Mode::EditDescription) return content == Content::DescriptionEdit;
    return content == Content::Description || (mode == Form::Mode::View && content == Content::Members);
}

void UIFormSquadInfo::SetCurrentMode(Mode mode) {
    // The mode is stored first, because SetCurrentContentType checks the new page against it.
    _currentMode = mode;
    // A page that the new mode also allows stays: going from View to ViewDescription while the
    // description is open switches nothing. Going from the members to EditDescription opens the
    // editor.
    if (Allows(mode, _currentContentType)) return;
    SetCurrentContentType(mode == Mode::EditDescription   ? ContentType::DescriptionEdit
                          : mode == Mode::ViewDescription ? ContentType::Description
                                                          : ContentType::Members);
}

void UIFormSquadInfo::SetCurrentContentType(ContentType content) {
    if (!Allows(_currentMode, content)) return;
    _currentContentType = content;
    SetupContent();
}

void UIFormSquadInfo::SetupContent() {
    // Everything is hidden first, so nothing of the former page can remain beside the new one.
    HideAllContentTypeGroups();
    const bool hasMembers = _currentContentType == ContentType::Members;
    SetShown(SquadInfoGroup, hasMembers);
    SetShown(SquadDescriptionGroup, _currentContentType == ContentType::Description);
    SetShown(SquadDescriptionEditGroup, _currentContentType == ContentType::DescriptionEdit);
    SetShown(InfoButton, hasMembers);
    SetShown(JoinButton, _currentMode == Mode::View);
    SetShown(SquadLevelGroup, ConfigConstants::show_squads_level == 1);
    // Before the data arrives, or for a squad without a name, a general title takes the place of
    // the name.
    const bool hasName = _squadInfoData && !_squadInfoData->name.empty();
    ShowText(FormTitleSprite, hasName ? _squadInfoData->name : Texts::ViewSquadTitle.Text());
    ClearSelection();
}

void UIFormSquadInfo::InfoButtonClicked() {
    SetCurrentContentType(ContentType::Description);
    // The switch of page above hides the back button on its way through SetupContent, so it is
    // shown only afterwards.
    SetShown(BackButton, true);
}

void UIFormSquadInfo::BackButtonClicked() {
    // Only a description opened in View mode has the members to go back to. In the other cases the
    // listener is asked to leave the form.
    if (_currentMode != Mode::View || _currentContentType != ContentType::Description)
        return InvokeUIAction(OnBackCallback);
    SetCurrentContentType(ContentType::Members);
    // Switching the page does not fill the list. Data that arrived while the description was open
    // skipped it, so the list is filled now.
    ShowMembers();
}

// ---- What is known of the squad

void UIFormSquadInfo::UpdateSquadInfoData(const Ref<SquadInfo>& data) {
    // Null changes nothing, and the squad shown last stays.
    if (!data) return;
    // This comes before the rest, because SetupContent takes the title from the stored record and
    // ShowsTournament reads it too.
    _squadInfoData = data;
    SetupContent();
    const auto type = SquadType(data->type);
    ShowText(SquadDescriptionLbl, AsTyped(data->description));
    ShowText(SquadLevelCounter, std::to_string(data->lvl));
    ShowText(MembersSpriteCounter, TextHelper::ToDigitNumber(data->members_count) + "/" +
                                       TextHelper::ToDigitNumber(ConfigConstants::squad_max_members));
    ShowText(FameSpriteCounter, TextHelper::ToDigitNumber(data->total_fame));
    ShowText(RequiredFameSpriteCounter, TextHelper::ToDigitNumber(data->min_fame));
    ShowText(TypeSpriteCounter, L10N::GetLocalizedEnumTypeValueSquadType(type));
    if (BadgeView) BadgeWidgetHelper::SetupBadge(data->badge, ConfigConstants::badge_scroll_scale, *BadgeView);
    // A squad without a badge gives the editor the default one to start from.
    Editor->Setup(type, data->min_fame, data->description, data->badge ? data->badge : Badge::GetDefaultBage());
    SetShown(TournamentGroup, ShowsTournament());
    ShowText(tournamentScoreCounter, TextHelper::ToDigitNumber(data->tournament_score.value_or(0)));
    SetupFavoriteButtons(*data);
    ShowMembers();
}

// The record must be present, and both callers have made sure of it. Registration is required in
// either case; after that the forced mode or the helper's answer is enough. A squad that is not
// registered gets false even in the forced mode.
bool UIFormSquadInfo::ShowsTournament() const {
    return _squadInfoData->tournament_registered &&
           (_squadInfoData->ForceTournamentInfoGuiMode ||
            _squadEventHelper->ShouldShowTournamentScoreGuiInfo(nullptr, /*evenIfNotParticipatesInTournament=*/true,
                                                                /*onlyForCurrentTournament=*/true));
}

void UIFormSquadInfo::SetupFavoriteButtons(const SquadInfo& data) {
    // The two buttons exclude each other, and neither is shown while the description is edited or
    // when favorites are switched off.
    const bool isOn = ConfigConstants::enable_favorite_squads == 1 && _currentMode != Mode::EditDescription;
    SetShown(AddSquadToFavouriteBtn, isOn && !data.is_favorite);
    SetShown(RemoveSquadFromFavouriteBtn, isOn && data.is_favorite);
}

void UIFormSquadInfo::SetJoinButtonEnabled(bool enabled) {
    JoinButton->SetInteractable(enabled);
    SetJoinButtonGrayScaled(enabled);
}

void UIFormSquadInfo::SetJoinButtonGrayScaled(bool enabled) {
    // The parameter says enabled, so gray is its opposite: true gives full color. Called on its
    // own, this changes the look and leaves the button's response to clicks as it was.
    UIExtentions::SetGrayScale(JoinButton.Get(), !enabled);
}

void UIFormSquadInfo::ShowMembers() {
    // On the other pages, or before the data arrives, there is no list to fill, and only the
    // message is removed.
    if (_currentContentType != ContentType::Members || !_squadInfoData) return ShowLoadingMessage("");
    // The argument is true only when the tournament view is forced and showing all members is not.
    SquadInfo::Members members = _squadInfoData->GetSquadMembers(_squadInfoData->ForceTournamentInfoGuiMode &&
                                                                 !_squadInfoData->ForceShowAllSquadMembersInTournament);
    _squadInfoData->SetSquadForMembers(&members);
    // An event order, if one applies, replaces the two usual ones.
    if (!SquadInfo::SortSquadMembersByEvent(members)) {
        if (ShowsTournament())
            SquadInfo::SortSquadMembersByTournamentScore(members);
        else
            SquadInfo::SortSquadMembersList(members);
    }
    if (!members.empty()) {
        ShowLoadingMessage(GlobalConstants::DialogStrings::Loading.Text());
        return SquadMembersScrollList->Refresh(ScrollItems(members.begin(), members.end()));
    }
    SquadMembersScrollList->Clear();
    // An empty list gives its reason where the loading text would stand, with separate wording for
    // a tournament.
    ShowLoadingMessage(L10N::GetLocalizedL10NInfo(ShowsTournament() ? "ftc_se_no_tournament_members" : "fst_no_data"));
}

// ---- The menu of a member

void UIFormSquadInfo::ClearSelection() {
    if (SquadItemMenu && SquadItemMenu->Shown()) SquadItemMenu->Hide(/*animation=*/true);
    if (_selectedSquadItemWidget) _selectedSquadItemWidget->SetSelected(false);
    _selectedSquadItemWidget = nullptr;
    _selectedSquadMemberName.clear();
}

void UIFormSquadInfo::OnMembersMoved(UIScrollList& list) {
    if (list.Dragging()) ClearSelection();
}

void UIFormSquadInfo::OnLateFrame() {
    // A stored name means that a menu was opened, since the name is set just before Show and
    // emptied by ClearSelection. If the menu closes by itself, the mark is removed here.
    if (!_selectedSquadMemberName.empty() && SquadItemMenu->IsGone()) ClearSelection();
}

void UIFormSquadInfo::SquadInfoMemberWidgetClicked(Component* sender) {
    auto* row = FormUtility::FindParentObject<UISquadInfoMemberWidget>(sender);
    // Copied before ClearSelection empties it. The comparison below lets a second click on the
    // same member close the menu without opening it again.
    const std::string former = _selectedSquadMemberName;
    ClearSelection();
    if (!row || !row->SquadMemberInfo() || row->SquadMemberInfo()->name == former) return;
    const std::string name = row->SquadMemberInfo()->name;
    // The player's own row opens no menu, though the click has already closed the one before.
    if (Holder::UserInfo->CheckOurNameOrUid(name)) return;
    _selectedSquadMemberName = name;
    _selectedSquadItemWidget = row;
    row->SetSelected(true);
    UIButtonsMenu::Texts entries{std::string(Texts::VisitCommand.Text())};
    if (Feature::UserProfile()) entries.emplace_back(Texts::Profile.Text());
    SquadItemMenu->SetupButtonsWithAutoAlignment(&row->rectTransform(), SquadMembersScrollList.Get(), entries,
                                                 /*pinToEdges=*/true);
    SquadItemMenu->Show();
}

void UIFormSquadInfo::MenuItemClicked(Component* sender) {
    const auto* button = dynamic_cast<ZO_Btn*>(sender);
    if (!button) return;
    // Both strings are copies, because ClearSelection empties the stored name; without them the
    // action would go out with no member.
    const std::string entry = button->ContentString, name = _selectedSquadMemberName;
    SquadItemMenu->Hide(/*animation=*/false);
    ClearSelection();
    if (entry == Texts::VisitCommand.Text()) return InvokeUIAction(OnVisitCallback, name);
    if (entry == Texts::Profile.Text()) InvokeUIAction(OnProfileEvent, name);
}

} // namespace orvanta
