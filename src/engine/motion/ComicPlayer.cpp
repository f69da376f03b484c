/*
 * Moves a playhead towards a target step and samples the clip at it, while GoTo only sets the
 * target and announces it.
 */
#include "engine/motion/ComicPlayer.h"

#include "engine/base/tasks/Time.h"
#include "engine/motion/AnimationClip.h"
#include "engine/scene/Fields.h"
#include "engine/ui/text/Text.h"

namespace orvanta {

static const Registered<ComicLocalizer> registeredLocalizer;
static const Registered<ComicPlayer> registered;

ComicLocalizer::~ComicLocalizer() = default;
ComicPlayer::~ComicPlayer() = default;

void ComicPlayer::GoTo(int32_t step) {
    // A count of 0 or less leaves an upper bound of 0, so the target is then 0.
    step = std::clamp(step, 0, std::max(0, _stepCount - 1));
    if (step == _target) return;
    int32_t old = std::exchange(_target, step);
    StepChanged(old, step);
}

void ComicPlayer::OnStart() {
    if (!_localizer) return;
    for (Text* text : GetSceneObject().GetComponentsBelow<Text>(Search::WithInactive)) {
        text->SetText(_localizer->GetLocalizedText(text->GetText()));
    }
}

void ComicPlayer::OnFrame() {
    float target = float(_target);
    // _isShown forces one sample at step 0, where the playhead already equals its target.
    if (_step == target && _isShown) return;
    _isShown = true;
    float seconds = std::max(_stepTime, 1e-3f);
    // With a step time of 0.5, a frame of 0.1 seconds advances it by 0.2.
    _step = Maths::MoveTowards(_step, target, Time::UnscaledDelta() / seconds);
    if (_clip) _clip->Sample(GetSceneObject(), _step);
}

} // namespace orvanta
