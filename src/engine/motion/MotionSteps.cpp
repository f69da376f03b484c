/*
 * Hands four points of the frame on to the systems that move things, and keeps no state of its
 * own.
 */
#include "engine/motion/MotionSteps.h"

#include "engine/motion/ClipPlayer.h"
#include "engine/motion/Tween.h"
#include "engine/motion/VirtualCamera.h"
#include "engine/world/AudioSource.h"
#include "engine/world/NavAgent.h"
#include "engine/world/Physics.h"

namespace orvanta {

void MotionSteps::BeforeUpdates() {
    Physics::Step();
}

void MotionSteps::AfterUpdates() {
    Tween::StepAll();
}

void MotionSteps::AfterTasks() {
    NavAgent::StepAll();
    ClipPlayer::StepAll();
}

// Cameras step after new players have shown their first values, and sound steps last.
void MotionSteps::AfterLateUpdates() {
    ClipPlayer::ShowNew();
    VirtualCamera::StepAll();
    AudioSource::StepAll();
}

} // namespace orvanta
