/*
 * Loads the model of a box, puts it before a UIRenderer3D, flies it into place and starts its
 * opening. SetupHarvesterToRenderer() has to succeed first, because the flight and the opening
 * both need the loaded controller and do nothing to the model without it. The running flight and
 * the chosen speed are kept in the view, so a change of speed reaches a flight in the air as well
 * as later ones.
 */
#include "ui/boxes/UIUniversalContainerHarvesterView.h"

#include "core/log/zoLog.h"
#include "engine/base/Log.h"
#include "engine/base/tasks/Frame.h"
#include "engine/motion/Tweens.h"
#include "engine/scene/Fields.h"
#include "engine/scene/Transform.h"
#include "engine/ui/CanvasGroup.h"
#include "features/boxes/UniversalBoxHelper.h"
#include "ui/boxes/HarvesterModelRendererController.h"
#include "ui/graphics/UIRenderer3D.h"

namespace orvanta {

static const Registered<UIUniversalContainerHarvesterView> registered;

UIUniversalContainerHarvesterView::~UIUniversalContainerHarvesterView() = default;

Task<> UIUniversalContainerHarvesterView::SetupHarvesterToRenderer(int32_t containerIndex, int32_t tagIndex,
                                                                   CancellationToken cancellation) {
    // Loading happens once, but the materials are set at each call, so the same model can change
    // its look. After a failed load the handle stays empty and the next call tries again.
    if (!_harvester) _harvester = co_await GetHarvesterView(cancellation);
    if (_harvester) _harvester->SetupMaterials(containerIndex, tagIndex);
}

Task<Handle<HarvesterModelRendererController>>
UIUniversalContainerHarvesterView::GetHarvesterView(CancellationToken cancellation) {
    const Handle<SceneObject> model = co_await _universalBoxHelper->GetHarvesterUniversalBoxObject(cancellation);
    if (!model) {
        zoLog::Error(this, "No universal container received");
        co_return {};
    }
    // The search includes inactive objects because the model is switched on only below, once its
    // controller is found.
    auto* harvester = model->GetComponentBelow<HarvesterModelRendererController>(Search::WithInactive);
    if (!harvester) co_return {};
    model->SetActive(true);
    if (UIRenderer3D* renderer = GetComponent<UIRenderer3D>()) renderer->SetObjectToRender(model.Get());
    co_return harvester;
}

Task<> UIUniversalContainerHarvesterView::MoveFromTo(Vector3 from, Vector3 to, float duration, float startAlpha,
                                                     CancellationToken cancellation) {
    // An earlier flight must end before the positions are read and set here, or two tweens would
    // move the same transform.
    KillSequence();
    if (!_harvester) co_return;
    CanvasGroup& group = GetSceneObject().GetOrAddComponent<CanvasGroup>();
    group.SetAlpha(startAlpha);
    // The view is put at its goal for a moment just to read the goal in local coordinates, then
    // goes to its start. Nothing is awaited in between.
    GetTransform().SetPosition(to);
    const Vector3 target = GetTransform().LocalPosition(); // It holds when the window changes.
    GetTransform().SetPosition(from);
    _harvester->GetTransform().SetLocalEuler(openHarvesterModelRotationSetup);

    // The local reference lets the wait below watch this very flight, even after KillSequence()
    // has emptied the member or a newer flight has taken its place.
    const Ref<TweenSequence> flight = _sequence = TweenSequence::Create();
    flight->SetUnscaled();
    // The speed scales the whole sequence: a flight of 0.5 seconds takes 0.25 at speed 2.
    flight->SetTimeScale(_localAnimationsSpeed);
    flight->Append(Tweens::LocalMove(GetTransform(), target, duration)->SetEase(Ease::InSine));
    flight->Join(Tweens::Fade(group, 1, duration)->SetEase(Ease::InSine));
    co_await Frame::Until([flight] { return !flight->IsActive(); }, cancellation).Quietly();
}

void UIUniversalContainerHarvesterView::StartOpenAnimation() {
    if (_harvester)
        _harvester->GoToOpenState(0, {});
    else
        Log::Write(LogKind::Warning, this, "Harvester controller is null");
}

void UIUniversalContainerHarvesterView::ChangeSpeed(float speed) {
    _localAnimationsSpeed = speed;
    if (_sequence) _sequence->SetTimeScale(speed);
    if (!_harvester) return;
    _harvester->AnimationsSpeed = speed;
    _harvester->ControlAnimationSpeed();
}

void UIUniversalContainerHarvesterView::KillSequence() {
    // The member is emptied before the kill, so code that runs because of the kill finds no flight
    // here, and a second call does nothing.
    if (const Ref<TweenSequence> flight = std::exchange(_sequence, nullptr)) flight->Kill();
}

} // namespace orvanta
