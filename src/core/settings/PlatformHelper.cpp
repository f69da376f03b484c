/*
 * Answers questions about the platform from two sources. CodeIs compares the platform code of the
 * build, which debugPlatform can replace, and PlayerIs compares the kind of player that really
 * runs. The two can disagree, so check which one a method uses before you swap it for a similar
 * one.
 */
#include "core/settings/PlatformHelper.h"

#include "engine/base/Describe.h"
#include "engine/outside/HostPage.h"
#include "engine/scene/Application.h"

namespace orvanta {

static bool CodeIs(std::initializer_list<Platforms> platforms) {
    return std::ranges::find(platforms, PlatformHelper::currentPlatform()) != platforms.end();
}

static bool PlayerIs(std::initializer_list<PlayerKind> players) {
    return std::ranges::find(players, Application::Player()) != players.end();
}

// Read anew at each call, so a change of debugPlatform works at once; unknown means no override.
Platforms PlatformHelper::currentPlatform() {
    return debugPlatform != Platforms::unknown ? debugPlatform : BuildPlatform;
}

// Merges store variants: rustore on an Android player gives android, and iphone_kakao gives
// iphone. Amazon on Android fails both tests and stays amazon.
Platforms PlatformHelper::CurrentPlatformForSocialFeatures() {
    if (IsAndroidAndNotAmazon()) {
        return Platforms::android;
    }
    return IPhonePlayer() ? Platforms::iphone : currentPlatform();
}

std::string PlatformHelper::currentPlatformWithSuffics() {
    return NameOf(currentPlatform());
}

bool PlatformHelper::IsAmazon() {
    return CodeIs({Platforms::amazon});
}

bool PlatformHelper::IPhonePlayer() {
    return CodeIs({Platforms::iphone, Platforms::iphone_kakao, Platforms::zuvazozeze_turkey_ios});
}

// Goes by the code and leaves out samsung, tstore and zuvazozeze; IsAnyAndroid asks the player
// instead.
bool PlatformHelper::IsAmazonOrAndroid() {
    return CodeIs({Platforms::android, Platforms::amazon, Platforms::zuvazozeze_turkey, Platforms::app_bazar,
                   Platforms::rustore});
}

bool PlatformHelper::IsZuvazozezeBuild() {
    return CodeIs({Platforms::zuvazozeze});
}

bool PlatformHelper::IsGpgsEnabledPlatform() {
    return CodeIs({Platforms::android, Platforms::samsung, Platforms::tstore, Platforms::zuvazozeze,
                   Platforms::zuvazozeze_turkey, Platforms::app_bazar, Platforms::rustore});
}

bool PlatformHelper::IsEditor() {
    return CodeIs({Platforms::editor});
}

// Standalone adds nothing here, so the answer is that of IsEditor.
bool PlatformHelper::IsStandaloneDefineOrEditor() {
    return IsEditor();
}

bool PlatformHelper::IsWsaPlatform() {
    return CodeIs({Platforms::win8});
}

bool PlatformHelper::IsMailRu() {
    return CodeIs({Platforms::mailru});
}

bool PlatformHelper::IsSteam() {
    return CodeIs({Platforms::steam});
}

bool PlatformHelper::IsAppBazar() {
    return CodeIs({Platforms::app_bazar});
}

bool PlatformHelper::IsRuStore() {
    return CodeIs({Platforms::rustore});
}

bool PlatformHelper::IsZoIdWebGlPlatform() {
    return CodeIs({Platforms::zoid, Platforms::canvas});
}

bool PlatformHelper::IsAnyAndroid() {
    return PlayerIs({PlayerKind::Android});
}

// Mixes both sources: the player must be Android and the code must not be amazon.
bool PlatformHelper::IsAndroidAndNotAmazon() {
    return IsAnyAndroid() && !IsAmazon();
}

bool PlatformHelper::IsOSXEditor() {
    return PlayerIs({PlayerKind::MacEditor});
}

bool PlatformHelper::IsOSXPlayer() {
    return PlayerIs({PlayerKind::MacPlayer});
}

bool PlatformHelper::IsWindowsEditor() {
    return PlayerIs({PlayerKind::WindowsEditor});
}

bool PlatformHelper::IsMobilePlatform() {
    return PlayerIs({PlayerKind::Android, PlayerKind::IPhone, PlayerKind::StoreArm});
}

bool PlatformHelper::IsWsaMobilePlatform() {
    return PlayerIs({PlayerKind::StoreArm});
}

bool PlatformHelper::IsWsaStandalonePlatform() {
    return PlayerIs({PlayerKind::StoreX86, PlayerKind::StoreX64});
}

bool PlatformHelper::IsWsaPlatformOrEditor() {
    return IsWsaPlatform() || IsWindowsEditor();
}

bool PlatformHelper::IsWsaStandaloneOrEditor() {
    return IsWsaStandalonePlatform() || IsWindowsEditor();
}

// The editor is known by its code here, so an override with another platform makes this part
// false.
bool PlatformHelper::IsInputMouseControllable() {
    return IsEditor() || IsWsaStandalonePlatform();
}

// StoreArm is added because the standalone check covers just the x86 and x64 store players.
bool PlatformHelper::IsDXRender() {
    return IsWsaStandaloneOrEditor() || PlayerIs({PlayerKind::WindowsPlayer, PlayerKind::StoreArm});
}

void PlatformHelper::Log(std::string_view message) {
    // Without a host page the message is dropped.
    if (hostPage != nullptr) {
        // A named variable, because the call below takes its address with a count of one.
        const Value text = message;
        hostPage->Tell("console.log", {&text, 1});
    }
}

} // namespace orvanta
