/*
 * Answers questions about a player's accounts from their records. A record counts as signed in
 * while its UserId is not empty, so Reset, which clears the id, also signs that network out.
 */
#include "platform/social/User.h"

#include "core/settings/PlatformHelper.h"
#include "engine/base/text/Json.h"

namespace orvanta {

User::SocialDataBase::~SocialDataBase() = default;

void User::SocialDataBase::Reset() {
    UserId.clear();
    Name.clear();
}

void User::SignInWithAppleData::Reset() {
    SocialDataBase::Reset();
    SwaInfo.clear();
}

// With large 0, medium 7 and small 3 the result is 7; with no picture at all it is 0.
int32_t User::SteamData::LargestAvatarId() const {
    return LargeAvatarId ? LargeAvatarId : MediumAvatarId ? MediumAvatarId : SmallAvatarId;
}

bool User::AllIdsAreEmpty() const {
    return !Facebook->Initialized() && !GameCenter->Initialized() && !GooglePlayServices->Initialized() &&
           !SignInWithApple->Initialized() && !ZoId->Initialized();
}

std::string User::PlatformDependantOldGcId() const {
    if (PlatformHelper::IPhonePlayer()) return GameCenter->UserId;
    return PlatformHelper::IsAnyAndroid() ? GooglePlayServices->UserId : "";
}

std::string User::ToLog() const {
    return Json::WriteRecord(*this);
}

} // namespace orvanta
