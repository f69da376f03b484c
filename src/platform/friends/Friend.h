#pragma once

#include "platform/social/User.h"
#include "sync/records/Badge.h"
#include "sync/records/UserParams.h"

namespace orvanta {

class Texture;

// Is somebody from the player's accounts, and who he is in the game.
class Friend : public RefCounted {
public:
    explicit Friend(Ref<orvanta::User> user);
    ~Friend() override;
    const Ref<orvanta::User> User;

    // They come from the server, which knows him once he is bound.
    int32_t Id = 0, Fame = 0, OldFame = 0, Level = 0;
    std::string Name, SocialName;
    // He is in no squad at 0.
    int32_t SquadId = 0, SquadLvl = 0;
    std::string SquadName;
    Ref<Badge> SquadBadge;
    Ref<orvanta::UserParams> UserParams;
    bool BindAttempted = false, IsBinded = false;

    Handle<Texture> PicTexture;
    std::string PicURL;
    // Compares all ids.
    bool IsSameAs(const Friend& other) const;
};

} // namespace orvanta
