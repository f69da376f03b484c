#include "platform/device/DialogsHelper.h"

namespace orvanta {

std::string DialogsHelper::GetAvatarModelId(AvatarType avatar) {
    switch (avatar) {
    case AvatarType::Dazu:
        return "dazu";
    case AvatarType::DazuGreen:
        return "dazu_green";
    case AvatarType::Engineer:
        return "engineer";
    case AvatarType::EngineerWithoutDrone:
        return "engineerWithoutDrone";
    case AvatarType::ZergQueen:
        return "zergQueen";
    case AvatarType::Zerg1:
        return "zergBug";
    case AvatarType::Zerg2:
        return "zergEater";
    case AvatarType::Zerg3:
        return "zergScarab";
    case AvatarType::NoAvatar:
        return {};
    case AvatarType::Vaze:
        return "vaze_character";
    case AvatarType::StoryPassGirl:
        return "storyPassGirl";
    default:
        return "jane";
    }
}

} // namespace orvanta
