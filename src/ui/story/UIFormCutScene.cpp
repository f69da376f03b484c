/*
 * Slides two borders in and out along BordersCurve, and ends a timed cut scene by itself.
 * SetCutScene and OnEnable choose the direction through Animate; OnFrame moves the borders, counts
 * the seconds down and raises AnimationCompleted.
 */
#include "ui/story/UIFormCutScene.h"

#include "app/managers/MessagesManager.h"
#include "config/Feature.h"
#include "core/services/StaticDependenciesHolder.h"
#include "engine/base/tasks/Time.h"
#include "engine/scene/Fields.h"
#include "engine/ui/Image.h"
#include "engine/ui/RectTransform.h"
#include "model/world/LibModel.h"

namespace orvanta {

static const Registered<UIFormCutScene> registered;

UIFormCutScene::~UIFormCutScene() = default;

void UIFormCutScene::OnEnable() {
    UIForm::OnEnable();
    Animate(/*show=*/true);
    StaticDependenciesHolder::MessagesManager->FadeIn(fadeinDuration);
}

void UIFormCutScene::SetCutScene(float seconds) {
    // Fractions are cut off: 2.9 runs for 2 seconds, and 0.9 becomes 0 and hides the borders.
    _cutScene = int32_t(seconds);
    Animate(_cutScene > 0);
}

void UIFormCutScene::Animate(bool show) {
    if (Feature::TutorialIntro() && !StaticDependenciesHolder::LibModel->TutorialCompleted()) return;
    _show = show;
    // Zero means no countdown: the borders then stay until another call hides them.
    _secondsLeft = _cutScene >= 1 && _cutScene != Endless ? float(_cutScene) : 0;
    SetShown(borderTop, true);
    SetShown(borderBottom, true);
}

void UIFormCutScene::OnFrame() {
    UIForm::OnFrame();
    const float delta = Time::Delta();
    // Moves back from the current point, so a change of direction midway does not jump.
    _time = std::clamp(_time + (_show ? delta : -delta), 0.f, BordersCurve.Length());
    const auto move = [](const Handle<Image>& border, float y) {
        if (border) border->Rectangle().SetAnchoredPosition({border->Rectangle().AnchoredPosition().x, y});
    };
    const float outside = BordersCurve.Evaluate(_time);
    move(borderTop, outside);
    move(borderBottom, -outside);
    if (!_show && _time == 0) {
        SetShown(borderTop, false);
        SetShown(borderBottom, false);
    }
    if (_secondsLeft <= 0 || (_secondsLeft -= delta) > 0) return;
    // Cleared first, so Animate starts no new countdown. The event comes last, so a handler may
    // set the next cut scene.
    _cutScene = 0;
    Animate(/*show=*/false);
    InvokeUIAction(AnimationCompleted);
}

} // namespace orvanta
