/*
 * Fills the rows of the squad war lists: fighters with their attacks, and single attacks as
 * events. Refresh takes the record out of the row's scroll data and writes it into whichever
 * widgets the row has. The fighter row leaves the visibility of attacks, the search for an
 * opponent and the text of one counter to virtual methods. The base class answers the first two
 * from the player's squad in LibModel, while the V2 row asks the SquadInfo of the member itself.
 */
#include "ui/squadwar/SquadWarRows.h"

#include "config/ConfigConstants.h"
#include "config/texts/DialogStrings.h"
#include "config/texts/FormScanAndHistoryConstants.h"
#include "config/texts/FormSquadsWarInfoConstants.h"
#include "core/services/StaticDependenciesHolder.h"
#include "engine/base/text/Format.h"
#include "engine/base/text/FormatOrAsIs.h"
#include "engine/scene/Fields.h"
#include "engine/ui/Image.h"
#include "engine/ui/RectTransform.h"
#include "localisation/L10N.h"
#include "localisation/TextHelper.h"
#include "model/world/LibModel.h"
#include "platform/account/UserInfo.h"
#include "sync/records/SyncData.h"
#include "ui/controls/UIExtentions.h"
#include "ui/controls/ZO_Btn.h"
#include "ui/forms/FormUtility.h"
#include "ui/forms/Shown.h"
#include "ui/motion/UIMaskableGraphicAnimator.h"
#include "ui/squad/BadgeWidgetHelper.h"
#include "ui/squad/UIBadgeWidget.h"
#include "ui/text/ZoText.h"

namespace orvanta {

using Dialogs = GlobalConstants::DialogStrings;
using MemberRow = UISquadWarMemberInfoWidget;
using MemberRowV2 = UISquadWarV2MemberInfoWidget;
using EventRow = UISquadWarEventsItemWidget;

static const Registered<MemberRow> memberRow;
static const Registered<MemberRowV2> memberRowV2;
static const Registered<EventRow> eventRow;
static const Registered<UISquadWarV2EventsItemWidget> eventRowV2;

static std::string Percent(int32_t percent) {
    return std::to_string(percent) + "%";
}

// The stars that were new stand out.
static void ShowStars(const Handle<UIMaskableGraphicAnimator>& stars, const SquadWarAttack& attack) {
    if (stars)
        stars->ShowObjectsWithoutAnimations(attack.stars, attack.GetAttackNewStars(), /*alpha1LeftToRight=*/false);
}

// ---- A fighter

UISquadWarMemberInfoWidget::~UISquadWarMemberInfoWidget() = default;

// Gives null for a row with no data or with data of another kind, and Refresh then draws nothing.
Ref<SquadWarMember> UISquadWarMemberInfoWidget::Member() const {
    const auto data = As<SquadWarMemberRowData>(ScrollItemData);
    return data ? data->Record : nullptr;
}

void UISquadWarMemberInfoWidget::SetSelected(bool selected) {
    // Kept apart from the picture because Selected() is read later, when Refresh decides on the
    // menu button.
    _selected = selected;
    SetShown(Selection, selected);
}

bool UISquadWarMemberInfoWidget::IsSelected(const SquadWarMember& member) {
    return Holder::UserInfo->CheckOurNameOrUid(member.name);
}

void UISquadWarMemberInfoWidget::SetWidgetGrayScale(bool gray) {
    // The effect goes over the whole row, so it is applied only on a change. _isGray starts empty,
    // which differs from both true and false, so the first call gets through; a second call with
    // the same value does nothing.
    if (std::exchange(_isGray, gray) != gray) UIExtentions::SetGrayScaleOfAll(GetSceneObject(), gray);
}

void UISquadWarMemberInfoWidget::Refresh(const Ref<IScrollItemData>& data) {
    // The base class goes first, since Member() reads the ScrollItemData that belongs to it.
    UIScrollItem::Refresh(data);
    const Ref<SquadWarMember> member = Member();
    if (!member) return;
    // This must come before the menu button, which is hidden on the player's own row according to
    // Selected().
    SetSelected(IsSelected(*member));
    SetShown(MenuButton, !Selected());
    // Members who have left the squad stay in the list, but in gray.
    SetWidgetGrayScale(!member->in_squad);
    const bool isNumbered = member->AsteroidNumber > 0; // The map of the older wars numbers nobody.
    // With asteroid 7 and rank 3 the row shows 7; with asteroid 0 it falls back to rank 3.
    ShowText(PositionCounter, std::to_string(isNumbered ? member->AsteroidNumber : member->member_rank));
    ShowText(LevelCounter, TextHelper::ToDigitNumber(member->level));
    ShowText(NameCounter, member->GetDisplayName());
    ShowText(CCLevelCounter, std::to_string(member->cc_level));
    ShowText(NewStarsCounter, GetNewStarsCounterText(*member));
    // An online status that is not known counts as offline.
    if (OnlineStatusIndicator)
        FormUtility::SetImageFromAtlas(OnlineStatusIndicator.Get(), member->online_status.value_or(false)
                                                                        ? StatusIndicatorOnlineId
                                                                        : StatusIndicatorOfflineId);
    ControlSquadRole(*member);

    const bool isFought = SquadWarEventsIsVisible(*member);
    // Both groups are switched before the early return, so a row that showed attacks earlier does
    // not keep them for a member who has none to show.
    SetShown(AttacksGroup, isFought);
    SetShown(NewStarsGroup, isFought);
    if (!isFought) return;
    const bool isEnemy = member->IsEnemy();
    // The uid, the percent and the attack record describe the same attack and must be passed
    // together; the number picks the entry in Attacks.
    ShowAttack(*member, 0, member->opponent_1_uid, member->opponent_1_dmg_percent, member->GetFirstAtack(isEnemy));
    ShowAttack(*member, 1, member->opponent_2_uid, member->opponent_2_dmg_percent, member->GetSecondAtack(isEnemy));
}

void UISquadWarMemberInfoWidget::ControlSquadRole(const SquadWarMember& member) {
    const auto role = static_cast<SquadMemberRole>(member.Type());
    const bool isCommander = role == SquadMemberRole::commander, isSergeant = role == SquadMemberRole::sergeant;
    // The text has two uses: the role, shown only for a commander or sergeant, and the notice that
    // a member is gone, which replaces any role.
    ShowText(SquadRoleCounter,
             member.in_squad ? L10N::GetLocalizedEnumTypeValueSquadMemberRole(role)
                             : L10N::GetLocalizedL10NInfo("squad_war_gone"),
             !member.in_squad || isCommander || isSergeant);
    const Handle<ZoFontStyle> style = isCommander ? CommanderFontStyle : isSergeant ? SergeantFontStyle : nullptr;
    if (SquadRoleCounter && style) SquadRoleCounter->SetZoFontStyle(style);
}

void UISquadWarMemberInfoWidget::ShowAttack(const SquadWarMember& member, size_t number, const std::string& opponent,
                                            int32_t percent, const Ref<SquadWarAttack>& attack) {
    // A row laid out with fewer entries in Attacks just shows fewer of them.
    if (number >= Attacks.size()) return;
    const AttackParts& parts = Attacks[number];
    // An empty opponent uid is the mark of an attack not yet made. It switches the row between the
    // stars, damage and enemy name on one side and the "not used" text on the other.
    const bool isUsed = !opponent.empty();
    SetShown(parts.Stars, isUsed);
    ShowText(parts.Damage, Percent(percent), isUsed);
    // Attacks count from 0 in the code and from 1 on screen, so number 1 reads as 2.
    ShowText(parts.NotUsed,
             FormatOrAsIs(GlobalConstants::FormSquadsWarInfoConstants::AttackFormatNotUsed.Text(), number + 1),
             !isUsed);
    const Ref<SquadWarMember> enemy = isUsed ? GetOpponent(member, opponent) : nullptr;
    // An opponent who cannot be found leaves the name blank, while the damage is still shown.
    ShowText(parts.EnemyName, enemy ? enemy->GetDisplayName() : "", isUsed);
    if (attack) ShowStars(parts.Stars, *attack);
}

bool UISquadWarMemberInfoWidget::SquadWarEventsIsVisible(const SquadWarMember&) const {
    const Ref<SquadBasicInfo>& squad = Holder::LibModel->m_ourSquadBasicInfo;
    // The member is ignored, as the state of the player's squad decides for the rows of both
    // sides. With no squad the attacks stay hidden.
    return squad && SyncData::WarStateIsActiveOrResults(squad->squad_war_state);
}

Ref<SquadWarMember> UISquadWarMemberInfoWidget::GetOpponent(const SquadWarMember&,
                                                            const std::string& opponentId) const {
    const Ref<SquadInfo> squad = Holder::LibModel->OurSquadInfo();
    return squad ? squad->GetOpponentByUid(opponentId) : nullptr;
}

std::string UISquadWarMemberInfoWidget::GetNewStarsCounterText(const SquadWarMember& member) const {
    int32_t stars = 0;
    // Sums both attacks and skips those not made: 2 new stars and 1 give 3, and no attacks give 0.
    for (const Ref<SquadWarAttack>& attack :
         {member.GetFirstAtack(member.IsEnemy()), member.GetSecondAtack(member.IsEnemy())})
        if (attack) stars += attack->GetAttackNewStars();
    return TextHelper::ToDigitNumber(stars);
}

// ---- The same in the newer wars

bool UISquadWarV2MemberInfoWidget::SquadWarEventsIsVisible(const SquadWarMember& member) const {
    // A member without a SquadInfo counts as having no visible attacks, so Refresh stops before it
    // looks for opponents.
    return member.SquadInfo && member.SquadInfo->SquadWarEventsIsVisible;
}

Ref<SquadWarMember> UISquadWarV2MemberInfoWidget::GetOpponent(const SquadWarMember& member,
                                                              const std::string& opponentId) const {
    return member.SquadInfo ? member.SquadInfo->GetOpponentByUid(opponentId) : nullptr;
}

// A strong defence counts as much as strong attacks.
float UISquadWarV2MemberInfoWidget::EfficiencyOf(const SquadWarMember& member) {
    // The share of the defender's health that was lost, in percent: 30 of 40 gives 75. No health
    // gives 0 instead of a division by zero.
    const float lost =
        member.HealthDefence == 0 ? 0 : float(member.DamageDefence) / static_cast<float>(member.HealthDefence) * 100;
    const float held = lost > 49 ? (1 - 100 / lost) * 100 : 100;
    float won = 0;
    // An attack below 50 percent earns nothing and a better one earns half its percent, so 80 and
    // 60 give 40 + 30 = 70, while 80 and 49 give 40. Two full attacks reach 100.
    for (const int32_t percent : {member.opponent_1_dmg_percent, member.opponent_2_dmg_percent})
        if (percent >= 50) won += static_cast<float>(percent) * 0.5f;
    // Without this, a member who was never hit and had no attack of 50 percent or more would be
    // rated 100 for the defence alone.
    if (won == 0 && lost == 0) return 0;
    return held > won ? held - won : won;
}

std::string UISquadWarV2MemberInfoWidget::GetNewStarsCounterText(const SquadWarMember& member) const {
    // The V2 row puts the efficiency into the counter where the base row has its new stars.
    return TextHelper::ToDigitNumber(EfficiencyOf(member), /*smallSpaceSeparator=*/true, 2) + "%";
}

// ---- An attack

UISquadWarEventsItemWidget::~UISquadWarEventsItemWidget() = default;

Ref<SquadWarAttack> UISquadWarEventsItemWidget::Attack() const {
    const auto data = As<SquadWarAttackRowData>(ScrollItemData);
    return data ? data->Record : nullptr;
}

bool UISquadWarEventsItemWidget::IsOurSquadAttacker(const SquadWarAttack& attack) const {
    const Ref<SquadInfo> squad = Holder::LibModel->OurSquadInfo();
    return squad && squad->id == attack.attacker_squad_id;
}

void UISquadWarEventsItemWidget::Refresh(const Ref<IScrollItemData>& data) {
    UIScrollItem::Refresh(data);
    const Ref<SquadWarAttack> attack = Attack();
    if (!attack) return;
    // One star is enough for the attacker to win. The comparison turns that into good or bad for
    // our squad: our won attack is true == true, good; an enemy's won attack is true == false,
    // bad; an enemy's failed attack is false == false, good again.
    const bool isWon = attack->stars >= 1, isGood = isWon == IsOurSquadAttacker(*attack);
    ShowText(PlayerNameLeft, attack->GetDisplayAttackerName());
    ShowText(SquadNameLeft, attack->attacker_squad_name);
    ShowText(PlayerNameRight, attack->GetDisplayDefenderName());
    ShowText(SquadNameRight, attack->defender_squad_name);
    // The word speaks of the attacker and the colour of our squad, so an enemy's failed attack
    // reads as lost but in green.
    ShowText(BattleResultLabel, (isWon ? Dialogs::Win : Dialogs::Lost).Text());
    if (BattleResultLabel)
        BattleResultLabel->SetZoFontStyle(isGood ? SquadWarBattleResultGreen : SquadWarBattleResultOrange);
    ShowText(StarsAnimatorLabelText, Percent(attack->damage_percent));
    ShowStars(StarsAnimator, *attack);
    // Set on each refresh, so the button also comes back when the row passes from an attack
    // without a replay to one that has it.
    SetShown(ReplayButton, CanShowReplay(*attack));
    if (ReplayButton) ReplayButton->SetText(GlobalConstants::FormScanAndHistoryConstants::ReplayButtonText.Text());
    // Both sides go through the same steps, and a row may lack either icon.
    for (const auto& [icon, badge] : {std::pair(SquadIconLeft, attack->attacker_squad_badge),
                                      std::pair(SquadIconRight, attack->defender_squad_badge)})
        if (icon) BadgeWidgetHelper::SetupBadge(badge, ConfigConstants::badge_scroll_scale, *icon);
}

} // namespace orvanta
