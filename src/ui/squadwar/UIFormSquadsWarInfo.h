/*
 * Declares the squad war window and its variant for the newer wars. The owner calls Construct,
 * listens to the events, chooses a sheet and hands in our squad's record; the form sends back what
 * the player picked and does not act on it itself. The current sheet decides which of the two
 * stored records the plate and the info button use. The variant replaces only the protected
 * virtual methods, so layout, menus and selection are shared.
 */
#pragma once

#include "sync/records/SquadInfo.h"
#include "ui/forms/UIForm.h"

namespace orvanta {

class SquadEventHelper;
class UIBadgeWidget;
class UIButtonsMenu;
class UIScrollList;
class UISquadWarMemberInfoWidget;
class UIUniversalPopupWidget;
class ZOBtnStyle;
class ZO_Btn;
class ZoText;

// A squad war in three sheets: its attacks, our fighters and the enemy's.
class UIFormSquadsWarInfo : public UIForm {
public:
    // None is the state before the first choice: no tab is marked, and no list or plate is shown
    // once the sheets are set up.
    enum class SheetType : int32_t { None = 0, WarEvents = 1, MySquadInfo = 2, EnemySquadInfo = 3 };
    BOOST_DESCRIBE_NESTED_ENUM(SheetType, None, WarEvents, MySquadInfo, EnemySquadInfo)

    ~UIFormSquadsWarInfo() override;
    // The helper is kept as a bare pointer and not owned, so it must outlive the form. It has to
    // be set before a squad registered for a tournament is shown, since FillPlate uses it without
    // a check.
    void Construct(SquadEventHelper& squadEventHelper) { _squadEventHelper = &squadEventHelper; }
    void OnCreate() override;
    void OnEnable() override;
    void OnDisable() override;

    // CurrentSheetChangedEvent carries no sheet; a listener asks CurrentSheet() and then calls
    // UpdateSquadInfoData, because a switch alone does not fill the new sheet.
    UIAction<> OnCloseEvent, CurrentSheetChangedEvent;
    UIAction<Ref<SquadInfo>> OnSquadInfoEvent;
    UIAction<Ref<SquadWarMember>> VisitEvent, ViewOnMapEvent;
    UIAction<> OnCommanderMessageEvent, OnMessageEvent; // with what ToolBase::CommanderMessageHandler reads
    // Carries the ident of the attack; OptionalStepClicked raises it only when that is not empty.
    UIAction<std::string> ReplayEvent;

    SheetType CurrentSheet() const { return _currentSheet; }
    void SetCurrentSheet(SheetType sheet); // Events that are hidden give way to our squad.
    void SetWarEventsIsVisible(bool visible);
    void UpdateSquadInfoData(const Ref<SquadInfo>& ourSquad);
    // Works on the record stored last, so before the first UpdateSquadInfoData it gives an empty
    // list.
    void RefreshScrollSquadInfo(bool ourSquad);

    Handle<ZO_Btn> WarEventsButton, MySquadInfoButton, EnemySquadInfoButton, InfoButton, MenuButton;
    Handle<ZOBtnStyle> ChosenTabStyle, OtherTabStyle;
    Handle<SceneObject> SquadInfoPlate, SquadLevelGroup, TournamentGroup;
    Handle<UIScrollList> WarEventsScroll, MySquadInfoScroll, EnemySquadInfoScroll;
    Handle<UIBadgeWidget> Badge;
    Handle<ZoText> SquadLevelCounter, SquadNameCounter, MembersCounter, RequiredFameCounter, FameCounter, TypeCounter,
        TournamentScoreText, MembersSpriteLabel, RequiredFameSpriteLabel, TypeSpriteLabel, LoadingText, NoEventsText;
    Handle<UIButtonsMenu> ButtonsMenu;

    void CloseButtonClickedHandler() { InvokeUIAction(OnCloseEvent); }
    void WarEventsSheetButtonClickedHandler(Component*) { ChooseSheet(SheetType::WarEvents); }
    void MySquadInfoSheetButtonClickedHandler(Component*) { ChooseSheet(SheetType::MySquadInfo); }
    void EnemySquadSheetButtonClickedHandler(Component*) { ChooseSheet(SheetType::EnemySquadInfo); }
    void SquadInfoButtonClicked(Component*) { InvokeUIAction(OnSquadInfoEvent, ShownSquad()); }
    void SquadInfoPlateMenuButtonClicked(Component* sender);
    void SquadWarMemberInfoWidgetClicked(Component* sender);
    void MenuItemClicked(Component* sender);
    void OptionalStepClicked(Component* sender); // the replay of an attack

protected:
    // GetMembersLabel is asked in OnEnable, before there may be a record; the others are asked
    // while a sheet is filled. Those that take a Ref must accept null.
    virtual SquadInfo::Attacks GetSquadWarAttacks(const Ref<SquadInfo>& squad) const;
    virtual std::string GetMembersLabel() const;
    virtual std::string GetMembersText(const SquadInfo& squad) const;
    virtual std::string GetFameText(const SquadInfo& squad) const;
    virtual bool IsCommander() const;
    virtual SquadInfo::WarMembers GetSquadWarMembers(bool isOurSquad, const Ref<SquadInfo>& squad) const;

private:
    // Text is both the caption and the key by which a click finds the entry, so it must be unique
    // within one menu.
    struct Entry { // of the menu
        std::string Text;
        Callback<void()> Choose;
        bool IsGray = false;
    };
    void ChooseSheet(SheetType sheet);
    void SetupSheets();
    // Every sheet but MySquadInfo gives the enemy's record, even WarEvents and None, so callers
    // that need a certain squad check the sheet first. The result may be null: the enemy is
    // unknown until our record brings it.
    const Ref<SquadInfo>& ShownSquad() const {
        return _currentSheet == SheetType::MySquadInfo ? _squadMySquadData : _squadEnemySquadData;
    }
    void FillPlate(const SquadInfo& squad);
    void RefreshWarEvents();
    void WriteTo(const UIAction<>& action, const std::string& name, std::vector<Entry>& entries);
    void ShowMenu(std::vector<Entry> entries, RectTransform& beside, UIScrollList* list);
    void Listen(bool listen);
    void HideButtonsMenu(bool animated);
    void OnListMoved(UIScrollList& list);
    void OnListTouched() { HideButtonsMenu(/*animated=*/true); }

    SquadEventHelper* _squadEventHelper = nullptr;
    SheetType _currentSheet = SheetType::None;
    bool _warEventsIsVisible = true;
    // Both are replaced together from one record of ours, so they belong to the same war.
    Ref<SquadInfo> _squadMySquadData, _squadEnemySquadData;
    // The row that the open menu belongs to. HideButtonsMenu empties it, so it must be read before
    // that call.
    Handle<UISquadWarMemberInfoWidget> _selectedSquadMemberWidget;
    // Outlives the closing of the menu and is replaced by the next ShowMenu.
    std::vector<Entry> _entries;
    // Boost.Describe finds members by the names given here. A renamed member must be renamed in
    // the list too, or the build stops; a new one that is left out stays invisible to reflection.
    BOOST_DESCRIBE_CLASS(UIFormSquadsWarInfo, (UIForm),
                         (WarEventsButton, MySquadInfoButton, EnemySquadInfoButton, InfoButton, MenuButton,
                          ChosenTabStyle, OtherTabStyle, SquadInfoPlate, SquadLevelGroup, TournamentGroup,
                          WarEventsScroll, MySquadInfoScroll, EnemySquadInfoScroll, Badge, SquadLevelCounter,
                          SquadNameCounter, MembersCounter, RequiredFameCounter, FameCounter, TypeCounter,
                          TournamentScoreText, MembersSpriteLabel, RequiredFameSpriteLabel, TypeSpriteLabel,
                          LoadingText, NoEventsText, ButtonsMenu, CloseButtonClickedHandler,
                          WarEventsSheetButtonClickedHandler, MySquadInfoSheetButtonClickedHandler,
                          EnemySquadSheetButtonClickedHandler, SquadInfoButtonClicked, SquadInfoPlateMenuButtonClicked,
                          SquadWarMemberInfoWidgetClicked, MenuItemClicked, OptionalStepClicked),
                         (), ())
};

// The overrides are private, yet they run, because the base form calls them through its own
// virtual declarations.
class UIFormSquadsWarV2Info : public UIFormSquadsWarInfo { // the same for the newer wars, of whatever date
public:
    Handle<UIUniversalPopupWidget> InfoPopup;
    // Only stores the flag. The buttons follow at the next UpdateSquadInfoData, so it should be
    // set before that call.
    void SetCommander(bool isCommander) { _isCommander = isCommander; }

private:
    SquadInfo::Attacks GetSquadWarAttacks(const Ref<SquadInfo>& squad) const override;
    std::string GetMembersLabel() const override;
    std::string GetMembersText(const SquadInfo& squad) const override;
    std::string GetFameText(const SquadInfo& squad) const override;
    bool IsCommander() const override { return _isCommander; }
    SquadInfo::WarMembers GetSquadWarMembers(bool isOurSquad, const Ref<SquadInfo>& squad) const override;

    bool _isCommander = false;
    BOOST_DESCRIBE_CLASS(UIFormSquadsWarV2Info, (UIFormSquadsWarInfo), (InfoPopup), (), ())
};

} // namespace orvanta
