#pragma once

#include "tools/chain/ToolBase.h"

namespace orvanta {

class UserProfileData;

class FameToSquadInfoTool : public ToolBase { // explains how a player's fame counts for his squad
public:
    FameToSquadInfoTool(MapView* view, Ref<UserProfileData> data);
    ~FameToSquadInfoTool() override;

private:
    void AddAllForms() override;

    const Ref<UserProfileData> _data;
};

} // namespace orvanta
