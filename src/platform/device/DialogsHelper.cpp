/*
 * Looks up an avatar's model, voice and talk animation in one table, and plays the voice of a
 * dialog line. PlayTTS drops what the previous line left, keeps the new callback, subscribes to
 * SoundPlayed and loads the clip; the event then runs the callback. There is one stored callback,
 * so one line is served at a time, and a new one replaces the old.
 */
#include "platform/device/DialogsHelper.h"

#include "engine/base/Enums.h"
#include "engine/base/text/Format.h"
#include "engine/base/text/Strings.h"
#include "localisation/L10N.h"
#include "platform/device/TTSManager.h"
#include "ui/story/EngineerData.h"
#include "ui/story/Render3DRandomAnimationsController.h"

namespace orvanta {

// A row that leaves out TalkAnimation gets 4, as Duru does, while Engineer gives 2 and keeps it.
struct Speaker {
    AvatarType Type;
    std::string_view Name, Model, Voice; // Name: as rules write it
    int32_t TalkAnimation = 4;
};
// The first one also stands for whoever is unknown.
static constexpr Speaker speakers[] = {
    {AvatarType::None, "", "jane", "michael_avatar"},
    {AvatarType::Duru, "duru_avatar", "jane", "duru_avatar"},
    {AvatarType::Dazu, "dazu_avatar", "dazu", "dazu_avatar"},
    {AvatarType::DazuGreen, "dazu_green_avatar", "dazu_green", "dazu_avatar"},
    {AvatarType::Engineer, "egineer_avatar", "engineer", "engineer_avatar", 2},
    {AvatarType::EngineerWithoutDrone, "", "engineerWithoutDrone", "engineer_avatar", 2},
    {AvatarType::ZergQueen, "zergqueen_avatar", "zergQueen", "zergqueen_avatar"},
    {AvatarType::Zerg1, "zerg1_avatar", "zergBug", "zerg1_avatar"},
    {AvatarType::Zerg2, "zerg2_avatar", "zergEater", "zerg2_avatar"},
    {AvatarType::Zerg3, "zerg3_avatar", "zergScarab", "zerg3_avatar"},
    {AvatarType::NoAvatar, "", "", "michael_avatar"},
    {AvatarType::Vaze, "", "vaze_character", "michael_avatar", 2},
    {AvatarType::StoryPassGirl, "story_pass_girl", "storyPassGirl", "duru_avatar"}};

static const Speaker& SpeakerOf(AvatarType avatar) {
    // Returns a reference into the static table, so it stays valid after the call.
    const auto* found = std::ranges::find(speakers, avatar, &Speaker::Type);
    return found != std::end(speakers) ? *found : speakers[0];
}

std::string DialogsHelper::GetAvatarModelId(AvatarType avatar) {
    return std::string(SpeakerOf(avatar).Model);
}

std::string DialogsHelper::GetAvatarTtsProfile(AvatarType avatar) {
    return std::string(SpeakerOf(avatar).Voice);
}

int32_t DialogsHelper::GetTalkAnimationIndex(AvatarType avatar) {
    return SpeakerOf(avatar).TalkAnimation;
}

AvatarType DialogsHelper::GetAvatarValue(std::string_view avatar) {
    // The input is lowered and the table is not, so its names have to be in lower case:
    // "Dazu_Avatar" becomes "dazu_avatar" and gives Dazu. A name that no row has gives None.
    const std::string name = Strings::Lower(avatar);
    const auto* found = std::ranges::find(speakers, name, &Speaker::Name);
    return !name.empty() && found != std::end(speakers) ? found->Type : AvatarType::None;
}

std::string DialogsHelper::GetAvatarBlueLabelValue(AvatarType avatar) {
    return L10N::GetLocalizedOrInputValue(Format("fe_blue_label_{0}", avatar));
}

std::string DialogsHelper::GetAvatarYellowLabelValue(AvatarType avatar) {
    return L10N::GetLocalizedOrInputValue(Format("fe_yellow_label_{0}", avatar));
}

// ---- A voice for one line

DialogsHelper::~DialogsHelper() {
    Listen(false);
}

void DialogsHelper::Listen(bool listen) {
    // The new state is stored and the old one compared with it. If they are equal nothing is done,
    // so a repeated call neither adds the handler twice nor removes one that is not there.
    if (std::exchange(_ttsSubscribed, listen) == listen) return;
    const Callback<void(bool)> handler(this, &DialogsHelper::OnSoundPlayed);
    if (listen)
        _ttsManager.SoundPlayed.Add(handler);
    else
        _ttsManager.SoundPlayed.Remove(handler);
}

void DialogsHelper::OnSoundPlayed(bool) {
    // The member is emptied before the callback runs, so the callback may start another line
    // without having that line's callback wiped afterwards.
    std::exchange(_ttsPlayedCallback, {})();
}

void DialogsHelper::ResetTTS() {
    // Unsubscribed first, so an event raised by the stop cannot reach the dropped line. Its
    // callback is discarded without being called.
    Listen(false);
    _ttsPlayedCallback = {};
    _ttsManager.StopLoadingAndPlaying();
    _ttsManager.ResetLastPlayedClipInfo();
}

Task<> DialogsHelper::PlayTTS(std::string message, std::string messageCode, std::string avatarProfile,
                              Callback<void()> ttsPlayedCallback) {
    ResetTTS();
    // With no text no clip is loaded and no event would come, so the callback runs here and the
    // caller's next step still happens.
    if (message.empty()) {
        ttsPlayedCallback();
        co_return;
    }
    _ttsPlayedCallback = std::move(ttsPlayedCallback);
    // The callback and the subscription are in place before the loading starts, so the event of
    // this clip finds both.
    Listen(true);
    const std::string code = messageCode.empty() ? message : messageCode;
    co_await _ttsManager.LoadClipAndPlay(message, code, avatarProfile);
}

// He talks as long as his line is heard.
void DialogsHelper::PlayTTSOnEngineerItemViewModel(Ref<EngineerItemViewModel> model,
                                                   Handle<SceneObject> objectToRender) {
    using Animations = Render3DRandomAnimationsController;
    // Without an object there is nobody to animate, and only the voice is stopped. With an object
    // but no model, the voice stops as well and animation 0 is played.
    if (!objectToRender) return ResetTTS();
    if (!model) {
        ResetTTS();
        return Animations::PlayAvatarAnimations(objectToRender.Get(), 0, /*randomNoAttention=*/false);
    }
    const AvatarSetup avatar = model->Avatar;
    // The talking starts before PlayTTS, which with an empty message calls fallSilent at once; in
    // the other order the talk animation would stay on.
    Animations::PlayAvatarAnimations(objectToRender.Get(), 0, /*randomNoAttention=*/false, avatar.TalkAnimationIndex);
    // Holds the handle and a copy of the avatar's setup, so it does not need the model when the
    // line ends.
    const auto fallSilent = [objectToRender, avatar] {
        Animations::StopForcedAnimation(objectToRender.Get());
        Animations::PlayAvatarAnimations(objectToRender.Get(), avatar.MainAnimationIndex,
                                         avatar.RandomNoAttentionAnimation);
    };
    PlayTTS(model->TtsMessage(), model->TtsMessageCode, std::string(avatar.TtsProfile), fallSilent).Forget();
}

} // namespace orvanta
