/*
 * Passes requests for vibration on to an Android device and drops them where Device finds none.
 * The card events and a failed deployment choose the kind of vibration by the level, then go
 * through the same three calls that outside callers can use.
 */
#include "visuals/camera/TapticManager.h"

#include "core/services/StaticDependenciesHolder.h"
#include "core/settings/PlatformHelper.h"
#include "engine/base/Container.h"
#include "engine/outside/NativeBridge.h"
#include "visuals/camera/AndroidHapticFeedbackManager.h"

namespace orvanta {

static const AndroidHapticFeedbackManager* Device() { // none: it cannot vibrate
    if (!PlatformHelper::IsAnyAndroid() || !factorySlotContainer) return nullptr;
    // It is built on first use and kept from then on. A call made before the container exists
    // returns null above, and a later one can still succeed.
    static const auto* android = new AndroidHapticFeedbackManager(factorySlotContainer->Get<NativeBridge>());
    return android;
}

void TapticManager::OnCardDrag() {
    if (level == TapticLevel::Full) Selection();
}

void TapticManager::OnCardActived() {
    if (level == TapticLevel::Full)
        Impact(ImpactFeedback::Light);
    else
        Selection();
}

void TapticManager::OnDeployedFailed() {
    if (level == TapticLevel::Full)
        Notification(NotificationFeedback::Error);
    else
        Selection();
}

void TapticManager::Notification(NotificationFeedback kind) {
    if (Device()) Device()->Notification();
}

void TapticManager::Impact(ImpactFeedback kind) {
    if (Device()) Device()->Impact();
}

void TapticManager::Selection() {
    if (Device()) Device()->Selection();
}

} // namespace orvanta
