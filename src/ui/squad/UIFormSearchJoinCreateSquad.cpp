/*
 * Runs the form where a player searches for a squad, picks a suggested one or founds his own, on
 * three sheets of which one is shown at a time. It sends no requests itself: clicks and typed
 * names become events, and the owner answers through the Update methods. The search sheet has two
 * modes, each with its own input field, and the stored mode decides which field is read. Loading
 * texts are shown before a list is filled and hidden once it reports that it is populated.
 */
#include "ui/squad/UIFormSearchJoinCreateSquad.h"

#include "config/ConfigConstants.h"
#include "config/texts/FormSearchJoinCreateSquadConstants.h"
#include "core/services/StaticDependenciesHolder.h"
#include "engine/base/text/Strings.h"
#include "model/world/CostValueType.h"
#include "ui/controls/UIIconValueCostCounter.h"
#include "ui/controls/ZO_Btn.h"
#include "ui/forms/FormUtility.h"
#include "ui/forms/Shown.h"
#include "ui/scroll/UIScrollList.h"
#include "ui/squad/UISquadInfoItemWidget.h"
#include "ui/squad/UISquadSettingsEditor.h"
#include "ui/text/InputProxy.h"
#include "ui/text/ZoText.h"

namespace orvanta {

using Form = UIFormSearchJoinCreateSquad;
using Texts = GlobalConstants::FormSearchJoinCreateSquadConstants;

static const Registered<UIFormSearchJoinCreateSquad> registered;

UIFormSearchJoinCreateSquad::~UIFormSearchJoinCreateSquad() = default;

void UIFormSearchJoinCreateSquad::OnEnable() {
    UIForm::OnEnable();
    SearchSquadButton->SetText(Texts::SearchSquadButtonText.Text());
    JoinSquadButton->SetText(Texts::JoinSquadButtonText.Text());
    CreateSquadButton->SetText(Texts::CreateSquadButtonText.Text());
    ShowText(CreateSquadSheetSquadNameLabelText, Texts::SquadNameLable.Text());
    // The two modes of the search sheet have a button each, with the same words.
    for (const Handle<ZO_Btn>& button : {MessagePanelSearchSquadButton, SearchSheetContainsResultsSearchButton})
        button->SetText(Texts::SearchSquadSearchSheetSearchButtonText.Text());
    for (const Handle<InputProxy>& input : {SearchNoResultsYetInput, SearchContainsResultInput}) {
        input->SetPrompt(Texts::ClickToTypeSquadNameToSearch.Text());
        input->IsSearch = true;
    }
    NewSquadNameInput->SetPrompt(Texts::ClickToTypeName.Text());
    // All three fields pass their text through ControlName while it is edited, so a searched name
    // and a new name obey the same rules.
    for (const Handle<InputProxy>& input : {SearchNoResultsYetInput, SearchContainsResultInput, NewSquadNameInput})
        input->InputOwnerTextControlEvent = Callback<std::string(const std::string&)>(this, &Form::ControlName);
    // Both lists are wired alike, each with its own handler.
    for (const auto& [list, handler] : {std::pair(SearchSquadsSheetScrollList, &Form::OnSearchPopulated),
                                        std::pair(JoinSquadsSheetScrollList, &Form::OnJoinPopulated)}) {
        // The event passes the list, but the handlers take nothing, so the callback drops the
        // argument.
        const auto told = Callback<void(UIScrollList&)>::WithoutArguments(this, handler);
        // Enabling may happen many times. Removing first keeps a handler from being added twice.
        list->ScrollPopulated.Remove(told);
        list->ScrollPopulated.Add(told);
    }
}

// Shares the settings editor's text rules, with the length limit for squad names.
std::string UIFormSearchJoinCreateSquad::ControlName(const std::string& text) const {
    return UISquadSettingsEditor::ControlText(text, ConfigConstants::squad_name_max_chars);
}

void UIFormSearchJoinCreateSquad::InitialSheetsSetup() {
    // Starts the new squad as open, with no minimum fame, no description and no existing squad
    // behind it.
    Editor->Setup(SquadType::open, 0, "", /*own=*/nullptr);
    SetupSearchSquadContent(SearchSquadSheetMode::NoResultsYet);
}

// Styles the three buttons and shows the matching sheet in one pass, so the highlight and the
// content cannot disagree.
void UIFormSearchJoinCreateSquad::SetCurrentSheet(SheetType sheet) {
    _currentSheet = sheet;
    // The tuples refer to the form's handles and do not copy them.
    const std::tuple<const Handle<ZO_Btn>&, const Handle<SceneObject>&, SheetType> sheets[] = {
        {SearchSquadButton, SearchSquadSheet, SheetType::SearchSquad},
        {JoinSquadButton, JoinSquadSheet, SheetType::JoinSquad},
        {CreateSquadButton, CreateSquadSheet, SheetType::CreateSquad}};
    for (const auto& [button, content, type] : sheets) {
        const bool isActive = type == sheet;
        button->SetStyle(isActive ? ActiveSheetStyle : OtherSheetStyle);
        SetShown(content, isActive);
    }
}

// Empties both lists and puts the suggestions back into their waiting state, which
// UpdateFindToJoinResults ends.
void UIFormSearchJoinCreateSquad::ResetScrollsPositions() {
    SearchSquadsSheetScrollList->Clear();
    JoinSquadsSheetScrollList->Clear();
    SetShown(MessageText, false);
    // It shows until the suggestions are there.
    SetShown(JoinSquadSheetLoadingSprite, true);
}

// ---- Search

void UIFormSearchJoinCreateSquad::SetupSearchSquadContent(SearchSquadSheetMode mode) {
    // Stored as well as shown, because SearchInput picks its field by it.
    _searchSheetMode = mode;
    const bool hasSearched = mode == SearchSquadSheetMode::ContainsSearchResults;
    SetShown(SearchResults, hasSearched);
    SetShown(MessagesPanel, !hasSearched);
    if (!hasSearched) ShowText(MessagePanelAcceptText, Texts::SearchSquadSearchSheetMessagePanelAcceptText.Text());
}

InputProxy& UIFormSearchJoinCreateSquad::SearchInput() const {
    return _searchSheetMode == SearchSquadSheetMode::NoResultsYet ? *SearchNoResultsYetInput
                                                                  : *SearchContainsResultInput;
}

void UIFormSearchJoinCreateSquad::SearchSquadClicked() {
    // The button takes the same path as finishing the text, so both apply the same checks.
    OnTextComplete(SearchInput().Message(), /*cancelled=*/false);
}

void UIFormSearchJoinCreateSquad::OnTextComplete(std::string text, bool cancelled) {
    // Done before the checks, so that typing also ends when the text is empty or was cancelled.
    if (SearchInput().State() == InputState::work) SearchInput().StopInput();
    // A text finished after the player has gone to another sheet starts no search.
    if (text.empty() || cancelled || _currentSheet != SheetType::SearchSquad) return;
    // The results will bring up the other field, so the searched text is copied there beforehand.
    if (_searchSheetMode == SearchSquadSheetMode::NoResultsYet) SearchContainsResultInput->SetMessage(text);
    InvokeUIAction(SearchSheetSearchSquadButtonClickedEvent, ControlName(text));
}

// Treats missing and empty data alike: the list is cleared and false returned.
static bool Fill(UIScrollList& list, const Form::Squads& data) {
    if (!data || data->empty()) {
        list.Clear();
        return false;
    }
    list.Refresh(ScrollItems(data->begin(), data->end()));
    return true;
}

void UIFormSearchJoinCreateSquad::UpdateSearchResults(const Squads& data, std::string_view text) {
    // The records are shared objects, and one may still bear the message given to it as the first
    // suggestion.
    if (data)
        for (const Ref<SquadInfo>& squad : *data) squad->info_message.clear();
    SetupSearchSquadContent(SearchSquadSheetMode::ContainsSearchResults);
    // Shown before the list is filled, since OnSearchPopulated hides it again; the other way round
    // it could stay up.
    ShowText(SearchSquadLoadingTextSprite, text);
    Fill(*SearchSquadsSheetScrollList, data);
}

// ---- Suggestions. The first one tells what squads are good for.

void UIFormSearchJoinCreateSquad::UpdateFindToJoinResults(const Squads& data) {
    // The front is read inside the loop alone, where there is at least one squad.
    if (data)
        for (const Ref<SquadInfo>& squad : *data)
            squad->info_message = squad == data->front() ? Texts::SquadsWarInfoMessage.Text() : "";
    const bool hasAny = Fill(*JoinSquadsSheetScrollList, data);
    // The message that there is nothing to join appears for missing data too.
    ShowText(MessageText, Texts::NothingToJoin.Text(), !hasAny);
    SetShown(JoinSquadSheetLoadingSprite, false);
}

void UIFormSearchJoinCreateSquad::OptionalStepClicked(Component* sender) {
    // The click comes from a part of the row, so the row is looked for among its parents. A row
    // without a squad is ignored.
    const auto* row = FormUtility::FindParentObject<UISquadInfoItemWidget>(sender);
    if (row && row->SquadInfo()) InvokeUIAction(ViewSquadClickedEvent, Ref(row->SquadInfo()));
}

// ---- A new squad

std::string UIFormSearchJoinCreateSquad::NewSquadName() const {
    // Trimmed after the text rules, so the name has no blanks at its ends, and may turn out empty.
    return std::string(Strings::Trim(ControlName(NewSquadNameInput->Message())));
}

void UIFormSearchJoinCreateSquad::SetHint(std::string_view text) {
    // An empty text hides the hint.
    ShowText(CreateSquadButtonHintText, text, !text.empty());
}

void UIFormSearchJoinCreateSquad::UpdateCreateSquadButton(const Ref<CostValueType>& cost) {
    // A null cost leaves the former price in place. Otherwise the style tells whether the player
    // has enough.
    if (cost)
        CreateSquadButtonCost->SetupCost(cost, cost->Enough() ? CreateCostAvailableStyle : CreateCostUnavailableStyle,
                                         /*iconFromRight=*/false, TextAnchor::MiddleCenter);
}

void UIFormSearchJoinCreateSquad::OnSearchPopulated() {
    SetShown(SearchSquadLoadingTextSprite, false);
}

void UIFormSearchJoinCreateSquad::OnJoinPopulated() {
    SetShown(JoinSquadSheetLoadingSprite, false);
}

} // namespace orvanta
