/*
 * Declares the form about one member of a squad war and the small widget that shows an attack.
 * Setup has to come first: it stores the member, whom the unit list and the handlers then use.
 * What the player asks for leaves through the events, some of which carry the stored member, units
 * or attack, and the owner acts on them.
 */
#pragma once

#include "tools/squadwar/SquadWarMemberEditTool.h"
#include "ui/forms/UIForm.h"

namespace orvanta {

class AvailableTechnologyItem;
class Image;
class SquadWarAttack;
class UIScrollList;
class UISmoothTextCounter;
class ZO_Btn;
class ZoFontStyle;
class ZoText;

// Fills the same texts and stars whether or not the attack was made, so one widget serves both
// cases.
class UISquadWarAttackInfo : public UIBase { // one of a member's two attacks
public:
    std::vector<Handle<Image>> stars;
    Handle<ZoText> attackText, resultText, playerNameText;
    Handle<ZoFontStyle> normalTextStyle, unusedTextStyle;
    Handle<SceneObject> starsGroup;

    void Refresh(const Ref<SquadWarAttack>& attack, int32_t attackNumber); // none: he has it left
    BOOST_DESCRIBE_CLASS(UISquadWarAttackInfo, (UIBase),
                         (stars, attackText, resultText, playerNameText, normalTextStyle, unusedTextStyle, starsGroup),
                         (), ())
};

// A member of a squad war: the units that defend his base, or the attacks on it.
class UIFormSelectedMemberInfo : public UIForm {
public:
    using ActionType = SquadWarMemberEditTool::ActionType;
    using Units = std::vector<Ref<AvailableTechnologyItem>>;

    ~UIFormSelectedMemberInfo() override;
    void OnEnable() override;

    UIAction<> CloseEvent, RequestEvent, DonateEvent;
    // Carries the whole list, so units marked with 0 come along too.
    UIAction<Units> RemoveEvent; // Each tells how many of it are to go.
    UIAction<Ref<SquadWarAttack>> ReplayEvent;
    UIAction<Ref<SquadWarMember>> AttackEvent;

    // The data must not be null, as it is read at once. An empty message is replaced by the text
    // about needed units.
    void Setup(const Ref<SquadWarMember>& data, bool enemy, ActionType type, std::string_view message);
    // Replaces the whole list but keeps the marks of units that were in the old one. It reads the
    // limits from the member that Setup stored.
    void UpdateDonatedUnitsScroll(Units units);
    void SetLoadingState(bool loading);
    void CheckDonateButton(bool gray);
    void ShowRequest(bool isFull, int32_t nextAt); // the server second of the next free one, 0: now

    Handle<CanvasGroup> ContentGroup;
    Handle<ZoText> title, LoadingLabel, messageText, unitsInsideText, unitsAbsentText, bestAttackText,
        bestAttackerNameText, bestAttackDamageText, LootBuffText, warWinBonus;
    Handle<ZoFontStyle> normalTitleStyle, enemyTitleStyle;
    Handle<ZO_Btn> donateButton, requestButton, cancelButton, removeButton, attackButton, replayButton;
    Handle<UIScrollList> unitsScroll;
    Handle<UISquadWarAttackInfo> attackInfo1, attackInfo2;
    Handle<SceneObject> ButtonsLayout, bestAttackSecondLine, WarWinLootGroup, LootBuffGroup, OwnBase, EnemyBase;
    std::vector<Handle<Image>> bestAttackStars;
    Handle<UISmoothTextCounter> mineralsCounter, uraniumCounter, goldOreCounter;

    void OnClose() { InvokeUIAction(CloseEvent); }
    void OnDonate() { InvokeUIAction(DonateEvent); }
    void OnRequest() { InvokeUIAction(RequestEvent); }
    void OnRemove() { InvokeUIAction(RemoveEvent, _unitsData); }
    void OnCancel();
    void OnAttack() { InvokeUIAction(AttackEvent, _data); }
    // The button shows only with a best attack that has an ident, so a click on it sends one.
    void OnReplay() { InvokeUIAction(ReplayEvent, _bestAttack); }
    // Only switches the buttons; the mark itself is not set here.
    void RemoveAvailableTechnologyItem(Component*) { ShowRemoving(true); }

private:
    void RefreshResults(bool enemy);
    void RefreshLoot(bool enemy);
    void ShowRemoving(bool active);

    ActionType _type{};
    Ref<SquadWarMember> _data;
    // Set anew by RefreshResults; null if he has not been attacked.
    Ref<SquadWarAttack> _bestAttack;
    // The items hold the removal marks themselves, so a new list has to take them over.
    Units _unitsData;
    BOOST_DESCRIBE_CLASS(UIFormSelectedMemberInfo, (UIForm),
                         (ContentGroup, title, LoadingLabel, messageText, unitsInsideText, unitsAbsentText,
                          bestAttackText, bestAttackerNameText, bestAttackDamageText, LootBuffText, warWinBonus,
                          normalTitleStyle, enemyTitleStyle, donateButton, requestButton, cancelButton, removeButton,
                          attackButton, replayButton, unitsScroll, attackInfo1, attackInfo2, ButtonsLayout,
                          bestAttackSecondLine, WarWinLootGroup, LootBuffGroup, OwnBase, EnemyBase, bestAttackStars,
                          mineralsCounter, uraniumCounter, goldOreCounter, OnClose, OnDonate, OnRequest, OnRemove,
                          OnCancel, OnAttack, OnReplay, RemoveAvailableTechnologyItem),
                         (), ())
};

} // namespace orvanta
