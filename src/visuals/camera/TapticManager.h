/*
 * Offers static calls that turn deployment events into vibrations. They share one static level,
 * which starts at Full and stays until SetTapticLevel changes it.
 */
#pragma once

#include "visuals/camera/TapticLevel.h"

namespace orvanta {

enum class NotificationFeedback : int32_t { Success = 0, Warning = 1, Error = 2 };
enum class ImpactFeedback : int32_t { Light = 0, Medium = 1, Heavy = 2 };

class TapticManager { // short vibrations for what happens when units are deployed
public:
    static void SetTapticLevel(TapticLevel value) { level = value; }
    static void OnCardDrag();
    static void OnCardActived();
    static void OnDeployed() { Selection(); }
    static void OnDeployedFailed();

    static void Notification(NotificationFeedback kind);
    static void Impact(ImpactFeedback kind);
    static void Selection();

private:
    // Being inline, this is one variable for all files that include the header.
    static inline TapticLevel level = TapticLevel::Full;
};

} // namespace orvanta
