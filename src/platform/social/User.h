#pragma once

#include "engine/base/Describe.h"

namespace orvanta {

// Holds a player's accounts. All records are always there, and an empty one has no id.
class User : public RefCounted {
public:
    class SocialDataBase : public RefCounted {
    public:
        ~SocialDataBase() override;
        std::string UserId, Name;
        bool Initialized() const { return !UserId.empty(); }
        virtual void Reset();
        BOOST_DESCRIBE_CLASS(SocialDataBase, (), (UserId, Name), (), ())
    };

    class SignInWithAppleData : public SocialDataBase {
    public:
        // Is the whole answer of the login, a secret that only the game server may read.
        std::string SwaInfo;
        void Reset() override;
        BOOST_DESCRIBE_CLASS(SignInWithAppleData, (SocialDataBase), (), (), ())
    };

    // The ticket and the pictures outlive a reset.
    class SteamData : public SocialDataBase {
    public:
        // Is a secret, too.
        std::string SessionTicket;
        // There is none at 0.
        int32_t LargeAvatarId = 0, MediumAvatarId = 0, SmallAvatarId = 0;
        int32_t LargestAvatarId() const;
        BOOST_DESCRIBE_CLASS(SteamData, (SocialDataBase), (LargeAvatarId, MediumAvatarId, SmallAvatarId), (), ())
    };

    const Ref<SocialDataBase> Facebook = New<SocialDataBase>(), GameCenter = New<SocialDataBase>(),
                              GooglePlayServices = New<SocialDataBase>(), ZoId = New<SocialDataBase>();
    const Ref<SignInWithAppleData> SignInWithApple = New<SignInWithAppleData>();
    const Ref<SteamData> Steam = New<SteamData>();

    // Steam does not count.
    bool AllIdsAreEmpty() const;
    bool HasFacebook() const { return Facebook->Initialized(); }
    bool HasGooglePlayGameServices() const { return GooglePlayServices->Initialized(); }
    bool HasGameCenterOrGooglePlayGameServices() const {
        return GameCenter->Initialized() || GooglePlayServices->Initialized();
    }
    // Gives the id at the game service of this device, and "" where it has none.
    std::string PlatformDependantOldGcId() const;
    // Writes what is described here, which includes no secret.
    std::string ToLog() const;

    BOOST_DESCRIBE_CLASS(User, (), (Facebook, GameCenter, GooglePlayServices, SignInWithApple, Steam, ZoId), (), ())
};

} // namespace orvanta
