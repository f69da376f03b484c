/*
 * Writes a rank line's two texts exactly as given; both handles must be set before SetInfo is
 * called.
 */
#include "ui/squad/UIRankInfoItem.h"

#include "engine/scene/Fields.h"
#include "ui/text/ZoText.h"

namespace orvanta {

static const Registered<UIRankInfoItem> registered;

void UIRankInfoItem::SetInfo(std::string_view rankInfo, std::string_view fameToSquadInfo) {
    RankInfo->SetText(rankInfo);
    FameToSquadInfo->SetText(fameToSquadInfo);
}

} // namespace orvanta
