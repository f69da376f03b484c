/*
 * Lets the squad's members be picked for the next war and shows how far the pick has come. The
 * picked names live in StartSquadWarTool, not in the form or its rows: a click changes that list,
 * and rows and counters read it back. UpdateSquadInfoData stores the squad and fills header and
 * list from it; RefreshScrollData shows the loading text while there is none. Each row fills
 * itself from its SquadMember when it is refreshed.
 */
#include "ui/squadwar/UIFormSelectWarMembers.h"

#include "config/ConfigConstants.h"
#include "config/texts/FormSelectWarMembersConstants.h"
#include "config/texts/FormSquadControlConstants.h"
#include "config/texts/FormSquadWarResultConstants.h"
#include "core/services/StaticDependenciesHolder.h"
#include "engine/base/text/FormatOrAsIs.h"
#include "engine/scene/Fields.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Image.h"
#include "features/squadwar/SquadWarHelper.h"
#include "localisation/L10N.h"
#include "localisation/TextHelper.h"
#include "platform/account/UserInfo.h"
#include "sync/records/SquadInfo.h"
#include "sync/records/SquadMember.h"
#include "tools/squadwar/StartSquadWarTool.h"
#include "ui/controls/UIExtentions.h"
#include "ui/controls/ZO_Btn.h"
#include "ui/forms/FormUtility.h"
#include "ui/forms/Shown.h"
#include "ui/scroll/UIScrollList.h"
#include "ui/squad/BadgeWidgetHelper.h"
#include "ui/squad/UIBadgeWidget.h"
#include "ui/text/ZoText.h"

namespace orvanta {

using Form = UIFormSelectWarMembers;
using Texts = GlobalConstants::FormSelectWarMembersConstants;

static const Registered<UIWarMemberWidget> warMember;
static const Registered<UISelectWarMembersWidget> selectable;
static const Registered<Form> form;

// ---- Rows

Ref<SquadMember> UIWarMemberWidget::SquadMemberData() const {
    return As<SquadMember>(ScrollItemData);
}

int32_t UIWarMemberWidget::PlaceOf(const SquadMember& member) const {
    return member.squad_war_member_index;
}

void UIWarMemberWidget::Refresh(const Ref<IScrollItemData>& data) {
    UIScrollItem::Refresh(data);
    // The row is read after the base call has taken in the new data. If it holds no SquadMember,
    // the texts keep what they showed.
    const Ref<SquadMember> member = SquadMemberData();
    if (!member) return;
    SetShown(Selection, StaticDependenciesHolder::UserInfo->CheckOurNameOrUid(member->name));
    SetupOnlineStatusIndicatorForSquadMemberItem(*member);
    NameText->SetText(member->GetDisplayName());
    StatusText->SetText(L10N::GetLocalizedEnumTypeValueSquadMemberRole(static_cast<SquadMemberRole>(member->type)));
    FameCounterText->SetText(TextHelper::ToDigitNumber(member->fame));
    LevelCounterText->SetText(TextHelper::ToDigitNumber(member->level));
    UpdatePositionText(PlaceOf(*member));
}

void UIWarMemberWidget::SetupOnlineStatusIndicatorForSquadMemberItem(const SquadMember& member) {
    FormUtility::SetImageFromAtlas(OnlineStatusIndicator.Get(),
                                   member.online_status ? StatusIndicatorOnlineId : StatusIndicatorOfflineId);
}

void UIWarMemberWidget::UpdatePositionText(int32_t place) {
    // Below 0 means no place and shows a fixed text, while 0 is printed as a number.
    PositionCounterText->SetText(place < 0
                                     ? std::string(GlobalConstants::FormSquadControlConstants::NATextSquadItemWidget)
                                     : TextHelper::ToDigitNumber(place));
}

int32_t UISelectWarMembersWidget::PlaceOf(const SquadMember& member) const {
    return member.rank;
}

void UISelectWarMembersWidget::Refresh(const Ref<IScrollItemData>& data) {
    UIWarMemberWidget::Refresh(data);
    if (const Ref<SquadMember> member = SquadMemberData()) ControlWarState(*member);
}

void UISelectWarMembersWidget::ControlWarState(const SquadMember& member) {
    const bool isChosen = StartSquadWarTool::IsSelected(member.name);
    // A member who opts out always has an icon, and being chosen decides which one. A willing
    // member has one only when chosen and flagged by ShowSquadWarMemberIcon: willing and not
    // chosen, he shows none.
    SetShown(WarStatusIcon, !member.participate_in_wars || (isChosen && member.ShowSquadWarMemberIcon));
    FormUtility::SetImageFromAtlas(WarStatusIcon.Get(),
                                   isChosen ? ParticipateWarIconId : DontWantToParticipateWarIconId);
    UIExtentions::SetGrayScale(WarStatusIcon.Get(), member.in_other_war);
    AlphaGroup->SetAlpha(isChosen ? 1 : NotParticipateWarAlphaValue);
    SetupWarStateButton(member, isChosen);
}

void UISelectWarMembersWidget::SetupWarStateButton(const SquadMember& member, bool selectedForWar) {
    WarStateSwitchButton->SetText((selectedForWar ? Texts::InWar : Texts::OutOfWar).Text());
    WarStateSwitchButton->SetStyle(selectedForWar ? WarStateOnButtonStyle : WarStateOffButtonStyle);
    UIExtentions::SetGrayScale(WarStateSwitchButton.Get(), member.in_other_war);
}

// ---- The form

void UIFormSelectWarMembers::OnEnable() {
    UIForm::OnEnable();
    FormTitleSprite->SetText(Texts::SelectWarParticipantsTitle.Text());
    StartWarButton->SetText(SquadWarHelper::IsSquadWarV2()
                                ? L10N::GetLocalizedL10NInfo("done")
                                : GlobalConstants::FormSquadWarResultConstants::StartWarButtonText.Text());
    LoadingSprite->SetText(L10N::GetLocalizedL10NInfo("fsqc_loading_squad_info"));
    NeedSelectCounterText->SetText(L10N::Format("fswm_need_select_min_members_count_format",
                                                {std::to_string(StartSquadWarTool::FewestFighters())}));
    // The choice can change while the form is closed, so the counters are worked out at each
    // enabling.
    CountSelected();
}

void UIFormSelectWarMembers::UpdateSquadInfoData(const Ref<SquadInfo>& squad) {
    // Null is stored too, but header and rows then stay as they are until RefreshScrollData runs.
    _squadInfoData = squad;
    if (!squad) return;
    BadgeWidgetHelper::SetupBadge(squad->badge, ConfigConstants::badge_scroll_scale, *SquadBadge);
    SetShown(SquadLevelGroup, ConfigConstants::show_squads_level == 1);
    SquadLevel->SetText(std::to_string(squad->lvl));
    SquadName->SetText(squad->name);
    CountSelected();
    RefreshScrollData();
}

void UIFormSelectWarMembers::CountSelected() {
    const auto chosen = static_cast<int32_t>(StartSquadWarTool::SelectedForSquadWarUids.size());
    const int32_t fewest = StartSquadWarTool::FewestFighters();
    const bool isEnough = chosen >= fewest;
    // Shows the size of the war the choice would give. With a limit of 50 and a fewest of 10, 7
    // chosen give 10, 23 give 23 and 60 give 50. The outer max lets fewest win should the limit
    // lie below it, a case std::clamp does not allow.
    const int32_t fighters = std::max(std::min(chosen, ConfigConstants::squad_war_members_limit), fewest);
    WarMembersCounterText->SetText(FormatOrAsIs(Texts::MembersCountInWarFormat.Text(), fighters));
    CurrentSelectedCounterText->SetText(FormatOrAsIs(Texts::SelectedMembersFormat.Text(), chosen));
    CurrentSelectedCounterText->SetZoFontStyle(isEnough ? InLimitMembersCountCounterStyle
                                                        : OutOffLimitMembersCountCounterStyle);
    UIExtentions::SetGrayScale(StartWarButton.Get(), !isEnough);
}

// Apprentices get no row and the others keep the squad's order. Without a squad the list is
// emptied and the loading text takes the place of the plate.
void UIFormSelectWarMembers::RefreshScrollData() {
    ScrollItems rows;
    if (_squadInfoData)
        for (const Ref<SquadMember>& member : _squadInfoData->members)
            if (member->type != static_cast<int32_t>(SquadMemberRole::apprentice)) rows.push_back(member);
    SetShown(LoadingSprite, !_squadInfoData);
    SetShown(SquadInfoPlate, bool(_squadInfoData));
    SquadMembersScrollList->Refresh(rows);
}

void UIFormSelectWarMembers::SwitchSquadWarMemberItemClicked(Component* sender) {
    // The click comes from a component inside a row, so the row is looked up among its parents.
    const auto* row = FormUtility::FindParentObject<UISelectWarMembersWidget>(sender);
    const Ref<SquadMember> member = row ? row->SquadMemberData() : nullptr;
    if (!member) return;
    if (member->in_other_war) return InvokeUIAction(OnChosenMemberAtOtherWarEvent, member);
    // Refused members raise an event and leave the choice as it is. The rows leave apprentices
    // out, so this catches one whose type changed after they were built.
    if (member->type == static_cast<int32_t>(SquadMemberRole::apprentice))
        return InvokeUIAction(OnChosenApprenticeMemberEvent, member);
    // erase returns how many it removed: 0 means he was not chosen, so he is added. Despite its
    // name the list holds member names, the key IsSelected is asked with too.
    if (std::erase(StartSquadWarTool::SelectedForSquadWarUids, member->name) == 0)
        StartSquadWarTool::SelectedForSquadWarUids.push_back(member->name);
    CountSelected();
    InvokeUIAction(OnMemberSquadWarParticipationManualChanged, member);
}

} // namespace orvanta
