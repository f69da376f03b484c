/*
 * Fills one row of a scrolling list with a squad's badge, name, size, type, level and fame, and
 * with its tournament score where that applies. The list hands over general item data; Refresh
 * lets the base class take it, and Data then gives it back as a squad. Rows can be filled again
 * with another squad, so each text is written anew.
 */
#include "ui/squad/UIFavoriteSquadMVVMWidget.h"

#include "config/ConfigConstants.h"
#include "config/texts/FormSquadControlConstants.h"
#include "core/services/StaticDependenciesHolder.h"
#include "engine/base/text/Format.h"
#include "engine/scene/Fields.h"
#include "features/squadevents/SquadEventHelper.h"
#include "localisation/L10N.h"
#include "localisation/TextHelper.h"
#include "sync/records/SquadInfo.h"
#include "ui/forms/Shown.h"
#include "ui/squad/BadgeWidgetHelper.h"
#include "ui/squad/UIBadgeWidget.h"
#include "ui/text/ZoText.h"

namespace orvanta {

static const Registered<UIFavoriteSquadMVVMWidget> registered;

UIFavoriteSquadMVVMWidget::~UIFavoriteSquadMVVMWidget() = default;

SquadInfo* UIFavoriteSquadMVVMWidget::Data() const {
    // Gives null both when the row has no data and when the data is of another kind.
    return dynamic_cast<SquadInfo*>(ScrollItemData.get());
}

void UIFavoriteSquadMVVMWidget::Refresh(const Ref<IScrollItemData>& data) {
    // Must come first, because Data reads the stored item and not this argument.
    UIScrollItem::Refresh(data);
    const SquadInfo* squad = Data();
    if (!squad) return;
    BadgeWidgetHelper::SetupBadge(squad->badge, ConfigConstants::badge_scroll_scale, *Badge);
    SquadName->SetText(squad->name);
    // Twelve members with a limit of fifty show as "12/50".
    MemberCounterText->SetText(Format("{0}/{1}", squad->members_count, ConfigConstants::squad_max_members));
    TypeSelectedText->SetText(L10N::GetLocalizedEnumTypeValueSquadType(SquadType(squad->type)));
    FameText->SetText(TextHelper::ToDigitNumber(squad->total_fame));
    LevelText->SetText(std::to_string(squad->lvl));
    FameRequiredText->SetText(GlobalConstants::FormSquadControlConstants::SquadMinFameLable);
    FameCounterText->SetText(TextHelper::ToDigitNumber(squad->min_fame));
    const bool hasTournament =
        squad->tournament_registered &&
        StaticDependenciesHolder::SquadEventHelper->ShouldShowTournamentScoreGuiInfo(
            nullptr, /*evenIfNotParticipatesInTournament=*/true, /*onlyForCurrentTournament=*/true);
    SetShown(TournamentGroup, hasTournament);
    // Written even while the group is hidden, with 0 for a missing score, so no number of an
    // earlier squad remains.
    TournamentScoreText->SetText(TextHelper::ToDigitNumber(squad->tournament_score.value_or(0)));
}

} // namespace orvanta
