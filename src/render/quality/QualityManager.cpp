/*
 * Keeps the player's graphics choices in the prefs and applies them to frame rate, shadows, walls
 * and surfaces. For frame rate and shadows a saved mode picks between the auto value held in
 * memory and the player's own number. Storing a mode or a number applies nothing by itself:
 * SetTargetFrameRate or SetupShadowsQuality has to follow. During a pause it also lowers the frame
 * rate to 1 and mutes the sound, then puts back what it remembered.
 */
#include "render/quality/QualityManager.h"

#include "config/ConfigConstants.h"
#include "core/log/zoLog.h"
#include "core/settings/PlatformHelper.h"
#include "engine/base/Container.h"
#include "engine/base/Enums.h"
#include "engine/base/text/Format.h"
#include "engine/scene/Application.h"
#include "engine/scene/QualitySettings.h"
#include "engine/scene/Screen.h"
#include "platform/links/LaunchOptions.h"
#include "platform/prefs/PlayerPrefsManager.h"
#include "render/pools/MasterAudioHelper.h"
#include "render/quality/GraphicSettingsMgr.h"

namespace orvanta {

QualityManager::QualityManager(PlayerPrefsManager& playerPrefsManager, GraphicSettingsMgr& graphicSettingsMgr,
                               LaunchOptions& launchOptions)
    : _playerPrefsManager(playerPrefsManager)
    , _graphicSettingsMgr(graphicSettingsMgr)
    , _launchOptions(launchOptions) {}

void QualityManager::Init() {
    _graphicSettingsMgr.SetOldWalls(HasOldWalls());
    // The web default is for players without a saved shadow mode. Line by line below, an undefined
    // or Off default leaves the mode unsaved, and so Auto.
    if (!PlatformHelper::IsWebGl || HasSavedShadowType()) return;
    const auto value = static_cast<ShadowValue>(ConfigConstants::default_shadow_value_webgl);
    if (!IsDefined(value) || value == ShadowValue::Off) return;
    SetShadowsValue(static_cast<int32_t>(value));
    // The mode goes last because storing it also saves the prefs, and with them the value set just
    // before. Its key also makes the next Init return early.
    SetShadowsSettingsType(ModeState::Manual);
}

void QualityManager::SetAutoFpsValue(int32_t value) {
    zoLog::Info(this, Format("Updating AutoFps value to {0}", value));
    _autoFpsValue = value;
    // With Manual mode and a saved number other than 0, the new auto value changes nothing yet.
    SetTargetFrameRate();
}

void QualityManager::SetAutoShadowsValue(int32_t value) {
    zoLog::Info(this, Format("QualityManager -> Updating AutoShadows value to {0}", value));
    _autoShadowsValue = value;
    SetupShadowsQuality();
}

void QualityManager::SetTargetFrameRate() {
    int32_t value = _autoFpsValue;
    if (!_playerPrefsManager.HasKey(FpsSettingsTypeKey)) {
        zoLog::Debug("GraphicSettingsTool", Format("SetTargetFrameRate -> setting AUTO_FPS_VALUE: {0}", value));
        return SetTargetFrameRateInternal(value);
    }
    const ModeState state = GetFpsSettingsType();
    zoLog::Debug(this, Format("SetTargetFrameRate -> HasKey(FPS_SETTINGS_TYPE_KEY) -> state: {0} AUTO_FPS_VALUE: {1}",
                              NameOf(state), _autoFpsValue));
    if (state == ModeState::Manual) value = GetFpsValue();
    // A stored 0 counts as no choice and gives way to the auto value. A missing number needs no
    // such step, as GetFpsValue already falls back to it.
    if (state == ModeState::Manual && value == 0) {
        value = _autoFpsValue;
        zoLog::Debug("GraphicSettingsTool",
                     Format("SetTargetFrameRate -> _playerPrefsManager.GetInt(FPS_VALUE_KEY, AUTO_FPS_VALUE) returned "
                            "0 !!! -> val was set to AUTO_FPS_VALUE -> val = {0}",
                            value));
    }
    SetTargetFrameRateInternal(value);
}

void QualityManager::SetTargetFrameRateInternal(int32_t value) {
    // A benchmark overrides the player's limit and the auto value alike.
    if (_launchOptions.Benchmark) value = -1;
    zoLog::Debug("SetTargetFPS_Internal", std::to_string(value));
    if (value != -1 && value != 0 && value != 60) {
        zoLog::Debug("GraphicSettingsTool -> SetTargetFPS",
                     Format("targetFrameRate={0}", Application::TargetFrameRate()));
        // Remembers the rate from before the first limit and keeps it through later ones: from -1,
        // limits of 30 and then 45 still leave -1 here. During a pause the current rate is the
        // lowered one, so the rate noted at its start is taken instead.
        if (!_fpsBeforeLimit) _fpsBeforeLimit = _pauseStatus ? _fpsWas : Application::TargetFrameRate();
        Application::SetTargetFrameRate(value);
        // With no number saved yet, a limit from the auto value becomes the player's number, and a
        // later switch to Manual starts from it.
        if (!_playerPrefsManager.HasKey(FpsValueKey)) SetFpsValue(Application::TargetFrameRate());
        return;
    }
    // These three settings follow the display.
    if (!PlatformHelper::IsMobilePlatform()) {
        zoLog::Debug(this, "Not on mobile. Setting vSyncCount instead");
        QualitySettings::VSyncCount = 1;
        // The exchange empties the memory, so the old rate is put back once and the next limit
        // notes a fresh one. If there was no limit, the rate is left alone.
        if (_fpsBeforeLimit) Application::SetTargetFrameRate(*std::exchange(_fpsBeforeLimit, std::nullopt));
        return;
    }
    const int32_t rate = Screen::CurrentResolution().RefreshRate;
    zoLog::Debug(this, Format("SetTargetFrameRateInternal, Screen.currentResolution.refreshRate: {0}", rate));
    // The display's own rate wins: 60 on a 120 Hz screen gives 120. The requested value serves
    // when the reported rate is 0 or less.
    Application::SetTargetFrameRate(rate > 0 ? rate : value);
    zoLog::Debug(this, Format("SetTargetFrameRateInternal -> Application.targetFrameRate set to: {0}",
                              Application::TargetFrameRate()));
}

void QualityManager::SetupShadowsQuality() {
    zoLog::Info(this, "QualityManager -> SetupShadowsQuality");
    const bool isAuto = IsAutoShadows();
    // Manual without a saved number ends with the auto value too, through the fallback in
    // GetShadowsValue.
    const int32_t value = isAuto ? _autoShadowsValue : GetShadowsValue();
    _graphicSettingsMgr.SetShadowQuality(static_cast<SHADOW_QUALITY_ENUM>(value));
    zoLog::Info(this, Format(isAuto ? "QualityManager -> GraphicSettingsTool -> Set AUTO Shadows -> Shadow quality={0}"
                                    : "QualityManager -> GraphicSettingsTool -> Set MANUAL Shadows, Shadow quality={0}",
                             value));
}

// A missing key reads as Auto, so a player who has not chosen follows the auto values.
static ModeState Mode(PlayerPrefsManager& prefs, std::string_view key) {
    return static_cast<ModeState>(prefs.GetInt(key, static_cast<int32_t>(ModeState::Auto)));
}

static void SetMode(PlayerPrefsManager& prefs, std::string_view key, ModeState mode) {
    prefs.SetInt(key, static_cast<int32_t>(mode));
    // Saving here also writes out numbers that SetFpsValue and SetShadowsValue have set without
    // saving.
    prefs.Save();
}

static ModeState Other(ModeState mode) {
    // Whatever is not Auto turns into Auto, even a stored number outside the enum.
    return mode == ModeState::Auto ? ModeState::Manual : ModeState::Auto;
}

ModeState QualityManager::GetFpsSettingsType() {
    return Mode(_playerPrefsManager, FpsSettingsTypeKey);
}

ModeState QualityManager::GetShadowsSettingsType() {
    return Mode(_playerPrefsManager, ShadowsSettingsTypeKey);
}

void QualityManager::SetFpsSettingsType(ModeState type) {
    SetMode(_playerPrefsManager, FpsSettingsTypeKey, type);
}

void QualityManager::SetShadowsSettingsType(ModeState type) {
    SetMode(_playerPrefsManager, ShadowsSettingsTypeKey, type);
}

// Flips the saved mode and returns it as read back. The frame rate itself changes at the next
// SetTargetFrameRate.
ModeState QualityManager::ToggleFpsSettingType() {
    SetFpsSettingsType(Other(GetFpsSettingsType()));
    return GetFpsSettingsType();
}

ModeState QualityManager::ToggleShadowsSettingsType() {
    SetShadowsSettingsType(Other(GetShadowsSettingsType()));
    return GetShadowsSettingsType();
}

int32_t QualityManager::GetFpsValue() {
    return _playerPrefsManager.GetInt(FpsValueKey, _autoFpsValue);
}

void QualityManager::SetFpsValue(int32_t value) {
    zoLog::Debug(this, Format("SetFPSValue -> value: {0}", value));
    _playerPrefsManager.SetInt(FpsValueKey, value);
}

int32_t QualityManager::GetShadowsValue() {
    return _playerPrefsManager.GetInt(ShadowValueKey, _autoShadowsValue);
}

void QualityManager::SetShadowsValue(int32_t value) {
    _playerPrefsManager.SetInt(ShadowValueKey, value);
}

bool QualityManager::HasSavedShadowType() {
    return _playerPrefsManager.HasKey(ShadowsSettingsTypeKey);
}

bool QualityManager::IsAutoShadows() {
    return GetShadowsSettingsType() == ModeState::Auto;
}

void QualityManager::LoadPhysicsSavedVak() {
    // A missing key means on; a stored number other than 1 means off.
    PhysicsEnabled = _playerPrefsManager.GetInt(PhysicsValueKey, 1) == 1;
}

void QualityManager::SetPhysics(bool isOn) {
    PhysicsEnabled = isOn;
    _playerPrefsManager.SetInt(PhysicsValueKey, isOn ? 1 : 0);
    _playerPrefsManager.Save();
}

bool QualityManager::IsMetallicOn() {
    if (!_playerPrefsManager.HasKey(MetallicValueKey)) {
        // The first question stores the default, so this getter can write to the prefs. Surfaces
        // start metallic outside Steam; on Steam they do so just for the OSX player.
        const bool isOn = !PlatformHelper::IsSteam() || PlatformHelper::IsOSXPlayer();
        _playerPrefsManager.SetInt(MetallicValueKey, isOn ? 1 : 0);
        _playerPrefsManager.Save();
    }
    return _playerPrefsManager.GetInt(MetallicValueKey) == 1;
}

void QualityManager::SetMetallic(bool isOn) {
    _playerPrefsManager.SetInt(MetallicValueKey, isOn ? 1 : 0);
    _playerPrefsManager.Save();
    _graphicSettingsMgr.ApplySurfaceShaderQuality();
}

bool QualityManager::HasOldWalls() {
    return _playerPrefsManager.GetInt(OldWallValueKey, 0) == 1;
}

void QualityManager::SetOldWalls(bool isOn) {
    _playerPrefsManager.SetInt(OldWallValueKey, isOn ? 1 : 0);
    _playerPrefsManager.Save();
    _graphicSettingsMgr.SetOldWalls(isOn);
}

void QualityManager::SetApplicationPauseStatus(bool pauseStatus) {
    // A repeated pause must not get through: it would note the lowered rate of 1 and the volume of
    // 0 as the ones to restore.
    if (std::exchange(_pauseStatus, pauseStatus) == pauseStatus) return;
    if (pauseStatus) {
        _fpsWas = Application::TargetFrameRate();
        // If the sound is not set up yet, nothing is muted, and the return leaves the volumes
        // alone too.
        _isMuted = MasterAudioHelper::IsSetUp();
        _musicWas = MasterAudioHelper::MusicVolume();
        _sfxWas = MasterAudioHelper::SoundsVolume();
    }
    Application::SetTargetFrameRate(pauseStatus ? 1 : _fpsWas);
    if (!_isMuted) return; // The sound comes up later, as loud as the player likes it.
    _isMuted = pauseStatus;
    MasterAudioHelper::SetMusicVolume(pauseStatus ? 0 : _musicWas);
    MasterAudioHelper::SetSoundsVolume(pauseStatus ? 0 : _sfxWas);
}

void QualityManager::SetVolumes(float music, float sounds) {
    _musicWas = music;
    _sfxWas = sounds;
    // Marking it muted during a pause makes the return apply these volumes, even if the sound was
    // not set up when the pause began.
    _isMuted = _pauseStatus;
    MasterAudioHelper::SetMusicVolume(_isMuted ? 0 : music);
    MasterAudioHelper::SetSoundsVolume(_isMuted ? 0 : sounds);
}

static const RegisteredService<QualityManager> service;

} // namespace orvanta
