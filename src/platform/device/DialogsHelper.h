/*
 * Declares the fixed tables that turn a speaker into model, voice profile, animation and label
 * values, and the parts that voice a line shown outside a dialog. The lookups are static and need
 * no object, while playing a voice goes through an instance that holds a TTSManager, one callback
 * and a subscription flag.
 */
#pragma once

#include "engine/base/tasks/Task.h"

namespace orvanta {

class EngineerItemViewModel;
class SceneObject;
class TTSManager;

// The numbers are written out, so a new speaker can be added without moving the others. None and
// NoAvatar are separate values, 0 and 10.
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
// This list has to repeat the enumerators above: one that is missing here compiles, but
// Boost.Describe does not know it.
BOOST_DESCRIBE_ENUM(AvatarType, None, Duru, Dazu, DazuGreen, Engineer, EngineerWithoutDrone, ZergQueen, Zerg1, Zerg2,
                    Zerg3, NoAvatar, Vaze, StoryPassGirl)

class DialogsHelper { // the speakers of dialogs, and the voice of a line that is shown outside of one
public:
    explicit DialogsHelper(TTSManager& ttsManager) : _ttsManager(ttsManager) {}
    ~DialogsHelper();

    static std::string GetAvatarModelId(AvatarType avatar); // "" for NoAvatar
    static std::string GetAvatarTtsProfile(AvatarType avatar);
    static int32_t GetTalkAnimationIndex(AvatarType avatar);
    static std::string GetAvatarBlueLabelValue(AvatarType avatar);
    static std::string GetAvatarYellowLabelValue(AvatarType avatar);
    static AvatarType GetAvatarValue(std::string_view avatar); // "duru_avatar", as rules write it

    Task<> PlayTTS(std::string message, std::string messageCode, std::string avatarProfile,
                   Callback<void()> ttsPlayedCallback);
    void ResetTTS();
    void PlayTTSOnEngineerItemViewModel(Ref<EngineerItemViewModel> model, Handle<SceneObject> objectToRender);

private:
    void OnSoundPlayed(bool);
    void Listen(bool listen);

    // Held by reference, so the manager must outlive this helper.
    TTSManager& _ttsManager;
    Callback<void()> _ttsPlayedCallback;
    bool _ttsSubscribed = false;
};

} // namespace orvanta
