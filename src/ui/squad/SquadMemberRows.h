#pragma once

#include "ui/scroll/UIScrollItem.h"

namespace orvanta {

class Animator;
class CanvasGroup;
class Image;
class SquadMember;
class ZO_Btn;
class ZoFontStyle;
class ZoText;

// What the rows of all lists of squad members show: who it is, his place in the list, and what he does for the squad.
// Its buttons call the form above by name.
class UISquadMemberRow : public UIScrollItem {
public:
    ~UISquadMemberRow() override;
    SquadMember* SquadMemberInfo() const;
    bool Selected() const { return _selected; }
    virtual void SetSelected(bool selected);

    Handle<Image> SelectedBackground, StatusUp, StatusNeutral, StatusDown;
    Handle<ZoText> CounterPositionSprite, CounterPosisitionChangeSprite, CounterLevelSprite;
    Handle<ZoText> UpTextSpriteLeft, DownTextSpriteLeft, UpTextSpriteRight, DownTextSpriteRight;
    Handle<ZoText> CounterFameSprite, CounterTournamentSprite, CounterPointsSprite;
    Handle<ZO_Btn> MenuButton;
    Handle<ZoFontStyle> PosisitionChangeDownFontStyle, PosisitionChangeUpFontStyle;
    Handle<ZoFontStyle> CommanderRoleFontStyle, SergeantRoleFontStyle;
    Handle<SceneObject> NormalModeGroup, SquadEventModeGroup, TournamentGroup; // one of them is shown
    Handle<CanvasGroup> RootCanvasGroup;
    float OutOfSquadAlpha = 0.6f; // of former members

protected:
    void ShowMember(const SquadMember& member);
    void ShowMode(const SquadMember& member, bool squadEvent, bool tournament);

private:
    void ShowPlace(const SquadMember& member);

    bool _selected = false;
    BOOST_DESCRIBE_CLASS(UISquadMemberRow, (UIScrollItem),
                         (SelectedBackground, StatusUp, StatusNeutral, StatusDown, CounterPositionSprite,
                          CounterPosisitionChangeSprite, CounterLevelSprite, UpTextSpriteLeft, DownTextSpriteLeft,
                          UpTextSpriteRight, DownTextSpriteRight, CounterFameSprite, CounterTournamentSprite,
                          CounterPointsSprite, MenuButton, PosisitionChangeDownFontStyle, PosisitionChangeUpFontStyle,
                          CommanderRoleFontStyle, SergeantRoleFontStyle, NormalModeGroup, SquadEventModeGroup,
                          TournamentGroup, RootCanvasGroup, OutOfSquadAlpha),
                         (), ())
};

// A member on the player's own squad screen: also whether he is there, fights and works. A separator is a line of text
// between members and applicants.
class UISquadControlMemberWidget : public UISquadMemberRow {
public:
    inline static Event<UISquadControlMemberWidget&> ActiveTaskInfoClickedEvent;

    void OnEnable() override;
    void Refresh(const Ref<IScrollItemData>& data) override;
    void SetSelected(bool selected) override; // The player's own row always looks so.
    void ActiveTaskClicked() { ActiveTaskInfoClickedEvent(*this); }
    // His row has a sign that he fights now, or that he never does.
    static bool TellsOfWar(const SquadMember& member);

    Handle<SceneObject> Container, SeparatorGroup;
    Handle<ZoText> SingleLabelLeft, SquadMemberRoleCounter, SquadTaskProgressSprite, NoActiveTaskLabel;
    Handle<ZO_Btn> AcceptAllButton, RejectAllButton;
    Handle<Image> AtWarSpriteIcon, OnlineStatusIndicator, SquadTaskIcon, WatchIcon;
    Handle<Animator> WatchLiveButtonAnimator;
    std::string StatusIndicatorOnlineId, StatusIndicatorOfflineId, AtWarIconId, NotParticipateWarIconId;

private:
    void ShowWar(const SquadMember& member);
    void ShowTask(const SquadMember& member);

    BOOST_DESCRIBE_CLASS(UISquadControlMemberWidget, (UISquadMemberRow),
                         (Container, SeparatorGroup, SingleLabelLeft, SquadMemberRoleCounter, SquadTaskProgressSprite,
                          NoActiveTaskLabel, AcceptAllButton, RejectAllButton, AtWarSpriteIcon, OnlineStatusIndicator,
                          SquadTaskIcon, WatchIcon, WatchLiveButtonAnimator, StatusIndicatorOnlineId,
                          StatusIndicatorOfflineId, AtWarIconId, NotParticipateWarIconId, ActiveTaskClicked),
                         (), ())
};

class UISquadInfoMemberWidget : public UISquadMemberRow { // a member as strangers see him
public:
    void Refresh(const Ref<IScrollItemData>& data) override;
    BOOST_DESCRIBE_CLASS(UISquadInfoMemberWidget, (UISquadMemberRow), (), (), ())
};

} // namespace orvanta
