/*
 * Fills leaderboard rows with the data that a scroll list hands over. Each Refresh() calls its
 * base first, then looks for the type of data it can show, and stops if there is none. The shared
 * base draws what players and squads have in common, such as place, badge and highlight. The
 * tournament rows reuse the ordinary ones and differ through the virtual UpdateFameText(). A
 * widget may be filled again with other data, so parts that one row hides must be shown again for
 * the next.
 */
#include "ui/leaderboards/UITopPlayersWidget.h"

#include "config/ConfigConstants.h"
#include "config/texts/SquadItemWidgetConstants.h"
#include "core/services/StaticDependenciesHolder.h"
#include "engine/base/text/Format.h"
#include "engine/scene/Fields.h"
#include "localisation/TextHelper.h"
#include "model/world/LibModel.h"
#include "platform/account/UserInfo.h"
#include "ui/controls/ZO_Btn.h"
#include "ui/forms/Shown.h"
#include "ui/leaderboards/TopRows.h"
#include "ui/squad/UIBadgeWidget.h"
#include "ui/text/ZoFontStyle.h"
#include "ui/text/ZoText.h"

namespace orvanta {

// Nothing refers to these objects by name; they are here for their constructors, which run when
// the program starts.
static const Registered<UITopRowWidget> row;
static const Registered<UISquadTopPlayersWidget> membersRow;
static const Registered<UITopPlayersWidget> playersRow;
static const Registered<UITopSquadsWidget> squadsRow;
static const Registered<UITournamentTopPlayersWidget> tournamentPlayersRow;
static const Registered<UITournamentTopSquadsWidget> tournamentSquadsRow;

void UITopRowWidget::SetSelected(bool selected) {
    _selected = selected;
    SetShown(SelectedBackground, selected);
}

void UITopRowWidget::SwitchOnWidget() {
    SetShown(Container, true);
}

void UITopRowWidget::SwitchOffWidget() {
    SetShown(Container, false);
}

// A squad that went from place 7 to 4 comes with a change of 3: the rising mark, and a 3 in the Up
// style. From 4 to 7 it is -3: the falling mark, and again a 3, as abs() drops the sign. Zero also
// gets the Down style, but then its number is not shown.
void UITopRowWidget::ShowPlace(int32_t place, int32_t change) {
    CounterPositionSprite->SetText(PlaceText(place));
    SetShown(StatusUp, change > 0);
    SetShown(StatusDown, change < 0);
    SetShown(StatusNeutral, change == 0);
    ShowText(CounterPosisitionChangeSprite, TextHelper::ToDigitNumber(std::abs(change)), change != 0);
    CounterPosisitionChangeSprite->SetZoFontStyle(change < 1 ? PosisitionChangeDownFontStyle
                                                             : PosisitionChangeUpFontStyle);
}

void UITopRowWidget::ShowSquad(int32_t level, const Ref<Badge>& badge) {
    ShowText(SquadLevelCounter, std::to_string(level));
    SetShown(SquadLevelCounterBack, ConfigConstants::show_squads_level == 1);
    // An equal badge is already drawn and is not built again. A null badge never counts as equal,
    // so it always goes through and takes the place of the former one, both in the icon and in
    // _badge.
    if (!SquadIcon || (badge && badge->Equals(_badge.get()))) return;
    _badge = badge;
    SquadIcon->InitWithBadge(badge);
    SquadIcon->SetScale(ConfigConstants::badge_scroll_scale);
}

// A row may name its player by the account's name or by its unique identifier, so both are tried.
static bool IsIt(const UserInfo& user, const TopPlayersItem& player) {
    return player.PlayerName == user.userName() || player.PlayerName == user.uniqueIdentifier();
}

void UISquadTopPlayersWidget::Refresh(const Ref<IScrollItemData>& data) {
    UITopRowWidget::Refresh(data);
    const Ref<TopPlayersItem> player = As<TopPlayersItem>(data);
    if (!player) return;
    Rank->SetText(TextHelper::ToDigitNumber(player->Rank));
    PlayerName->SetText(player->GetDisplayName());
    StarsCount->SetText(TextHelper::ToDigitNumber(player->Stars));
    SetSelected(IsIt(*Holder::UserInfo, *player));
}

void UITopPlayersWidget::Refresh(const Ref<IScrollItemData>& data) {
    UITopRowWidget::Refresh(data);
    // This reads ScrollItemData and not the argument, which is why the base call has to come
    // first.
    const Ref<TopPlayersItem> player = TopPlayerInfo();
    if (!player || player->IsSpinner) return;
    // SwitchOnWidget() below undoes this when the same widget later gets a player.
    if (player->IsSeparator) return SwitchOffWidget();
    SwitchOnWidget();
    const bool isInSquad = player->SquadId != 0;
    SetShown(UpDownTextGroupRight, player->ShowBadgetName);
    SetShown(BadgeDummy, !player->ShowBadgetName);
    ShowText(UpTextSpriteRight, player->CorpName, isInSquad);
    SetShown(SquadIcon, isInSquad);
    ShowSquad(player->SquadLevel, isInSquad ? player->Badge : nullptr);
    // Stays after ShowSquad(), which writes the level even for a player without a squad; here the
    // counter is hidden for him.
    SetShown(SquadLevelCounter, isInSquad);
    const bool isItMe = IsIt(*Holder::UserInfo, *player);
    SetSelected(isItMe);
    SetShown(MenuButton, !isItMe);
    SetShown(InviteButton, player->InviteToSquadButtonIsActive);
    UpTextSpriteLeft->SetText(player->GetDisplayName());
    UpdateFameText(*player);
    CounterLevelSprite->SetText(TextHelper::ToDigitNumber(player->Level));
    ShowPlace(player->Rank, player->PositionChange);
}

void UITopPlayersWidget::UpdateFameText(const TopPlayersItem& player) {
    CounterFameSprite->SetText(TextHelper::ToDigitNumber(player.Fame));
    // The bound itself is still ordinary: if it were 5000, then 5000 would get the usual style and
    // 5001 the special one.
    const bool isElite = player.Fame > ConfigConstants::elite_trophy_bound_value;
    CounterFameSprite->SetZoFontStyle(isElite ? TrophySpecialFontStyle : TrophyFontStyle);
}

Ref<SquadInfo> UITopSquadsWidget::SquadInfo() const {
    // Null if the row holds anything but a SquadRowData; both Refresh() methods for squads rely on
    // that to stop early.
    const Ref<SquadRowData> data = As<SquadRowData>(ScrollItemData);
    return data ? data->Squad : nullptr;
}

void UITopSquadsWidget::Refresh(const Ref<IScrollItemData>& data) {
    UITopRowWidget::Refresh(data);
    const Ref<orvanta::SquadInfo> squad = SquadInfo();
    if (!squad) return;
    const Ref<SquadBasicInfo> ours = Holder::LibModel->OurSquadBasicInfo();
    // A player without a squad has no basic info, and then no row counts as his own.
    const bool isOurs = ours && ours->id == squad->id;
    SetSelected(squad->selected || isOurs);
    SetShown(MenuButton, !isOurs);
    SquadNameText->SetText(squad->name);
    UpTextSpriteRight->SetText(Format("{0}/{1}", squad->members_count, ConfigConstants::squad_max_members));
    ShowText(DownTextSpriteRight, GlobalConstants::SquadItemWidgetConstants::MembersText);
    ShowSquad(squad->lvl, squad->badge);
    UpdateFameText(squad->total_fame);
    // A smaller place is better, so the new one is taken from the old: from 10 to 6 gives 4, a
    // rise. An old place of 0 means there was none; without the check a newcomer at place 6 would
    // seem to have fallen by 6.
    ShowPlace(squad->place, squad->old_place == 0 ? 0 : squad->old_place - squad->place);
}

void UITopSquadsWidget::UpdateFameText(int32_t fame) {
    ShowText(CounterFameSprite, TextHelper::ToDigitNumber(fame));
}

void UITournamentTopPlayersWidget::UpdateFameText(const TopPlayersItem& player) {
    // Sets the number only: the elite bound is not applied to tournament rows, and their font
    // style stays as it is.
    CounterFameSprite->SetText(TextHelper::ToDigitNumber(player.Fame));
}

void UITournamentTopSquadsWidget::Refresh(const Ref<IScrollItemData>& data) {
    UITopSquadsWidget::Refresh(data);
    const Ref<orvanta::SquadInfo> squad = SquadInfo();
    if (!squad) return;
    // By now the base has filled the row as if it were a squad, so a separator has to be hidden as
    // a whole.
    if (squad->IsSeparator) return SwitchOffWidget();
    SwitchOnWidget();
    counterTournamentScoreSprite->SetText(TextHelper::ToDigitNumber(squad->tournament_score.value_or(0)));
}

} // namespace orvanta
