/*
 * Fills the panel that explains how much of a player's fame goes to his squad. Refresh finds the
 * player in his squad, matches his rank to an entry in the list of ranks, works out the fame
 * given, and writes the texts and one row per rank. The same list serves for the match and for the
 * rows, so the marked row agrees with the numbers above.
 */
#include "ui/squad/UIFameToSquadInfoWidget.h"

#include "config/texts/UIFormUserProfileConstants.h"
#include "engine/base/text/FormatOrAsIs.h"
#include "engine/scene/Fields.h"
#include "features/profile/UserProfileData.h"
#include "features/squad/LoyaltyHelper.h"
#include "localisation/L10N.h"
#include "localisation/TextHelper.h"
#include "sync/records/SquadInfo.h"
#include "ui/forms/Shown.h"
#include "ui/squad/UIRankInfoItem.h"
#include "ui/text/ZoText.h"

namespace orvanta {

using Texts = GlobalConstants::UIFormUserProfileConstants;

static const Registered<UIFameToSquadInfoWidget> registered;

UIFameToSquadInfoWidget::~UIFameToSquadInfoWidget() = default;

void UIFameToSquadInfoWidget::Refresh(const UserProfileData& data) {
    // Here and at the two checks below, missing data ends the refresh and leaves the panel as it
    // was.
    if (!data.Squad || !data.squadStats) return;
    // This reorders the squad's own list, and the member's rank is read after it.
    data.Squad->SortSquadMembers();
    const Ref<SquadMember> member = data.Squad->GetSquadMember(data.name);
    if (!member) return;
    const LoyaltyHelper::Items ranks = LoyaltyHelper::GetFameToSquadItems();
    const std::optional<SquadFameItem> own = LoyaltyHelper::GetSquadFameItem(member->rank, &ranks);
    if (!own) return;

    // Depends on three things: the player's current fame, his loyalty, and the percentage of his
    // rank.
    const int32_t given = LoyaltyHelper::GetFame(data.current_fame, data.squadStats->loyalty, own->fame_pct);
    if (GivenFame) GivenFame->SetText(TextHelper::ToDigitNumber(given, true));
    AboveRankInfo->SetText(
        FormatOrAsIs(Texts::YourFameFormat.Text(), TextHelper::ToDigitNumber(data.current_fame, true)) + "\n" +
        L10N::GetPluralized(Texts::YourRankFormat.Text(),
                            {std::to_string(own->rank), TextHelper::ToDigitNumber(given, true)}) +
        "\n\n" + std::string(Texts::WhatIsRank.Text()));
    UnderRankInfo->SetText(Texts::WhatIsLoyalty);
    for (size_t i = 0; i < RankInfoItems.size(); ++i) {
        // With five ranks, rows 0 to 3 are shown. Adding to i, and not subtracting from the size,
        // keeps an empty list from wrapping round: every row is then hidden.
        const bool isShown = i + 1 < ranks.size(); // The last rank has no line.
        RankInfoItems[i]->GetSceneObject().SetActive(isShown);
        if (!isShown) continue;
        const SquadFameItem& rank = ranks[i];
        RankInfoItems[i]->SetInfo(
            FormatOrAsIs(Texts::RankItemNamePlaces.Text(), rank.rank, rank.from_place, rank.place),
            FormatOrAsIs(Texts::RankItemFameToSquad.Text(), rank.fame_pct));
        // Set on each shown row, so a mark from an earlier refresh goes away. A player of the last
        // rank sees no mark.
        SetShown(RankInfoItems[i]->OwnRank, rank.rank == own->rank);
    }
}

} // namespace orvanta
