/*
 * Fills the rows of squad member lists. Each Refresh hands the item to the base class, reads it
 * back as a squad member, and stops if it is something else. The shared part writes name, level,
 * fame and place and picks one of three score groups; the own-squad row adds presence, war and
 * task, while the other row shows the role in its own style. Besides the member, the rows read the
 * war state, squad events and the player's identity from shared services, which must be set up
 * before a row is refreshed.
 */
#include "ui/squad/SquadMemberRows.h"

#include "config/ConfigConstants.h"
#include "config/ConfigQueryHelpers.h"
#include "config/texts/FormSquadControlConstants.h"
#include "config/texts/FormSquadTasksConstants.h"
#include "config/texts/SquadItemWidgetConstants.h"
#include "core/collections/DictionaryUtils.h"
#include "core/services/StaticDependenciesHolder.h"
#include "engine/base/Maths.h"
#include "engine/base/text/FormatOrAsIs.h"
#include "engine/motion/Animator.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Image.h"
#include "features/squadevents/SquadEventHelper.h"
#include "features/squadevents/SquadTasksHelper.h"
#include "localisation/L10N.h"
#include "localisation/TextHelper.h"
#include "model/world/LibModel.h"
#include "platform/account/UserInfo.h"
#include "sync/records/SquadInfo.h"
#include "sync/records/SquadMember.h"
#include "sync/records/SyncData.h"
#include "ui/controls/ZO_Btn.h"
#include "ui/forms/FormUtility.h"
#include "ui/forms/Shown.h"
#include "ui/text/ZoText.h"

namespace orvanta {

using Texts = GlobalConstants::FormSquadControlConstants;
using RowTexts = GlobalConstants::SquadItemWidgetConstants;
using TaskTexts = GlobalConstants::FormSquadTasksConstants;

static const Registered<UISquadMemberRow> registeredRow;
static const Registered<UISquadControlMemberWidget> registeredControl;
static const Registered<UISquadInfoMemberWidget> registeredInfo;

// Name and uid are each tried, and a match on either is enough.
static bool IsPlayer(const SquadMember& member) {
    return Holder::UserInfo->CheckOurNameOrUid(member.name) || Holder::UserInfo->CheckOurNameOrUid(member.uid);
}

// ---- What all rows share

UISquadMemberRow::~UISquadMemberRow() = default;

// Null when the row has no item yet or holds an item of another type. Callers check for it.
SquadMember* UISquadMemberRow::SquadMemberInfo() const {
    return dynamic_cast<SquadMember*>(ScrollItemData.get());
}

void UISquadMemberRow::SetSelected(bool selected) {
    _selected = selected;
    SetShown(SelectedBackground, selected);
}

void UISquadMemberRow::ShowMember(const SquadMember& member) {
    // Set in both cases, so a row that showed a former member before does not stay dimmed.
    if (RootCanvasGroup) RootCanvasGroup->SetAlpha(member.OutOfSquad() ? OutOfSquadAlpha : 1);
    ShowText(UpTextSpriteLeft, member.GetDisplayName());
    ShowText(UpTextSpriteRight, TextHelper::ToDigitNumber(member.squad_units_donated_weekly));
    ShowText(DownTextSpriteRight, RowTexts::SupportRankText.Text());
    ShowText(CounterLevelSprite, TextHelper::ToDigitNumber(member.level));
    ShowText(CounterFameSprite, TextHelper::ToDigitNumber(member.fame));
    ShowPlace(member);
}

void UISquadMemberRow::ShowPlace(const SquadMember& member) {
    // The order matters: an apprentice is marked as new even if he has a rank or has left. After
    // that a negative rank or a former member has no place, and only the rest show a number.
    if (member.type == static_cast<int32_t>(SquadMemberRole::apprentice))
        ShowText(CounterPositionSprite, Texts::NewTextSquadItemWidget.Text());
    else if (member.rank < 0 || member.OutOfSquad())
        ShowText(CounterPositionSprite, Texts::NATextSquadItemWidget.Text());
    else
        ShowText(CounterPositionSprite, TextHelper::ToDigitNumber(member.rank));
    // Without a positive old rank there is nothing to compare with, so it counts as no move. From
    // 5 to 3 gives 2, a rise, since a smaller rank is better; from 3 to 5 gives -2, a fall.
    const bool hasMoved = !member.OutOfSquad() && member.old_rank > 0;
    const int32_t change = hasMoved ? member.old_rank - member.rank : 0;
    SetShown(StatusUp, change > 0);
    SetShown(StatusDown, change < 0);
    SetShown(StatusNeutral, change == 0);
    // The arrow and the font style tell the direction, so the number goes without its sign.
    ShowText(CounterPosisitionChangeSprite, TextHelper::ToDigitNumber(std::abs(change)), change != 0);
    if (CounterPosisitionChangeSprite && change != 0)
        CounterPosisitionChangeSprite->SetZoFontStyle(change > 0 ? PosisitionChangeUpFontStyle
                                                                 : PosisitionChangeDownFontStyle);
}

// The event wins over the tournament, and the normal group is left for when neither holds. So
// exactly one of the three flags is true.
void UISquadMemberRow::ShowMode(const SquadMember& member, bool squadEvent, bool tournament) {
    SetShown(SquadEventModeGroup, squadEvent);
    SetShown(TournamentGroup, !squadEvent && tournament);
    SetShown(NormalModeGroup, !squadEvent && !tournament);
    if (squadEvent) ShowText(CounterPointsSprite, TextHelper::ToDigitNumber(SquadTasksHelper::GetPoints(member.name)));
    // Filled even when the event group hides it; a member without a score counts as 0.
    if (tournament) ShowText(CounterTournamentSprite, TextHelper::ToDigitNumber(member.tournament_score.value_or(0)));
}

// ---- The player's own squad

void UISquadControlMemberWidget::OnEnable() {
    // These labels do not depend on the member, so they are set here and not in each Refresh.
    UISquadMemberRow::OnEnable();
    if (AcceptAllButton) AcceptAllButton->SetText(Texts::AcceptAllBtnTextSquadItemWidget.Text());
    if (RejectAllButton) RejectAllButton->SetText(Texts::RejectAllBtnTextSquadItemWidget.Text());
}

void UISquadControlMemberWidget::SetSelected(bool selected) {
    const SquadMember* member = SquadMemberInfo();
    // For the player's own row, false still gives a selected row. A separator is never taken for
    // him, and a row without an item just follows the argument.
    UISquadMemberRow::SetSelected(selected || (member && !member->is_separator && IsPlayer(*member)));
}

void UISquadControlMemberWidget::Refresh(const Ref<IScrollItemData>& data) {
    UISquadMemberRow::Refresh(data);
    const SquadMember* member = SquadMemberInfo();
    if (!member) return;
    SetShown(Container, !member->is_separator);
    SetShown(SeparatorGroup, member->is_separator);
    // A separator ends here. What an earlier member left in the row stays as it was, inside the
    // hidden container.
    if (member->is_separator) return ShowText(SingleLabelLeft, member->separator_text);

    ShowMember(*member);
    // Clears a selection left from the row's previous member; the override lights the row again if
    // this one is the player.
    SetSelected(false);
    FormUtility::SetImageFromAtlas(OnlineStatusIndicator.Get(),
                                   member->online_status ? StatusIndicatorOnlineId : StatusIndicatorOfflineId);
    ShowWar(*member);
    ShowText(SquadMemberRoleCounter, L10N::GetLocalizedEnumTypeValueSquadMemberRole(SquadMemberRole(member->type)));
    ShowText(DownTextSpriteLeft, member->online_status
                                     ? TaskTexts::OnlineLabel.Text()
                                     : FormatOrAsIs(TaskTexts::LastActivityFormatLabel.Text(), member->last_activity));
    const bool isLive = member->LiveReplayIsAvailable();
    SetShown(WatchIcon, isLive);
    if (WatchLiveButtonAnimator) WatchLiveButtonAnimator->SetEnabled(isLive);

    // Asks about the player's event, not this member's, so all rows of a list agree on the mode.
    const bool hasEvent = SquadTasksHelper::SquadEventIsActive(Holder::UserInfo->userName());
    ShowMode(*member, hasEvent,
             Holder::SquadEventHelper->ShouldShowTournamentScoreGuiInfo(
                 nullptr, /*evenIfNotParticipatesInTournament=*/false, /*onlyForCurrentTournament=*/true));
    if (hasEvent) ShowTask(*member);
}

// Any war state but none and results counts, and the member must also have data in that war.
static bool FightsNow(const SquadMember& member) {
    const SquadWarState state = Holder::LibModel->GetWarState();
    const bool isWar = state != SquadWarState::none && state != SquadWarState::results;
    return isWar && Holder::LibModel->GetSquadWarMemberData(member.name) != nullptr;
}

bool UISquadControlMemberWidget::TellsOfWar(const SquadMember& member) {
    const bool isOurs = member.squad && member.squad->IsOurSquad();
    // One who stays out of wars has the sign at all times, one who takes part only while he
    // fights. Members of other squads have none.
    return isOurs && (!member.participate_in_wars || FightsNow(member));
}

void UISquadControlMemberWidget::ShowWar(const SquadMember& member) {
    // Chosen by the member's setting alone: one who opted out during a war he fights in gets the
    // icon for not taking part.
    const std::string& icon = member.participate_in_wars ? AtWarIconId : NotParticipateWarIconId;
    SetShown(AtWarSpriteIcon, TellsOfWar(member));
    FormUtility::SetImageFromAtlas(AtWarSpriteIcon.Get(), icon);

    const bool mayNotLeave = SyncData::WarStateIsActiveOrPreparing(Holder::LibModel->GetWarState()) &&
                             (member.in_other_war || FightsNow(member)) && ConfigConstants::squad_war_version != 2;
    // Other members always have the button. The player's own row has it only during an active or
    // preparing war that he is bound to, here or elsewhere, with a squad war version other than 2.
    SetShown(MenuButton, mayNotLeave || !IsPlayer(member));
}

void UISquadControlMemberWidget::ShowTask(const SquadMember& member) {
    int32_t code = 0;
    // The call fills in the code, which is used only when there is a task.
    const bool works = SquadTasksHelper::HasActiveNotExpiredTask(member.name, code);
    SetShown(SquadTaskIcon, works);
    SetShown(SquadTaskProgressSprite, works);
    ShowText(NoActiveTaskLabel, TaskTexts::NoActiveTaskWidgetLabel.Text(), !works);
    if (!works) return;
    const Dictionary* task = Holder::ConfigQueryHelpers->GetSquadTaskByCode(code);
    const int32_t target = DictionaryUtils::GetIntOrDefault(task, "target", 0);
    // A target below 1 gives 0 instead of a division by zero, and 100.0 keeps the fraction.
    const double share = target < 1 ? 0 : SquadTasksHelper::GetActiveTaskProgress(member.name) * 100.0 / target;
    // Adding 0.5 rounds to the nearest percent: 3 of 8 is 37.5 and shows 38%. Progress beyond the
    // target, such as 12 of 10, stays at 100%.
    ShowText(SquadTaskProgressSprite, std::to_string(std::clamp(Maths::ToInt(share + 0.5), 0, 100)) + "%");
    const std::string icon = DictionaryUtils::GetStringOrEmpty(task, "icon_id");
    // Hides the icon shown above again if the task has no config or its picture could not be set.
    SetShown(SquadTaskIcon, task && FormUtility::SetImageFromAtlas(SquadTaskIcon.Get(), icon));
}

// ---- Any squad

void UISquadInfoMemberWidget::Refresh(const Ref<IScrollItemData>& data) {
    UISquadMemberRow::Refresh(data);
    const SquadMember* member = SquadMemberInfo();
    if (!member) return;
    ShowMember(*member);
    const auto role = SquadMemberRole(member->type);
    ShowText(DownTextSpriteLeft, L10N::GetLocalizedEnumTypeValueSquadMemberRole(role));
    // Every role other than commander gets the sergeant style.
    if (DownTextSpriteLeft)
        DownTextSpriteLeft->SetZoFontStyle(role == SquadMemberRole::commander ? CommanderRoleFontStyle
                                                                              : SergeantRoleFontStyle);
    // Unlike on the own-squad screen, the player's row is not lit once he has left the squad.
    SetSelected(!member->OutOfSquad() && IsPlayer(*member));
    SetShown(MenuButton, !IsPlayer(*member));
    const SquadInfo* squad = member->squad.Get();
    // A forced tournament view still needs a registered squad; it only skips the question to the
    // event helper below.
    const bool isForced = squad && squad->tournament_registered && squad->ForceTournamentInfoGuiMode;
    const bool hasTournament =
        isForced ||
        (squad && squad->tournament_registered &&
         Holder::SquadEventHelper->ShouldShowTournamentScoreGuiInfo(nullptr, /*evenIfNotParticipatesInTournament=*/true,
                                                                    /*onlyForCurrentTournament=*/true));
    const bool hasEvent = SquadTasksHelper::SquadEventIsActive(Holder::UserInfo->userName());
    // ShowMode prefers the event, so a forced tournament has to switch it off: with both, it gets
    // false and true and shows the tournament.
    ShowMode(*member, hasEvent && !isForced, hasTournament);
}

} // namespace orvanta
