#pragma once

#include "core/collections/IScrollItemData.h"
#include "engine/base/Ref.h"
#include "sync/records/Badge.h"
#include "sync/records/UserParams.h"

namespace orvanta {

class TopPlayersItem : public RefCounted, public IScrollItemData { // one player in a list of friends or of a tournament
public:
    // Below 0 these are unknown.
    int32_t Rank = -1, Level = -1, Fame = -1, OldFame = 0, OldPosition = -1;
    int32_t PositionChange = 0; // positive: he has risen
    int32_t Index = -1, SquadId = 0, SquadLevel = 0, Stars = 0;
    std::string PlayerName, CorpName; // Corp is his squad.
    std::string SocialName, SocialNickname, SocialAvatarUrl;
    bool ShowBadgetName = true, IsSeparator = false, IsSpinner = false, InviteToSquadButtonIsActive = false;
    orvanta::Ref<orvanta::Badge> Badge;
    orvanta::Ref<orvanta::UserParams> UserParams;

    std::string Name() const override { return {}; }
    std::string GetDisplayName() const {
        return orvanta::UserParams::NameWithTag(UserParams, SocialName.empty() ? PlayerName : SocialName);
    }
};

} // namespace orvanta
