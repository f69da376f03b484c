#pragma once

#include "engine/base/Describe.h"

namespace orvanta {

class User : public RefCounted { // a player's accounts. All records are always there; an empty one has no id.
public:
    class SocialDataBase : public RefCounted { // who the player is on one network
    public:
        ~SocialDataBase() override;
        std::string UserId, Name;
        bool Initialized() const { return !UserId.empty(); }
        virtual void Reset();
        BOOST_DESCRIBE_CLASS(SocialDataBase, (), (UserId, Name), (), ())
    };

    class SignInWithAppleData : public SocialDataBase {
    public:
        std::string SwaInfo; // the whole answer of the login: a secret that only the game server may read
        void Reset() override;
        BOOST_DESCRIBE_CLASS(SignInWithAppleData, (SocialDataBase), (), (), ())
    };

    class SteamData : public SocialDataBase { // the ticket and the pictures outlive a reset
    public:
        std::string SessionTicket;                                        // a secret too
        int32_t LargeAvatarId = 0, MediumAvatarId = 0, SmallAvatarId = 0; // 0: there is none
        int32_t LargestAvatarId() const;
        BOOST_DESCRIBE_CLASS(SteamData, (SocialDataBase), (LargeAvatarId, MediumAvatarId, SmallAvatarId), (), ())
    };

    const Ref<SocialDataBase> Facebook = New<SocialDataBase>(), GameCenter = New<SocialDataBase>(),
                              GooglePlayServices = New<SocialDataBase>(), ZoId = New<SocialDataBase>();
    const Ref<SignInWithAppleData> SignInWithApple = New<SignInWithAppleData>();
    const Ref<SteamData> Steam = New<SteamData>();

    bool AllIdsAreEmpty() const; // Steam does not count
    bool HasFacebook() const { return Facebook->Initialized(); }
    bool HasGooglePlayGameServices() const { return GooglePlayServices->Initialized(); }
    bool HasGameCenterOrGooglePlayGameServices() const {
        return GameCenter->Initialized() || GooglePlayServices->Initialized();
    }
    std::string PlatformDependantOldGcId() const; // at the game service of this device; "" where it has none
    std::string ToLog() const;                    // what is described here: no secret

    BOOST_DESCRIBE_CLASS(User, (), (Facebook, GameCenter, GooglePlayServices, SignInWithApple, Steam, ZoId), (), ())
};

} // namespace orvanta
