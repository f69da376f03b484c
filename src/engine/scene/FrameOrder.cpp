/*
 * Plays one frame as a fixed sequence: input, updates, late updates, the end of destroyed objects,
 * drawing if wanted, and the end-of-frame phase. Motion steps and task phases are placed around
 * the component callbacks of Lifecycle.
 */
#include "engine/scene/FrameOrder.h"

#include "engine/base/tasks/Frame.h"
#include "engine/draw/DrawSystem.h"
#include "engine/motion/MotionSteps.h"
#include "engine/scene/Lifecycle.h"
#include "engine/ui/Ui.h"

namespace orvanta {

// A Part takes no arguments, so each phase gets a function of its own.
template <FramePhase Phase> static void RunPhase() {
    Frame::Run(Phase);
}

void FrameOrder::Play(bool isDrawing, void (*run)(Part part)) {
    run(&Ui::StepInput);

    run(&MotionSteps::BeforeUpdates);
    Lifecycle::RunFrames();
    run(&MotionSteps::AfterUpdates);
    run(&RunPhase<FramePhase::Update>);

    run(&MotionSteps::AfterTasks);
    run(&RunPhase<FramePhase::AfterUpdate>);

    Lifecycle::RunLateFrames();
    run(&RunPhase<FramePhase::LateUpdate>);

    run(&Ui::StepScrolls);
    run(&MotionSteps::AfterLateUpdates);
    // Objects condemned during the updates end here, before layout and drawing.
    Lifecycle::EndDestroyed();
    run(&RunPhase<FramePhase::AfterLateUpdate>);

    if (isDrawing) {
        run(&Ui::LayOut);
        run(&DrawSystem::StepParticles);
        run(&DrawSystem::RenderFrame);
    }

    run(&RunPhase<FramePhase::EndOfFrame>);
}

} // namespace orvanta
