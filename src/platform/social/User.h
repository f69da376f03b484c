#pragma once

#include "engine/base/Ref.h"

namespace orvanta {

class SocialAccountData : public RefCounted { // who the player is on one network
public:
    ~SocialAccountData() override;
    std::string UserId, Name;
    bool Initialized() const { return !UserId.empty(); }
    virtual void Reset();
};

class SignInWithAppleData : public SocialAccountData {
public:
    std::string SwaInfo; // the whole answer of the login: a secret that only the game server may read
    void Reset() override;
};

class SteamData : public SocialAccountData { // the ticket and the pictures outlive a reset
public:
    std::string SessionTicket;
    int32_t LargeAvatarId = 0, MediumAvatarId = 0, SmallAvatarId = 0; // 0: there is none
    int32_t LargestAvatarId() const;
};

class User : public RefCounted { // a player's accounts. All records are always there; an empty one has no id.
public:
    const Ref<SocialAccountData> Facebook = New<SocialAccountData>(), GameCenter = New<SocialAccountData>(),
                                 GooglePlayServices = New<SocialAccountData>(), ZoId = New<SocialAccountData>();
    const Ref<SignInWithAppleData> SignInWithApple = New<SignInWithAppleData>();
    const Ref<SteamData> Steam = New<SteamData>();

    bool AllIdsAreEmpty() const; // Steam does not count
    bool HasFacebook() const { return Facebook->Initialized(); }
    bool HasGooglePlayGameServices() const { return GooglePlayServices->Initialized(); }
    bool HasGameCenterOrGooglePlayGameServices() const {
        return GameCenter->Initialized() || GooglePlayServices->Initialized();
    }
    std::string ToLog() const; // ids and names, no secret
};

} // namespace orvanta
