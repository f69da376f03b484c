/*
 * Shows received resources popping up together and flying to a target. Accept must store the
 * parameters before Play reads them. Play then builds one sequence: a fade in, the flights of all
 * items side by side, and a fade out, after which it stops the effect. Items come from a pool that
 * grows on demand, and ResetEffect kills the sequence and puts them back for the next run.
 */
#include "ui/micropass/MicroPassResourceEffect.h"

#include "engine/motion/Tweens.h"
#include "engine/scene/Fields.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Image.h"
#include "engine/ui/RectTransform.h"
#include "ui/forms/FormUtility.h"
#include "ui/motion/UIShiny.h"
#include "ui/text/ZoText.h"

namespace orvanta {

using Effect = MicroPassResourceEffect;

static const Registered<Effect> registered;
static const Registered<MicroPassResourceEffectItem> item;

MicroPassResourceEffectItem::~MicroPassResourceEffectItem() = default;
MicroPassResourceEffect::~MicroPassResourceEffect() = default;

// Builds the item's timeline and returns it without running it; the caller places it in its own
// sequence. The parts last 0.2 + 0.2 + 0.7 + 0.3 + 0.3, so 1.7 in all.
Ref<Tween> MicroPassResourceEffectItem::Play(const GuiVfxEffectController::ParametersMicroPassResource::Item& item,
                                             const Vector3& target) {
    // A pooled item may carry traces of its last flight, and the tweens below need the reset
    // scales as their start.
    ResetEffect();
    FormUtility::SetImageFromAtlas(resourceImage.Get(), item.ResourceIconId);
    resourceCounter->SetText(item.Count.Text());
    Transform &icon = resourceImage->GetTransform(), &counter = resourceCounter->GetTransform();
    const Ref<TweenSequence> sequence = TweenSequence::Create();
    // Queued and not called directly: the icon must stay hidden until the sequence gets here,
    // after the fade in.
    sequence->Call({this, &MicroPassResourceEffectItem::ShowIcon});
    sequence->Append(Tweens::Scale(icon, 1, 0.2f)->SetEase(Ease::OutBounce));
    sequence->Append(Tweens::Scale(counter, 1, 0.2f)->SetEase(Ease::OutBack));
    sequence->Call({shiny.Get(), &UIShiny::Play});
    sequence->Wait(0.7f);
    sequence->Call({shiny.Get(), &UIShiny::Stop});
    sequence->Wait(0.3f);
    sequence->Append(Tweens::Move(icon, target, 0.3f)->SetEase(Ease::InBack));
    // Joined to the move, so the icon shrinks to 0.2 while it flies.
    sequence->Join(Tweens::Scale(icon, 0.2f, 0.3f)->SetEase(Ease::InBack));
    sequence->Call({this, &MicroPassResourceEffectItem::ResetEffect});
    return sequence;
}

void MicroPassResourceEffectItem::ShowIcon() {
    resourceImage->GetSceneObject().SetActive(true);
    particlesRoot->SetActive(true);
}

// Runs before a flight, after it, and when the whole effect is reset, so it has to work from
// whatever state the item is in.
void MicroPassResourceEffectItem::ResetEffect() {
    particlesRoot->SetActive(false);
    resourceCounter->SetText("");
    resourceCounter->GetTransform().SetLocalScale({});
    auto& icon = dynamic_cast<RectTransform&>(resourceImage->GetTransform());
    // The flight moved the icon away from its parent, and this brings it back for the next use.
    icon.SetAnchoredPosition({});
    icon.SetLocalScale({});
    resourceImage->GetSceneObject().SetActive(false);
    shiny->Stop();
}

// ---- All of them

bool MicroPassResourceEffect::Accept(const Ref<RefCounted>& parameters) {
    // Parameters of another type become null and are refused, so Play does not meet them.
    _parameters = As<GuiVfxEffectController::ParametersMicroPassResource>(parameters);
    return _parameters != nullptr;
}

Vector2 MicroPassResourceEffect::PlaceOf(int32_t i, int32_t count, float spacing, float radius) {
    // The row is centred on 0: with 4 items and a spacing of 100, the first stands at 100 * (0 -
    // 1.5) = -150 and the last at 150. A count of 0 also ends here, so the division below has no
    // zero.
    if (count < 5) return {spacing * (float(i) + float(1 - count) * 0.5f), 0};
    // Equal steps round the circle from angle 0, so item 0 stands at (radius, 0).
    const float angle = 2 * std::numbers::pi_v<float> * float(i) / float(count);
    return {std::cos(angle) * radius, std::sin(angle) * radius};
}

float MicroPassResourceEffect::ScaleOf(int32_t count) {
    // One item is enlarged to 1.5. The max keeps 2 to 7 items at 1, and beyond that they shrink: 8
    // gives 7 / 8 = 0.875.
    return count == 1 ? 1.5f : 1 / std::max(float(count) / (count <= 5 ? 5.0f : 7.0f), 1.0f);
}

void MicroPassResourceEffect::Play() {
    const Vector3 target = _parameters->Target ? _parameters->Target->Position() : Vector3{};
    const auto count = int32_t(_parameters->Items.size());
    const Ref<TweenSequence> sequence = TweenSequence::Create();
    alphaController->SetAlpha(0);
    sequence->Append(Tweens::Fade(*alphaController, 1, 0.2f));
    for (int32_t i = 0; i < count; ++i) {
        MicroPassResourceEffectItem& shown = TakeItem();
        auto& place = dynamic_cast<RectTransform&>(shown.GetTransform());
        place.SetAnchoredPosition(PlaceOf(i, count, itemsSpacing, itemsRadius));
        const float scale = ScaleOf(count);
        place.SetLocalScale({scale, scale, scale});
        shown.GetSceneObject().SetActive(true);
        const Ref<Tween> flight = shown.Play(_parameters->Items[i], target);
        // The first flight waits for the fade in; the others join it and start at the same moment.
        // Without items, just the two fades remain.
        if (i == 0)
            sequence->Append(flight);
        else
            sequence->Join(flight);
    }
    sequence->Append(Tweens::Fade(*alphaController, 0, 0.3f));
    _sequence.Run(sequence, *this)->OnComplete({this, &Effect::Stop});
}

MicroPassResourceEffectItem& MicroPassResourceEffect::TakeItem() {
    // A new copy is made only when no returned item is left. It goes under the template's parent,
    // so the template must have one.
    if (_pool.empty())
        _pool.emplace_back(SceneObject::Instantiate(*itemTemplate, *itemTemplate->GetTransform().Parent()));
    _usingItems.push_back(_pool.back());
    _pool.pop_back();
    return *_usingItems.back();
}

void MicroPassResourceEffect::ResetEffect() {
    // Kill the motion first, or it could go on moving items that are already back in the pool.
    _sequence.Kill();
    // The exchange empties the list before the loop, so a second reset finds nothing and no item
    // enters the pool twice.
    for (const Handle<MicroPassResourceEffectItem>& shown : std::exchange(_usingItems, {})) {
        // The whole effect ends.
        if (!shown) continue;
        shown->ResetEffect();
        shown->GetSceneObject().SetActive(false);
        _pool.push_back(shown);
    }
}

} // namespace orvanta
