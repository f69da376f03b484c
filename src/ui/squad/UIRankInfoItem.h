#pragma once

#include "ui/forms/UIBase.h"

namespace orvanta {

class ZoText;

class UIRankInfoItem : public UIBase { // This line tells how much of their fame some ranks give to the squad.
public:
    Handle<ZoText> RankInfo, FameToSquadInfo;
    Handle<SceneObject> OwnRank; // It marks the line of the player's rank.
    void SetInfo(std::string_view rankInfo, std::string_view fameToSquadInfo);

private:
    BOOST_DESCRIBE_CLASS(UIRankInfoItem, (UIBase), (RankInfo, FameToSquadInfo, OwnRank), (), ())
};

} // namespace orvanta
