/*
 * Checks how a speaker's name is split off a message, and which title, model and picture the
 * parameters of a tutorial message lead to.
 */
#include "ui/story/DialogAvatars.h"

#include "model/rules/TestGame.h"
#include "model/world/DialogData.h"

#include <gtest/gtest.h>

namespace orvanta {

TEST(DialogAvatarsTest, ALineMayNameItsSpeaker) {
    const std::array<std::string, 3> cases[] = {// the message, its text, the name
                                                {"#BPilot:## Hello", "Hello", "Pilot"},
                                                {"Hello", "Hello", ""},
                                                {"#", "#", ""},
                                                {"#BPilot", "#BPilot", "Pilot"},
                                                {"", "", ""}};
    for (const auto& [message, text, speaker] : cases) {
        std::string name;
        EXPECT_EQ(DialogData::RemoveAvatarNameFromMessage(message, name), text);
        EXPECT_EQ(name, speaker) << message;
    }
}

TEST(DialogAvatarsTest, ARulesMessageBecomesALineOfItsSpeaker) {
    TestGame game{"{}"};
    // With dont_localize set, the texts are used as they come, so the expected values follow from
    // the input alone.
    const auto lineOf = [](std::string avatar, std::string text) {
        return DialogData::ConvertTutorialDataToDialogData(
            Dictionary{{"avatar", avatar}, {"description", text}, {"dont_localize", true}});
    };
    // The two spellings differ on purpose of the lookup: "egineer_avatar" is the key that has to
    // be recognised, "engineer" the model it leads to.
    EXPECT_EQ(lineOf("egineer_avatar", "Hi")->Avatar->GetPrefabPath(), "Tutorial/engineer");
    const auto pilot = lineOf("rookie", "#BPilot:## Hello");
    EXPECT_EQ(pilot->Avatar->GetTitle(), "Pilot");
    EXPECT_EQ(pilot->Avatar->GetFallbackIconUrl(), "Tutorial/Icons/ui_rookie");
    // The dots and slashes fail IsPlainName, so no path is built from them.
    EXPECT_EQ(lineOf("../../secret", "#BPilot:## Hello")->Avatar->GetFallbackIconUrl(), "") << "no name of a picture";
}

} // namespace orvanta
