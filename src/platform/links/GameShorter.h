#pragma once

#include "engine/base/Value.h"
#include "engine/base/tasks/Task.h"

namespace orvanta {

class BuildSettingsAsset;
class Shorter;
class UserInfo;

struct GameShorterParams {
    explicit GameShorterParams(std::string_view shareFrom) : ShareFrom(shareFrom) {}

    std::string ShareFrom;
    std::string SquadName;
    // At -1 the sender is in no squad.
    int32_t SquadId = -1;
    bool CreateSquadInvite = false;
    std::string ReplayIdent;
    bool DontAddAfNameParam = false;
    // May be none.
    Ref<Dictionary> AdditionalAfParams;
};

// Is the link of one share. Wait for Request, then read CurrentUrl.
class GameShorter : public RefCounted {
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
