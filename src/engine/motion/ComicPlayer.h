#pragma once
// Steps through a strip of pictures, one second of its clip for each.
#include "engine/base/Event.h"
#include "engine/base/Ref.h"
#include "engine/scene/Component.h"

namespace orvanta {

class AnimationClip;

class ComicLocalizer : public Component { // derived by the game
public:
    ~ComicLocalizer() override;
    virtual void SetLanguage(std::string_view language) {}
    virtual std::string GetLocalizedText(std::string_view key) = 0;
};

class ComicPlayer : public Component {
public:
    ~ComicPlayer() override;
    Event<int32_t, int32_t> StepChanged; // old step, new step
    int32_t StepCount() const { return _stepCount; }
    void SetStepCount(int32_t count) { _stepCount = count; }
    float Step() const { return _step; } // where it stands between two steps
    void GoTo(int32_t step);

    Handle<AnimationClip> Clip() const { return _clip; }
    void SetClip(Handle<AnimationClip> clip) { _clip = clip; }
    float StepTime() const { return _stepTime; }
    void SetStepTime(float seconds) { _stepTime = seconds; }
    Handle<ComicLocalizer> Localizer() const { return _localizer; }
    void SetLocalizer(Handle<ComicLocalizer> localizer) { _localizer = localizer; }

    void OnStart() override; // the texts below hold keys until then
    void OnFrame() override;

private:
    BOOST_DESCRIBE_CLASS(ComicPlayer, (Component),
                         (Clip, SetClip, StepCount, SetStepCount, StepTime, SetStepTime, Localizer, SetLocalizer), (),
                         ())
    Handle<AnimationClip> _clip;
    Handle<ComicLocalizer> _localizer;
    int32_t _stepCount = 0, _target = 0;
    float _stepTime = 1, _step = 0;
    bool _isShown = false;
};

} // namespace orvanta
