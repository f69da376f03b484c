/*
 * Passes a click on the medals on as an action and plays the flight of medals from an icon to a
 * light. Each medal is a copy of the icon with its own tween sequence, and is destroyed when that
 * ends.
 */
#include "ui/squadwar/UIFormSquadWarMainMVVM.h"

#include "engine/motion/Tweens.h"
#include "engine/scene/Fields.h"
#include "engine/ui/RectTransform.h"
#include "render/pools/MasterAudioHelper.h"

namespace orvanta {

static const Registered<UIFormSquadWarMainMVVMHolder> holder;
static const Registered<UIFormSquadWarMainMVVM> form;

void UIFormSquadWarMainMVVM::OnMedalsClicked(Component* icon) {
    // Without an icon the listeners get null, so they must be ready for it.
    OnMedalsIconClicked.ActionReference()(icon ? icon->GetComponent<RectTransform>() : nullptr);
}

void UIFormSquadWarMainMVVM::PlayExpAnimation(int32_t medalsCount) {
    // Both ends of the flight are needed. A count of 0 or less makes no medals, but the glow still
    // plays.
    if (!medalIcon || !medalsLight) return;
    constexpr float flight = 1, interval = 0.2f, jumpHeight = 20;
    for (int32_t i = 0; i < medalsCount; ++i) {
        SceneObject& medal = *SceneObject::Instantiate(medalIcon->GetSceneObject(), GetTransform());
        Transform& place = medal.GetTransform();
        medal.SetActive(true);
        place.SetPosition(medalIcon->Position());
        place.SetLocalScale({});
        const Ref<TweenSequence> way = TweenSequence::Create();
        // A medal grows for 1, waits 0.2 * i and jumps for 1: the first lands at 2, the fourth (i
        // = 3) at 2.6.
        way->Append(Tweens::Scale(place, 1, flight)->SetEase(Ease::OutBack))
            .Wait(interval * static_cast<float>(i))
            .Append(Tweens::Jump(place, medalsLight->Position(), jumpHeight, 1, flight)->SetEase(Ease::Linear));
        way->SetOwner(medal)->OnComplete([medal = Handle(&medal)] {
            MasterAudioHelper::Play2DSound("squad_war_exp");
            DestroyObject(medal.Get());
        });
    }
    const Ref<TweenSequence> glow = TweenSequence::Create();
    glow->Append(Tweens::Scale(*medalsLight, 4, 0.5f)).Append(Tweens::Scale(*medalsLight, 1, 0.5f));
    // The delay of 2 is when the first medal lands, so it has to change along with flight.
    glow->SetDelay(2)->SetOwner(GetSceneObject());
}

} // namespace orvanta
