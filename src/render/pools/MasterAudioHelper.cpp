/*
 * Puts static calls in front of one audio manager, which SetZoAudioManager has to supply before
 * anything is heard. Sounds asked for by name pass SoundEnabledAndExists first, and those in space
 * also raise PlaySoundEvent; music and stopping depend on the manager alone, not on the switch for
 * sounds. Slider values are turned into decibels and back by ToLevel and ToSlider, against the
 * tops noted when the manager was set.
 */
#include "render/pools/MasterAudioHelper.h"

#include "core/log/zoLog.h"
#include "core/settings/PlatformHelper.h"
#include "engine/base/Enums.h"
#include "engine/base/Lacks.h"
#include "engine/scene/Transform.h"
#include "engine/world/AudioClip.h"
#include "engine/world/AudioMixer.h"
#include "render/pools/MasterAudioConstants.h"
#include "visuals/audio/ZoAudioManager.h"
#include "visuals/audio/ZoAudioSource.h"

namespace orvanta {

namespace {

constexpr float _volumeMin = -80;       // decibels, as all below
Handle<ZoAudioManager> _zoAudioManager; // it ends with the program's scene
// Not owned here: whoever registers it has to set null before destroying it.
SoundCooldownLimiterMgr* _soundCooldownLimiterMgr = nullptr;
float _musicVolumeMax = 0, _soundsVolumeMax = 0;

// The inverse of ToLevel. With a top of 0, a level of -40 is half of the range, and 0.5 to the
// fifth power gives 0.03125. The top must differ from _volumeMin, or this divides by zero.
float ToSlider(float level, float top) {
    return std::pow((level - _volumeMin) / (top - _volumeMin), 5.0f);
}
// The fifth root lifts low slider values: with a top of 0, 0.03125 becomes 0.5 and so -40. Values
// above 1 are held at the top. The slider must not be negative, as a fractional power of a
// negative number is NaN.
float ToLevel(float slider, float top) {
    return std::clamp(std::pow(slider, 0.2f), 0.0f, 1.0f) * (top - _volumeMin) + _volumeMin;
}
std::string Joined(std::string_view pref, std::string_view name) {
    return std::string(pref) + "." + std::string(name);
}

} // namespace

std::string MasterAudioConstants::AvailablePlaylistsEnumStr(AvailablePlaylistsEnum playlist) {
    if (IsDefined(playlist)) return std::string(NameOf(playlist));
    zoLog::Error("MasterAudioConstants", "there is no playlist " + std::to_string(int32_t(playlist)));
    return "ambience";
}

void MasterAudioHelper::SetZoAudioManager(ZoAudioManager* zoAudioManager) {
    _zoAudioManager = zoAudioManager;
    if (!zoAudioManager) return;
    // The levels at this moment count as slider 1, so the manager has to be at full volume when it
    // is set. Setting it again after a slider was lowered would make the lowered level the new
    // top.
    _musicVolumeMax = zoAudioManager->musicVolume();
    _soundsVolumeMax = zoAudioManager->soundsVolume();
}

void MasterAudioHelper::SetSoundCooldownLimiterMgr(SoundCooldownLimiterMgr* limiter) {
    _soundCooldownLimiterMgr = limiter;
}

bool MasterAudioHelper::CanPlay(SoundCooldownLimiterMgr::SoundTag tag) {
    return _soundCooldownLimiterMgr && _soundCooldownLimiterMgr->CanPlay(tag);
}

bool MasterAudioHelper::SoundExists(std::string_view name) {
    return _zoAudioManager && !name.empty() && _zoAudioManager->SoundExists(name);
}

bool MasterAudioHelper::SoundEnabledAndExists(std::string_view name) {
    if (PlatformHelper::IsReplayChecker) return false;
    // Existence is tested before the switch, so an unknown name is noted even while sounds are
    // off. Empty names are not noted, nor is anything without a manager.
    if (SoundExists(name)) return _soundsEnabled;
    if (_zoAudioManager && !name.empty()) Lacks::Noticed("sound", name);
    return false;
}

// ---- In space

void MasterAudioHelper::Play3DSound(std::string_view name, const Vector3& position) {
    if (!SoundEnabledAndExists(name)) return;
    _zoAudioManager->PlaySoundAtPoint(name, position);
    PlaySoundEvent(std::string(name));
}

void MasterAudioHelper::Play3DSound(std::string_view name, Transform& transform) {
    // The order matters: the first test also makes sure that there is a manager for the call
    // below.
    if (!SoundEnabledAndExists(name) || !transform.GetSceneObject().ActiveSelf()) return;
    _zoAudioManager->PlaySound(name, &transform, false);
    PlaySoundEvent(std::string(name));
}

void MasterAudioHelper::Play3DSound(std::string_view pref, std::string_view name, const Transform& transform) {
    // Hands on only the position, so unlike the overload above it plays for an inactive object
    // too, and the manager does not learn of the transform.
    Play3DSound(Joined(pref, name), transform.Position());
}

MasterAudioHelper::Source MasterAudioHelper::Play3DSoundAndGetSoundPtr(std::string_view name, Transform& transform) {
    if (!SoundEnabledAndExists(name) || !transform.GetSceneObject().ActiveSelf()) return nullptr;
    // Here listeners are told before the manager starts the sound; in Play3DSound they are told
    // after.
    PlaySoundEvent(std::string(name));
    return _zoAudioManager->PlaySoundManually(name, &transform, false);
}

MasterAudioHelper::Source MasterAudioHelper::Play3DSoundAndGetSoundPtr(std::string_view name, const Vector3& position) {
    if (!SoundEnabledAndExists(name)) return nullptr;
    PlaySoundEvent(std::string(name));
    return _zoAudioManager->PlaySoundAtPointManually(name, position);
}

// The pointer is passed by value, so the caller's copy is not cleared and must be dropped by the
// caller.
void MasterAudioHelper::StopSoundByPtr(Source source) {
    if (!source) return;
    source->Stop(false);
    source->Release();
}

void MasterAudioHelper::StopAllSounds(Transform& transform) {
    if (_zoAudioManager) _zoAudioManager->StopAllSounds(&transform);
}

// ---- Of the interface

void MasterAudioHelper::Play2DSound(std::string_view soundName) {
    // Raises no PlaySoundEvent, which is for sounds at a place.
    if (SoundEnabledAndExists(soundName)) _zoAudioManager->PlaySound2D(soundName, _zoAudioManager->UIMixerGroup);
}

void MasterAudioHelper::Play2DSound(std::string_view pref, std::string_view name) {
    Play2DSound(Joined(pref, name));
}

MasterAudioHelper::Source MasterAudioHelper::PlayNewSound2D(std::string_view name, const Handle<AudioClip>& clip,
                                                            bool manually, const Handle<AudioMixerGroup>& mixerGroup) {
    // The clip comes from the caller, so the name is not looked up, and the switch for sounds is
    // not asked here.
    return _zoAudioManager ? _zoAudioManager->PlayNewSound2D(name, clip, manually, mixerGroup) : nullptr;
}

void MasterAudioHelper::StopSound2D(std::string_view name) {
    if (_zoAudioManager) _zoAudioManager->StopSound2D(name);
}

// ---- Music

void MasterAudioHelper::StartPlaylist(std::string_view name, bool fadeIn, float fadeInDuration, float startTime) {
    if (_zoAudioManager) _zoAudioManager->StartPlaylist(name, fadeIn, fadeInDuration, startTime);
}

void MasterAudioHelper::StopPlaylist(std::string_view name, bool fadeOut, float duration) {
    if (_zoAudioManager) _zoAudioManager->StopPlaylist(name, fadeOut, duration);
}

void MasterAudioHelper::StopAllPlaylists(bool fadeOut, float duration) {
    if (_zoAudioManager) _zoAudioManager->StopAllPlaylists(fadeOut, duration);
}

void MasterAudioHelper::PlayOnlyOnePlaylist(std::string_view name, bool crossFade, float duration) {
    if (_zoAudioManager) _zoAudioManager->PlayOnlyOnePlaylist(name, crossFade, duration);
}

ZoPlaylist* MasterAudioHelper::GetPlaylist(std::string_view name) {
    return _zoAudioManager ? _zoAudioManager->GetPlaylist(name) : nullptr;
}

// ---- Levels

Handle<AudioMixerGroup> MasterAudioHelper::GetSoundsMixerGroup() {
    return _zoAudioManager ? _zoAudioManager->SoundsMixerGroup : nullptr;
}

Handle<AudioMixerGroup> MasterAudioHelper::GetTtsMixerGroup() {
    return _zoAudioManager ? _zoAudioManager->TtsGroup : nullptr;
}

bool MasterAudioHelper::IsSetUp() {
    return bool(_zoAudioManager);
}

float MasterAudioHelper::MusicVolume() {
    return _zoAudioManager ? ToSlider(_zoAudioManager->musicVolume(), _musicVolumeMax) : 0;
}

void MasterAudioHelper::SetMusicVolume(float volume) {
    if (_zoAudioManager) _zoAudioManager->SetMusicVolume(ToLevel(volume, _musicVolumeMax));
}

float MasterAudioHelper::SoundsVolume() {
    return _zoAudioManager ? ToSlider(_zoAudioManager->soundsVolume(), _soundsVolumeMax) : 0;
}

void MasterAudioHelper::SetSoundsVolume(float volume) {
    if (_zoAudioManager) _zoAudioManager->SetSoundsVolume(ToLevel(volume, _soundsVolumeMax));
}

void MasterAudioHelper::FadeMusicToVolume(float volume, float duration) {
    if (_zoAudioManager) _zoAudioManager->FadeMusicToVolume(ToLevel(volume, _musicVolumeMax), duration);
}

void MasterAudioHelper::FadeAllSoundsExceptTtsToVolume(float volume, float duration) {
    if (!_zoAudioManager) return;
    const float top = _zoAudioManager->SoundBusDefaultVolume();
    // Linear in decibels, unlike the sliders: with a top of 0, a volume of 0.5 gives -40 here,
    // where ToLevel gives about -10.4. The top is read at each call and is not the one noted for
    // the slider.
    _zoAudioManager->FadeSoundsExceptTtsToVolume(std::clamp(volume, 0.0f, 1.0f) * (top - _volumeMin) + _volumeMin,
                                                 duration);
}

void MasterAudioHelper::PauseGlobalSFX() {
    if (_zoAudioManager) _zoAudioManager->FadeOutSceneSoundsVolume();
}

void MasterAudioHelper::ResumeGlobalSFX() {
    if (_zoAudioManager) _zoAudioManager->RestoreSceneSoundsVolume();
}

} // namespace orvanta
