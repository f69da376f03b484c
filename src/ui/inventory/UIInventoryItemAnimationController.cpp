/*
 * Plays the effect in which a copy of an item's icon flies into a banner and both fade out. Play
 * creates the two objects, runs one tween sequence over them and destroys them at its end.
 * _sequence holds that tween, so that a call during a running effect can be answered at once and
 * OnRemoved can stop it.
 */
#include "ui/inventory/UIInventoryItemAnimationController.h"

#include "config/texts/FormSelectedObjectConstants.h"
#include "engine/motion/Tweens.h"
#include "engine/scene/Fields.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Image.h"
#include "engine/ui/RectTransform.h"
#include "ui/forms/FormUtility.h"
#include "ui/text/ZoText.h"

namespace orvanta {

using Effect = UIInventoryItemAnimationEffect;
using Controller = UIInventoryItemAnimationController;

static const Registered<Effect> effect;
static const Registered<Controller> controller;

UIInventoryItemAnimationEffect::~UIInventoryItemAnimationEffect() = default;

void UIInventoryItemAnimationEffect::SetTitleText(std::string_view text) {
    title->SetText(text);
}

void UIInventoryItemAnimationEffect::SetTitleIcon(std::string_view iconName) {
    FormUtility::SetImageFromAtlas(titleIcon.Get(), iconName);
}

void UIInventoryItemAnimationEffect::SetMainIcon(std::string_view iconName) {
    FormUtility::SetImageFromAtlas(mainIcon.Get(), iconName);
}

UIInventoryItemAnimationController::~UIInventoryItemAnimationController() = default;

void UIInventoryItemAnimationController::OnRemoved() {
    if (_sequence) _sequence->Kill();
}

void UIInventoryItemAnimationController::Play(Image& itemIcon, Callback<void()> completed) {
    // Without a prefab there is nothing to play, but the callback still runs, so a caller that
    // waits for it goes on.
    if ((_sequence && _sequence->IsActive()) || !effectPrefab) return completed();
    Transform& parent = ParentToChange ? *ParentToChange : GetTransform();
    const Handle<Effect> banner = SceneObject::Instantiate(*effectPrefab, GetTransform());
    // The copy is created on the original and then moved to the new parent with its world
    // placement kept, so it starts from where the player sees the item.
    const Handle<Image> icon = SceneObject::Instantiate(itemIcon, itemIcon.GetTransform(), /*keepWorld=*/true);
    banner->GetSceneObject().SetActive(true);
    icon->GetSceneObject().SetActive(false);
    banner->GetTransform().SetParent(&parent, /*keepWorld=*/true);
    icon->GetTransform().SetParent(&parent, /*keepWorld=*/true);
    banner->SetTitleText(GlobalConstants::FormSelectedObjectConstants::Inventory.Text());
    banner->SetTitleIcon(TITLE_ICON_ID);
    banner->SetMainIcon(MAIN_ICON_ID);
    CanvasGroup& group = banner->GetSceneObject().GetOrAddComponent<CanvasGroup>();
    group.SetAlpha(0);

    const Ref<TweenSequence> sequence = TweenSequence::Create();
    _sequence = sequence;
    // The height is read after the change of parent. With the default offset of 160, a banner at y
    // 300 rises to 460.
    const float top = banner->GetTransform().Position().y + float(targetPositionOffsetY);
    // The banner is in place after 0.1 + 0.5 = 0.6 seconds, the icon arrives at 1.1 and both have
    // faded out at 2.1.
    sequence->Wait(0.1f)
        .Append(Tweens::MoveY(banner->GetTransform(), top, 0.5f))
        .Join(Tweens::Fade(group, 1, 0.5f))
        .Call([icon, banner] {
            icon->GetSceneObject().SetActive(true);
            // Below the banner's main icon, the anchored position {0, 0} of the next step is the
            // target of the flight.
            icon->GetTransform().SetParent(&banner->MainIcon()->GetTransform(), /*keepWorld=*/true);
            icon->GetTransform().SetLocalScale({1, 1, 1});
        })
        .Append(Tweens::AnchoredMove(icon->Rectangle(), {0, 0}, 0.5f))
        .Append(Tweens::Fade(*icon, 0, 1))
        .Join(Tweens::Fade(group, 0, 1));
    sequence->SetUnscaled()->OnEnd([banner, icon, completed] {
        // The callback runs before the objects go. The handles are checked afterwards, since
        // either object may be gone by then.
        completed();
        if (banner) DestroyObject(&banner->GetSceneObject());
        if (icon) DestroyObject(&icon->GetSceneObject());
    });
}

} // namespace orvanta
