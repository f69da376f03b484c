/*
 * Declares the form for players without a squad, and what its owner needs to run it. The owner
 * subscribes to the events, calls InitialSheetsSetup and SetCurrentSheet, and brings results back
 * through the Update methods. When the player asks to found a squad, the event carries no data:
 * the owner reads name, description, type, fame and badge from the getters. All but the name come
 * straight from the settings editor, so Editor must be set before they are used.
 */
#pragma once

#include "sync/records/SquadInfo.h"
#include "ui/forms/UIForm.h"
#include "ui/squad/UISquadSettingsEditor.h"

namespace orvanta {

class CostValueType;
class InputProxy;
class UIIconValueCostCounter;
class UIScrollList;
class ZOBtnStyle;
class ZO_Btn;
class ZoFontStyle;
class ZoText;

// For a player without a squad: he finds one by name, takes one that the server suggests, or founds one.
class UIFormSearchJoinCreateSquad : public UIForm {
public:
    enum class SheetType : int32_t { SearchSquad = 0, JoinSquad = 1, CreateSquad = 2 };
    // NoResultsYet is the state before the first search. ContainsSearchResults means that an
    // answer came, even one with no squads.
    enum class SearchSquadSheetMode : int32_t { NoResultsYet = 0, ContainsSearchResults = 1 };
    using Squads = std::optional<std::vector<Ref<SquadInfo>>>;

    ~UIFormSearchJoinCreateSquad() override;
    void OnEnable() override;

    UIAction<> OnCloseEvent, CreateSquadEvent;
    // Carries the name already put through the text rules, so it may differ from what a caller
    // passed to OnTextComplete.
    UIAction<std::string> SearchSheetSearchSquadButtonClickedEvent;
    UIAction<Ref<SquadInfo>> ViewSquadClickedEvent;

    // Resets the editor and the search sheet but selects no sheet; SetCurrentSheet does that.
    void InitialSheetsSetup();
    SheetType CurrentSheet() const { return _currentSheet; }
    void SetCurrentSheet(SheetType sheet);
    SearchSquadSheetMode SearchSheetMode() const { return _searchSheetMode; }
    // Changes the input field in use along with the panels, so the mode should not be altered in
    // any other way.
    void SetupSearchSquadContent(SearchSquadSheetMode mode);
    // Also clears the lists and brings up the loading text of the suggestions, which stays until
    // their result arrives.
    void ResetScrollsPositions();
    // Null is allowed and changes nothing.
    void UpdateCreateSquadButton(const Ref<CostValueType>& cost);
    // Missing data counts as no suggestions. The records' info messages are overwritten.
    void UpdateFindToJoinResults(const Squads& data);
    // The text stands beside the list.
    void UpdateSearchResults(const Squads& data, std::string_view text);
    void SetHint(std::string_view text); // why no squad can be founded now
    // Read from the field at each call, cut to the rules and trimmed; the caller has to deal with
    // an empty name.
    std::string NewSquadName() const;
    std::string NewSquadDescription() const { return Editor->Description(); }
    SquadType NewSquadType() const { return Editor->Type(); }
    int32_t NewSquadMinFame() const { return Editor->MinFame(); }
    Ref<Badge> NewSquadBadge() const { return Editor->ChosenBadge(); }

    Handle<ZO_Btn> SearchSquadButton, JoinSquadButton, CreateSquadButton;
    Handle<ZOBtnStyle> ActiveSheetStyle, OtherSheetStyle;
    Handle<SceneObject> SearchSquadSheet, JoinSquadSheet, CreateSquadSheet;
    Handle<SceneObject> MessagesPanel, SearchResults; // of the search sheet: before the first search, and then
    Handle<ZoText> MessagePanelAcceptText;
    Handle<ZO_Btn> MessagePanelSearchSquadButton, SearchSheetContainsResultsSearchButton;
    // The first two belong to the two modes of the search sheet, and the third to founding a
    // squad.
    Handle<InputProxy> SearchNoResultsYetInput, SearchContainsResultInput, NewSquadNameInput;
    Handle<UIScrollList> SearchSquadsSheetScrollList, JoinSquadsSheetScrollList;
    Handle<ZoText> SearchSquadLoadingTextSprite, JoinSquadSheetLoadingSprite, MessageText;
    Handle<ZoText> CreateSquadSheetSquadNameLabelText, CreateSquadButtonHintText;
    Handle<UISquadSettingsEditor> Editor;
    Handle<UIIconValueCostCounter> CreateSquadButtonCost;
    Handle<ZoFontStyle> CreateCostAvailableStyle, CreateCostUnavailableStyle;

    void CloseButtonClicked() { InvokeUIAction(OnCloseEvent); }
    void SearchSheetButtonClicked() { SetCurrentSheet(SheetType::SearchSquad); }
    void JoinSheetButtonClicked() { SetCurrentSheet(SheetType::JoinSquad); }
    void CreateSheetButtonClicked() { SetCurrentSheet(SheetType::CreateSquad); }
    void SearchSquadClicked();
    // Serves the end of typing and the search button alike. It searches just when the text is not
    // empty, was not cancelled, and the search sheet is current.
    void OnTextComplete(std::string text, bool cancelled);
    // Takes any component inside a row and finds the row from it.
    void OptionalStepClicked(Component* sender);
    void CreateSquadButtonClicked() { InvokeUIAction(CreateSquadEvent); }

private:
    std::string ControlName(const std::string& text) const;
    // Returns a reference to the field of the present mode, so ask again after the mode has
    // changed.
    InputProxy& SearchInput() const;
    void OnSearchPopulated();
    void OnJoinPopulated();

    // A starting value alone: no sheet is shown or hidden until SetCurrentSheet runs.
    SheetType _currentSheet = SheetType::JoinSquad;
    SearchSquadSheetMode _searchSheetMode = SearchSquadSheetMode::NoResultsYet;
    // The click handlers are listed beside the handles, so they too can be found through the
    // description. The private helpers are not listed.
    BOOST_DESCRIBE_CLASS(UIFormSearchJoinCreateSquad, (UIForm),
                         (SearchSquadButton, JoinSquadButton, CreateSquadButton, ActiveSheetStyle, OtherSheetStyle,
                          SearchSquadSheet, JoinSquadSheet, CreateSquadSheet, MessagesPanel, SearchResults,
                          MessagePanelAcceptText, MessagePanelSearchSquadButton, SearchSheetContainsResultsSearchButton,
                          SearchNoResultsYetInput, SearchContainsResultInput, NewSquadNameInput,
                          SearchSquadsSheetScrollList, JoinSquadsSheetScrollList, SearchSquadLoadingTextSprite,
                          JoinSquadSheetLoadingSprite, MessageText, CreateSquadSheetSquadNameLabelText,
                          CreateSquadButtonHintText, Editor, CreateSquadButtonCost, CreateCostAvailableStyle,
                          CreateCostUnavailableStyle, CloseButtonClicked, SearchSheetButtonClicked,
                          JoinSheetButtonClicked, CreateSheetButtonClicked, SearchSquadClicked, OnTextComplete,
                          OptionalStepClicked, CreateSquadButtonClicked),
                         (), ())
};

} // namespace orvanta
