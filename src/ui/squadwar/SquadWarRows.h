/*
 * Declares the rows that show squad war records in scroll lists, and the data objects that carry a
 * record to them. A list hands a SquadWarRowData to Refresh, and Member() or Attack() gets the
 * typed record back out of it. The V2 rows reuse the drawing of the base rows and override only
 * the questions whose answers lie elsewhere in the newer wars. The public widget fields are
 * described so that they can be found by name.
 */
#pragma once

#include "sync/records/SquadInfo.h"
#include "ui/scroll/UIScrollItem.h"

namespace orvanta {

// Handles to these types are all that is needed here. The destructors are defined in the .cpp,
// which includes the headers of the widgets.
class Image;
class UIBadgeWidget;
class UIMaskableGraphicAnimator;
class ZO_Btn;
class ZoFontStyle;
class ZoText;

template <class T> class SquadWarRowData : public RefCounted, public IScrollItemData { // a record in a list
public:
    explicit SquadWarRowData(Ref<T> record) : Record(std::move(record)) {}
    std::string Name() const override { return {}; }
    // Fixed for the life of the data object; to show another record, a row is given another
    // object.
    const Ref<T> Record;
};
using SquadWarMemberRowData = SquadWarRowData<SquadWarMember>;
using SquadWarAttackRowData = SquadWarRowData<SquadWarAttack>;

// A fighter of either squad with his two attacks. The newer wars have a row of their own, which knows its squad.
class UISquadWarMemberInfoWidget : public UIScrollItem {
public:
    // The widgets for one attack. NotUsed is shown in place of the others as long as the attack
    // has not been made.
    struct AttackParts {
        Handle<ZoText> EnemyName, Damage, NotUsed;
        Handle<UIMaskableGraphicAnimator> Stars;
        BOOST_DESCRIBE_CLASS(AttackParts, (), (EnemyName, Damage, NotUsed, Stars), (), ())
    };

    ~UISquadWarMemberInfoWidget() override;
    Handle<ZoText> PositionCounter, LevelCounter, NameCounter, SquadRoleCounter, CCLevelCounter, NewStarsCounter;
    // The index is the number of the attack: 0 for the first, 1 for the second. Further entries
    // are not filled.
    std::vector<AttackParts> Attacks;
    Handle<SceneObject> AttacksGroup, NewStarsGroup;
    Handle<Image> Selection, OnlineStatusIndicator;
    // Names of pictures in an atlas, which Refresh chooses between by the online status.
    std::string StatusIndicatorOnlineId, StatusIndicatorOfflineId;
    Handle<ZO_Btn> MenuButton;
    Handle<ZoFontStyle> CommanderFontStyle, SergeantFontStyle;

    void Refresh(const Ref<IScrollItemData>& data) override;
    Ref<SquadWarMember> Member() const;
    bool Selected() const { return _selected; }
    void SetSelected(bool selected);
    static bool IsSelected(const SquadWarMember& member); // whether he is the player

protected:
    // What differs between the wars is asked through these three. Refresh asks the first before it
    // draws the attacks, so GetOpponent is called only for members whose attacks are visible.
    virtual bool SquadWarEventsIsVisible(const SquadWarMember& member) const;
    virtual Ref<SquadWarMember> GetOpponent(const SquadWarMember& member, const std::string& opponentId) const;
    virtual std::string GetNewStarsCounterText(const SquadWarMember& member) const;

private:
    void SetWidgetGrayScale(bool gray);
    void ControlSquadRole(const SquadWarMember& member);
    void ShowAttack(const SquadWarMember& member, size_t number, const std::string& opponent, int32_t percent,
                    const Ref<SquadWarAttack>& attack);

    bool _selected = false;
    // Empty until the first Refresh, so that the first state is applied whichever it is.
    std::optional<bool> _isGray;
    BOOST_DESCRIBE_CLASS(UISquadWarMemberInfoWidget, (UIScrollItem),
                         (PositionCounter, LevelCounter, NameCounter, SquadRoleCounter, CCLevelCounter, NewStarsCounter,
                          Attacks, AttacksGroup, NewStarsGroup, Selection, OnlineStatusIndicator,
                          StatusIndicatorOnlineId, StatusIndicatorOfflineId, MenuButton, CommanderFontStyle,
                          SergeantFontStyle),
                         (), ())
};

// Draws like its base but takes the war's state and the opponents from the member's own SquadInfo,
// and shows an efficiency instead of new stars.
class UISquadWarV2MemberInfoWidget : public UISquadWarMemberInfoWidget {
public:
    // Shared by all rows, so one listener serves the whole list and learns from the transform
    // which row was clicked. Being static it outlives the rows, and a listener has to detach
    // itself before it goes.
    static inline Event<Handle<RectTransform>> OnEfficiencyTriggerClicked;
    Handle<RectTransform> EfficiencyTriggerTransform;
    void EfficiencyTriggerClick() { OnEfficiencyTriggerClicked(EfficiencyTriggerTransform); }
    static float EfficiencyOf(const SquadWarMember& member); // in percent

private:
    bool SquadWarEventsIsVisible(const SquadWarMember& member) const override;
    Ref<SquadWarMember> GetOpponent(const SquadWarMember& member, const std::string& opponentId) const override;
    std::string GetNewStarsCounterText(const SquadWarMember& member) const override;
    BOOST_DESCRIBE_CLASS(UISquadWarV2MemberInfoWidget, (UISquadWarMemberInfoWidget),
                         (EfficiencyTriggerTransform, EfficiencyTriggerClick), (), ())
};

class UISquadWarEventsItemWidget : public UIScrollItem { // an attack: the attacker left, the defender right
public:
    ~UISquadWarEventsItemWidget() override;
    Handle<UIBadgeWidget> SquadIconLeft, SquadIconRight;
    Handle<UIMaskableGraphicAnimator> StarsAnimator;
    Handle<ZoText> StarsAnimatorLabelText, BattleResultLabel, PlayerNameLeft, SquadNameLeft, PlayerNameRight,
        SquadNameRight;
    Handle<ZO_Btn> ReplayButton;
    Handle<ZoFontStyle> SquadWarBattleResultGreen, SquadWarBattleResultOrange; // good for our squad, and bad

    void Refresh(const Ref<IScrollItemData>& data) override;
    Ref<SquadWarAttack> Attack() const;
    // A replay is found by the attack's ident, so without one there is nothing to offer.
    static bool CanShowReplay(const SquadWarAttack& attack) { return !attack.ident.empty(); }

protected:
    // Decides the colour of the result together with the stars. The base compares squad ids and
    // gives false while our squad is not loaded.
    virtual bool IsOurSquadAttacker(const SquadWarAttack& attack) const;

private:
    BOOST_DESCRIBE_CLASS(UISquadWarEventsItemWidget, (UIScrollItem),
                         (SquadIconLeft, SquadIconRight, StarsAnimator, StarsAnimatorLabelText, BattleResultLabel,
                          PlayerNameLeft, SquadNameLeft, PlayerNameRight, SquadNameRight, ReplayButton,
                          SquadWarBattleResultGreen, SquadWarBattleResultOrange),
                         (), ())
};

class UISquadWarV2EventsItemWidget : public UISquadWarEventsItemWidget {
    // The newer records carry the answer themselves, so this row does not depend on the squad in
    // LibModel.
    bool IsOurSquadAttacker(const SquadWarAttack& attack) const override { return attack.IsOurSquadAttacker; }
    BOOST_DESCRIBE_CLASS(UISquadWarV2EventsItemWidget, (UISquadWarEventsItemWidget), (), (), ())
};

} // namespace orvanta
