#pragma once

#include "platform/social/User.h"
#include "sync/records/Badge.h"
#include "sync/records/UserParams.h"

namespace orvanta {

class Texture;

class Friend : public RefCounted { // somebody from the player's accounts, and who he is in the game
public:
    explicit Friend(Ref<orvanta::User> user);
    ~Friend() override;
    const Ref<orvanta::User> User;

    int32_t Id = 0, Fame = 0, OldFame = 0, Level = 0; // from the server, which knows him once he is bound
    std::string Name, SocialName;
    int32_t SquadId = 0, SquadLvl = 0; // 0: in no squad
    std::string SquadName;
    Ref<Badge> SquadBadge;
    Ref<orvanta::UserParams> UserParams;
    bool BindAttempted = false, IsBinded = false;

    Handle<Texture> PicTexture;
    std::string PicURL;
    bool IsSameAs(const Friend& other) const; // by all ids
};

} // namespace orvanta
