#pragma once

#include "engine/base/Value.h"
#include "engine/base/tasks/Task.h"

namespace orvanta {

class BuildSettingsAsset;
class Shorter;
class UserInfo;

struct GameShorterParams { // what a shared link tells about its sender
    explicit GameShorterParams(std::string_view shareFrom) : ShareFrom(shareFrom) {}

    std::string ShareFrom; // "join_squad", "share_replay", "top_friends"
    std::string SquadName;
    int32_t SquadId = -1; // in no squad
    bool CreateSquadInvite = false;
    std::string ReplayIdent;
    bool DontAddAfNameParam = false;
    Ref<Dictionary> AdditionalAfParams; // may be none
};

class GameShorter : public RefCounted { // the link of one share: wait for Request, then read CurrentUrl
public:
    GameShorter(const GameShorterParams& gameShorterParams, BuildSettingsAsset& buildSettings, UserInfo& userInfo);
    ~GameShorter() override;

    Task<> Request();
    const std::string& CurrentUrl() const;

private:
    Ref<Dictionary> ShareParameters(const GameShorterParams& params) const;

    UserInfo& _userInfo;
    Ref<Shorter> _shorter;
};

} // namespace orvanta
