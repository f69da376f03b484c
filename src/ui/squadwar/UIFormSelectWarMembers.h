/*
 * Declares the two kinds of member row and the form that lists them for the choice of fighters.
 * Both rows take their data from ScrollItemData and fill themselves in Refresh; the selectable one
 * adds the state of the choice. The form keeps no choice of its own and reports clicks through its
 * events, which its owner handles.
 */
#pragma once

#include "ui/forms/UIForm.h"
#include "ui/scroll/UIScrollItem.h"

namespace orvanta {

class CanvasGroup;
class Image;
class SquadInfo;
class SquadMember;
class UIBadgeWidget;
class UIScrollList;
class ZOBtnStyle;
class ZO_Btn;
class ZoFontStyle;
class ZoText;

class UIWarMemberWidget : public UIScrollItem { // a member of the squad who fights in the next war
public:
    Handle<Image> Selection, OnlineStatusIndicator;
    Handle<ZoText> PositionCounterText, LevelCounterText, FameCounterText, NameText, StatusText;
    std::string StatusIndicatorOnlineId, StatusIndicatorOfflineId;

    void Refresh(const Ref<IScrollItemData>& data) override;
    // Null when the row holds no SquadMember; callers check for it.
    Ref<SquadMember> SquadMemberData() const;

protected:
    // Gives the number shown as the member's place. Refresh calls it, so a subclass changes the
    // number without touching the rest. A negative one is shown as a fixed text.
    virtual int32_t PlaceOf(const SquadMember& member) const;

private:
    void SetupOnlineStatusIndicatorForSquadMemberItem(const SquadMember& member);
    void UpdatePositionText(int32_t place);
    BOOST_DESCRIBE_CLASS(UIWarMemberWidget, (UIScrollItem),
                         (Selection, OnlineStatusIndicator, PositionCounterText, LevelCounterText, FameCounterText,
                          NameText, StatusText, StatusIndicatorOnlineId, StatusIndicatorOfflineId),
                         (), ())
};

class UISelectWarMembersWidget : public UIWarMemberWidget { // a member who can be chosen for it
public:
    Handle<Image> WarStatusIcon;
    Handle<ZO_Btn> WarStateSwitchButton;
    Handle<ZOBtnStyle> WarStateOnButtonStyle, WarStateOffButtonStyle;
    std::string DontWantToParticipateWarIconId, ParticipateWarIconId;
    Handle<CanvasGroup> AlphaGroup;
    // Alpha of a row whose member is not chosen; a chosen one gets 1.
    float NotParticipateWarAlphaValue = 0.5f;

    void Refresh(const Ref<IScrollItemData>& data) override;

private:
    // Uses the member's rank in place of squad_war_member_index.
    int32_t PlaceOf(const SquadMember& member) const override;
    void ControlWarState(const SquadMember& member);
    void SetupWarStateButton(const SquadMember& member, bool selectedForWar);
    BOOST_DESCRIBE_CLASS(UISelectWarMembersWidget, (UIWarMemberWidget),
                         (WarStatusIcon, WarStateSwitchButton, WarStateOnButtonStyle, WarStateOffButtonStyle,
                          DontWantToParticipateWarIconId, ParticipateWarIconId, AlphaGroup,
                          NotParticipateWarAlphaValue),
                         (), ())
};

class UIFormSelectWarMembers : public UIForm { // It changes StartSquadWarTool's choice.
public:
    void OnEnable() override;

    UIAction<> OnCloseEvent, OnStartWarEvent;
    // The first two tell of a click that was refused; the last comes after the choice has changed
    // and been counted.
    UIAction<Ref<SquadMember>> OnChosenMemberAtOtherWarEvent, OnChosenApprenticeMemberEvent,
        OnMemberSquadWarParticipationManualChanged;

    // Stores the squad and, if there is one, redraws header, counters and rows.
    void UpdateSquadInfoData(const Ref<SquadInfo>& squad);
    void RefreshScrollData();

    Handle<ZoText> FormTitleSprite, LoadingSprite, NeedSelectCounterText, WarMembersCounterText,
        CurrentSelectedCounterText, SquadName, SquadLevel;
    Handle<SceneObject> SquadInfoPlate, SquadLevelGroup;
    Handle<ZO_Btn> StartWarButton;
    Handle<UIBadgeWidget> SquadBadge;
    Handle<UIScrollList> SquadMembersScrollList;
    Handle<ZoFontStyle> InLimitMembersCountCounterStyle, OutOffLimitMembersCountCounterStyle;

    void CloseButtonClicked() { InvokeUIAction(OnCloseEvent); }
    void StartWarButtonClicked() { InvokeUIAction(OnStartWarEvent); }
    // The sender may be any component inside a row; outside one, or on a row without a member,
    // nothing happens.
    void SwitchSquadWarMemberItemClicked(Component* sender);

private:
    // Must follow each change of StartSquadWarTool's choice, as nothing here watches that list.
    void CountSelected();

    Ref<SquadInfo> _squadInfoData;
    BOOST_DESCRIBE_CLASS(UIFormSelectWarMembers, (UIForm),
                         (FormTitleSprite, LoadingSprite, NeedSelectCounterText, WarMembersCounterText,
                          CurrentSelectedCounterText, SquadName, SquadLevel, SquadInfoPlate, SquadLevelGroup,
                          StartWarButton, SquadBadge, SquadMembersScrollList, InLimitMembersCountCounterStyle,
                          OutOffLimitMembersCountCounterStyle, CloseButtonClicked, StartWarButtonClicked,
                          SwitchSquadWarMemberItemClicked),
                         (), ())
};

} // namespace orvanta
