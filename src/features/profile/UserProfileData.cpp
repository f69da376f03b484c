/*
 * Holds the constructors and destructors out of line, where the types the headers only forward
 * declare are complete, because destroying a Ref member needs the full type.
 */
#include "features/profile/UserProfileData.h"

#include "features/profile/ProfileArmyData.h"
#include "sync/records/SquadInfo.h"
#include "sync/records/TVAttack.h"
#include "tools/quests/QuestDetails.h"
#include "ui/profile/ProfileCommandCenterViewModel.h"
#include "ui/skins/UIHeroSkinItemWidget.h"

namespace orvanta {

ProfileArmyData::ProfileArmyData() = default;
ProfileArmyData::ProfileArmyData(int32_t classId, int32_t level) : ClassId(classId), Level(level) {}
ProfileArmyData::~ProfileArmyData() = default;

UserProfileData::UserProfileData() = default;
UserProfileData::~UserProfileData() = default;

// It passes on user_params even when that is none.
std::string UserProfileData::GetDisplayName() const {
    return UserParams::NameWithTag(user_params, name);
}

} // namespace orvanta
