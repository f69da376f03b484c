/*
 * Declares a form that shows one squad as a list of members, a description or an editor for it. A
 * mode and a content type are kept side by side, and the mode limits which content may be chosen,
 * so it should be set first. Most click handlers decide nothing themselves: they raise a UIAction,
 * and whoever filled that action does the work. Both enums and the public members are described to
 * Boost.Describe, so they can be reached by name.
 */
#pragma once

#include "sync/records/SquadInfo.h"
#include "ui/forms/UIForm.h"
#include "ui/squad/UISquadSettingsEditor.h"

namespace orvanta {

// Forward declarations are enough here, because the header uses these types only through handles,
// pointers and references.
class SquadEventHelper;
class UIBadgeWidget;
class UIButtonsMenu;
class UIScrollList;
class UISquadInfoMemberWidget;
class ZO_Btn;
class ZoText;

// One squad: its members, or what it says of itself, which those who lead it can change here.
class UIFormSquadInfo : public UIForm {
public:
    enum class Mode : int32_t { View = 0, ViewDescription = 1, EditDescription = 2 }; // a strange squad, or our own
    enum class ContentType : int32_t { Members = 0, Description = 1, DescriptionEdit = 2 };
    // The enumerators are listed by hand, so a new one must be added here as well or reflection
    // will not know it.
    BOOST_DESCRIBE_NESTED_ENUM(Mode, View, ViewDescription, EditDescription)
    BOOST_DESCRIBE_NESTED_ENUM(ContentType, Members, Description, DescriptionEdit)

    ~UIFormSquadInfo() override;
    // Keeps the address and not a copy, so the helper must outlive its use by the form.
    void Construct(SquadEventHelper& squadEventHelper) { _squadEventHelper = &squadEventHelper; }
    void OnEnable() override;
    void OnDisable() override;
    void OnLateFrame() override;

    // The inline handlers below raise these without looking at the form's state, so a listener
    // must judge for itself whether, say, joining is allowed at that moment.
    UIAction<> OnCloseCallback, OnBackCallback, OnJoinSquadCallback, OnSaveSquadEditChangesCallback;
    UIAction<> OnAddSquadToFavouriteCallback, OnRemoveSquadFromFavouriteCallback;
    UIAction<std::string> OnVisitCallback, OnProfileEvent; // a member

    void HideAllContentTypeGroups();
    void ShowLoadingMessage(std::string_view text); // "" hides it
    void SetCurrentMode(Mode mode);
    void SetCurrentContentType(ContentType content); // ignored where the mode does not allow it
    void UpdateSquadInfoData(const Ref<SquadInfo>& data);
    void SetupFavoriteButtons(const SquadInfo& data);
    void SetJoinButtonEnabled(bool enabled);
    void SetJoinButtonGrayScaled(bool enabled); // grey when it is not, but it can be pressed
    // Dereferences Editor without a check, so the handle must be set before this is called.
    UISquadSettingsEditor& Settings() const { return *Editor; }

    Handle<SceneObject> SquadInfoGroup, SquadDescriptionGroup, SquadDescriptionEditGroup, SquadLevelGroup,
        TournamentGroup;
    Handle<ZoText> FormTitleSprite, MembersSpriteLabel, RequiredFameSpriteLabel, TypeSpriteLabel;
    Handle<ZoText> SquadLevelCounter, MembersSpriteCounter, FameSpriteCounter, RequiredFameSpriteCounter,
        TypeSpriteCounter, SquadDescriptionLbl, tournamentScoreCounter, LoadingSprite;
    Handle<UIBadgeWidget> BadgeView;
    Handle<ZO_Btn> JoinButton, BackButton, SaveChangesButton, InfoButton, AddSquadToFavouriteBtn,
        RemoveSquadFromFavouriteBtn;
    Handle<UISquadSettingsEditor> Editor;
    Handle<UIScrollList> SquadMembersScrollList;
    Handle<UIButtonsMenu> SquadItemMenu;

    void CloseButtonClicked() { InvokeUIAction(OnCloseCallback); }
    void InfoButtonClicked();
    void BackButtonClicked();
    void JoinButtonClicked() { InvokeUIAction(OnJoinSquadCallback); }
    void SaveSquadEditChangesClicked() { InvokeUIAction(OnSaveSquadEditChangesCallback); }
    void AddSquadToFavouriteClicked() { InvokeUIAction(OnAddSquadToFavouriteCallback); }
    void RemoveSquadFromFavouriteClicked() { InvokeUIAction(OnRemoveSquadFromFavouriteCallback); }
    void SquadInfoMemberWidgetClicked(Component* sender);
    void MenuItemClicked(Component* sender);

private:
    void Listen(bool listen);
    void SetupContent();
    void ShowMembers();
    bool ShowsTournament() const;
    // Passes the empty text, which is how ShowLoadingMessage is told to hide its line.
    void OnMembersPopulated() { ShowLoadingMessage(""); }
    void OnMembersMoved(UIScrollList& list);
    void ClearSelection();

    SquadEventHelper* _squadEventHelper = nullptr;
    // These defaults form a valid pair, members of a squad in View, before either setter has run.
    Mode _currentMode = Mode::View;
    ContentType _currentContentType = ContentType::Members;
    Ref<SquadInfo> _squadInfoData;
    // The selected member is held both by name and by widget, so a change to one has to consider
    // the other.
    std::string _selectedSquadMemberName;
    Handle<UISquadInfoMemberWidget> _selectedSquadItemWidget;
    // The last two lists stand for protected and private members and are empty, so the state above
    // stays out of reflection. A renamed handle or click handler changes the name by which it is
    // found.
    BOOST_DESCRIBE_CLASS(UIFormSquadInfo, (UIForm),
                         (SquadInfoGroup, SquadDescriptionGroup, SquadDescriptionEditGroup, SquadLevelGroup,
                          TournamentGroup, FormTitleSprite, MembersSpriteLabel, RequiredFameSpriteLabel,
                          TypeSpriteLabel, SquadLevelCounter, MembersSpriteCounter, FameSpriteCounter,
                          RequiredFameSpriteCounter, TypeSpriteCounter, SquadDescriptionLbl, tournamentScoreCounter,
                          LoadingSprite, BadgeView, JoinButton, BackButton, SaveChangesButton, InfoButton,
                          AddSquadToFavouriteBtn, RemoveSquadFromFavouriteBtn, Editor, SquadMembersScrollList,
                          SquadItemMenu, CloseButtonClicked, InfoButtonClicked, BackButtonClicked, JoinButtonClicked,
                          SaveSquadEditChangesClicked, AddSquadToFavouriteClicked, RemoveSquadFromFavouriteClicked,
                          SquadInfoMemberWidgetClicked, MenuItemClicked),
                         (), ())
};

} // namespace orvanta
