/*
 * Carries out the claim of a pass reward and plays what the player sees afterwards. The claim goes
 * through the tool, and the callback receives its outcome together with the action. The animation
 * step takes such an action and picks a chest window, a box or the item's own animation by the
 * reward's type. Embassy offers take a separate path, which ends in a box or in two animated
 * copies of the icon. The animations are coroutines, so what they use after a wait is held by
 * counted references, handles or copies.
 */
#include "features/pass/OrvantaPassHelper.h"
#include "core/log/zoLog.h"
#include "core/services/StaticDependenciesHolder.h"
#include "core/values/DateTimeUtils.h"
#include "debug/console/DebugTool.h"
#include "engine/draw/Camera.h"
#include "engine/motion/Tweens.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Image.h"
#include "engine/ui/RectTransform.h"
#include "features/boxes/UniversalBoxHelper.h"
#include "sync/commands/PassActions.h"
#include "sync/queue/SyncQueue.h"
#include "tools/boxes/PackInfoTool.h"
#include "tools/chain/ToolBase.h"
#include "ui/pass/UIPassBaseItem.h"
#include "ui/port/EmbassyItemWidget.h"
#include "views/map/MapView.h"
#include "visuals/camera/UICamera.h"

namespace orvanta {

// The action runs only inside the lambda given to the tool, so code that needs its result belongs
// in the callback. The captured reference keeps the action alive until then. Debug values go in
// first, since they are parameters of the command.
void OrvantaPassHelper::ExecutePassRewardAction(ToolBase& tool, PassItemType type,
                                                Callback<void(bool, const Ref<ActionBase>&)> callback) {
    const Ref<ActionBase> claim(New<GetPassRewardAction>(type));
    AddDebugValues(*claim);
    tool.ExecuteClaimResourcesWithPrompt(*claim, [claim, callback] { callback(claim->ExecuteAction(), claim); });
}

// Adds the month's length only if at least one part was overridden. With PassMonth 2, PassYear
// 2023 and PassDay 0 the command gets month 2, year 2023 and 28 days in the month, but no day.
void OrvantaPassHelper::AddDebugValues(ActionBase& command) {
    if (!DebugTool::UsePassDebugValues) return;
    const auto today = DateTimeUtils::DateFromTimestamp::calcDate(Holder::SyncQueue->ServerTimeSec());
    auto month = int32_t(today.month), year = int32_t(today.year);
    bool isOther = false;
    // A value below the least one counts as not set. Month and year also replace today's, because
    // the length computed below depends on them; the day has no effect on it and passes null.
    const auto take = [&](std::string_view key, int32_t wanted, int32_t least, int32_t* part) {
        if (wanted < least) return;
        command.AddParameter(key, wanted);
        if (part) *part = wanted;
        isOther = true;
    };
    take("_override_day", DebugTool::PassDay, 1, nullptr);
    take("_override_month", DebugTool::PassMonth, 1, &month);
    take("_override_year", DebugTool::PassYear, 2021, &year);
    if (!isOther) return;
    const DateTime first(year, std::clamp(month, 1, 12), 1, 0, 0, 0, DateTime::Kind::Utc);
    const auto date = DateTimeUtils::DateFromTimestamp::calcDate(DateTimeUtils::ConvertToTimestamp(first));
    command.AddParameter("_override_days_in_month", int32_t(date.days_in_month));
}

// ---- What follows a claim

void OrvantaPassHelper::ControlAnimationsAfterClaim(MapView* view, ToolBase* senderTool, UIPassBaseItem* item,
                                                    Ref<ActionBase> command,
                                                    Callback<void()> animationCompletedCallback) {
    // The animation runs on after this returns. If one of the four is null, nothing plays and the
    // callback is not called.
    if (view && senderTool && item && command)
        AnimateClaim(senderTool, item, std::move(command), std::move(animationCompletedCallback)).Forget();
}

// Whoever waits for the end must hear of it, also when a window of the reward fails to open.
Task<> OrvantaPassHelper::AnimateClaim(Ref<ToolBase> tool, Handle<UIPassBaseItem> item, Ref<ActionBase> command,
                                       Callback<void()> completed) {
    // Taken before the first wait: the item is only a handle and may be gone after it, while the
    // reference keeps the reward usable.
    const Ref<PassRewardData> reward = item->Data;
    try {
        if (reward->type == PassRewardType::cards_chest) {
            const Vector3 pixel = Holder::UICamera->CameraComponent->WorldToScreen(item->Icon->Rectangle().Position());
            co_return co_await tool->AddChildTool(
                PackInfoTool::Create(tool->View(), {.OpenMode = PackOpenModeType::OpenContent,
                                                    .PackCode = reward->Number(),
                                                    .FromScreenPoint = Vector2{pixel.x, pixel.y},
                                                    .Completed = completed,
                                                    .Opening = command}));
        }
        if (reward->type != PassRewardType::box) co_return item->PlayClaimAnimation(completed);
        // Without a code, the count takes its place as the argument that tells which box to open.
        if (reward->code.empty())
            co_await Holder::UniversalBoxHelper->OpenUniversalBox(*tool, reward->count);
        else
            co_await Holder::UniversalBoxHelper->OpenUniversalBox(*tool, reward->code, 1, {},
                                                                  /*waitOpenObjectEffectCompleted=*/false);
    } catch (...) {
        zoLog::Error("OrvantaPassHelper::ControlAnimationsAfterClaim", std::current_exception());
    }
    // Reached when a box has opened and after a caught exception. The chest and the plain rewards
    // hand the callback on and return earlier.
    completed();
}

Task<> OrvantaPassHelper::ControlEmbassyAnimationsAfterClaim(MapView* view, Ref<ToolBase> senderTool,
                                                             EmbassyItemClaimAnimationData animationData) {
    const Ref<EmbassyItemWidgetViewModel> offer = animationData.EmbassyItemViewModel;
    if (!view || !senderTool || !offer || offer->Model.Code == 0) co_return;
    if (const auto& box = offer->Model.Widget.BoxReward)
        co_await Holder::UniversalBoxHelper->OpenUniversalBox(*senderTool, box->BoxId, 1, {},
                                                              /*waitOpenObjectEffectCompleted=*/false);
    else
        co_await PlayClaimAnimation(animationData.Icon);
}

// One copy bursts, the other one rises and fades.
Task<> OrvantaPassHelper::PlayClaimAnimation(Handle<Image> icon) {
    if (!icon) co_return;
    const Rect place = icon->Rectangle().LocalRect();
    Image* risen = SceneObject::Instantiate(*icon, icon->GetTransform());
    RectTransform& rectangle = risen->Rectangle();
    // With the anchors gathered in one point, the size delta set next is the whole size, so the
    // copy matches the icon however that one is anchored.
    for (const auto set : {&RectTransform::SetAnchorMin, &RectTransform::SetAnchorMax, &RectTransform::SetPivot})
        (rectangle.*set)({0.5f, 0.5f});
    rectangle.SetSizeDelta({place.width, place.height});
    rectangle.SetAnchoredPosition({});
    rectangle.SetLocalScale({1, 1, 1});
    // Cloned only now, so that it inherits the layout just given to the first copy.
    Image* burst = SceneObject::Instantiate(*risen, icon->GetTransform());
    const Ref<TweenSequence> sequence = TweenSequence::Create();
    // Appended parts follow each other: 0.5 s of burst, then 0.5 s of rising and 0.3 s of fading,
    // 1.3 s in all.
    sequence->Append(GetAlphaTween(*burst)).Append(GetMoveTween(*risen));
    sequence->SetUnscaled()->SetOwner(icon->GetSceneObject());
    co_await sequence->UntilEnd();
}

// Growth to three times the size and fading are joined, so they run together. The copy destroys
// itself at the end, through a handle because it may be gone by then.
Ref<Tween> OrvantaPassHelper::GetAlphaTween(Image& icon) {
    const Ref<TweenSequence> burst = TweenSequence::Create();
    const float scale = icon.GetTransform().LocalScale().x;
    burst->Append(Tweens::Scale(icon.GetTransform(), scale * 3, 0.5f)).Join(Tweens::Fade(icon, 0, 0.5f));
    return burst->OnComplete([copy = Handle<SceneObject>(&icon.GetSceneObject())] { DestroyObject(copy); });
}

// The fade is appended, not joined: the copy first climbs 100 units, say from y 0 to 100, then
// fades where it stands and is destroyed.
Ref<Tween> OrvantaPassHelper::GetMoveTween(Image& icon) {
    const Ref<TweenSequence> flight = TweenSequence::Create();
    const float top = icon.GetTransform().LocalPosition().y + 100;
    flight->Append(Tweens::LocalMoveY(icon.GetTransform(), top, 0.5f)).Append(Tweens::Fade(icon, 0, 0.3f));
    return flight->OnComplete([copy = Handle<SceneObject>(&icon.GetSceneObject())] { DestroyObject(copy); });
}

} // namespace orvanta
