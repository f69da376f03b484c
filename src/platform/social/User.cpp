#include "platform/social/User.h"

#include "engine/base/text/Format.h"

namespace orvanta {

SocialAccountData::~SocialAccountData() = default;

void SocialAccountData::Reset() {
    UserId.clear();
    Name.clear();
}

void SignInWithAppleData::Reset() {
    SocialAccountData::Reset();
    SwaInfo.clear();
}

int32_t SteamData::LargestAvatarId() const {
    return LargeAvatarId ? LargeAvatarId : MediumAvatarId ? MediumAvatarId : SmallAvatarId;
}

bool User::AllIdsAreEmpty() const {
    return !Facebook->Initialized() && !GameCenter->Initialized() && !GooglePlayServices->Initialized() &&
           !SignInWithApple->Initialized() && !ZoId->Initialized();
}

std::string User::ToLog() const {
    const auto known = [](const SocialAccountData& account) {
        return Format("{0} ({1})", account.UserId, account.Name);
    };
    return Format("Facebook: {0}, Game Center: {1}, Google Play: {2}, Apple: {3}, Steam: {4}", known(*Facebook),
                  known(*GameCenter), known(*GooglePlayServices), known(*SignInWithApple), known(*Steam));
}

} // namespace orvanta
