#pragma once

namespace orvanta {

enum class AvatarType : int32_t { // who speaks
    None = 0,
    Duru = 1,
    Dazu = 2,
    DazuGreen = 3,
    Engineer = 4,
    EngineerWithoutDrone = 5,
    ZergQueen = 6,
    Zerg1 = 7,
    Zerg2 = 8,
    Zerg3 = 9,
    NoAvatar = 10,
    Vaze = 11,
    StoryPassGirl = 12
};
BOOST_DESCRIBE_ENUM(AvatarType, None, Duru, Dazu, DazuGreen, Engineer, EngineerWithoutDrone, ZergQueen, Zerg1, Zerg2,
                    Zerg3, NoAvatar, Vaze, StoryPassGirl)

class DialogsHelper { // dialogues and who speaks in them
public:
    static std::string GetAvatarModelId(AvatarType avatar); // "" for NoAvatar
};

} // namespace orvanta
