#pragma once

#include "ui/forms/UIBase.h"

namespace orvanta {

class UIRankInfoItem;
class UserProfileData;
class ZoText;

// How much of a player's fame counts for his squad: it depends on his place there, and on his loyalty.
class UIFameToSquadInfoWidget : public UIBase {
public:
    ~UIFameToSquadInfoWidget() override;
    void Refresh(const UserProfileData& data);

    Handle<ZoText> GivenFame, AboveRankInfo, UnderRankInfo;
    std::vector<Handle<UIRankInfoItem>> RankInfoItems;

private:
    BOOST_DESCRIBE_CLASS(UIFameToSquadInfoWidget, (UIBase), (GivenFame, AboveRankInfo, UnderRankInfo, RankInfoItems),
                         (), ())
};

} // namespace orvanta
