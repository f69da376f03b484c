/*
 * Turns an effect type into a pooled object on the screen and gives the object back once the
 * effect reports its end. Play looks the type up and hands a copy of its entry to Start, which
 * waits for the object, puts it in _playingEffects and shows it. The end comes back through the
 * callback given to ShowEffect, and OnCompleted then removes the entry and disables the object. A
 * load is counted in _requestingForPlayingCount until the entry can take over, so the controller
 * counts as playing while it still waits.
 */
#include "ui/rewards/GuiVfxEffectController.h"

#include "app/signals/ScreenSignals.h"
#include "core/log/zoLog.h"
#include "core/settings/PlatformHelper.h"
#include "engine/base/Enums.h"
#include "engine/base/SignalBus.h"
#include "engine/base/tasks/Frame.h"
#include "engine/base/text/Format.h"
#include "engine/scene/Fields.h"
#include "engine/scene/Transform.h"
#include "engine/ui/input/EventSystem.h"
#include "render/pools/ObjectsPool.h"
#include "sync/records/SquadInfo.h"

namespace orvanta {

static const Registered<GuiVfxEffectController> registered;

GuiVfxEffectController::~GuiVfxEffectController() = default;
GuiVfxEffectController::ParametersSquadWarsResultEffectData::ParametersSquadWarsResultEffectData() = default;
GuiVfxEffectController::ParametersSquadWarsResultEffectData::~ParametersSquadWarsResultEffectData() = default;

const GuiVfxEffectController::EffectInfo* GuiVfxEffectController::InfoOf(GuiVfxEffectTypes type) const {
    const auto found = std::ranges::find(effects, type, &EffectInfo::effectType);
    return found != effects.end() ? &*found : nullptr;
}

void GuiVfxEffectController::Play(GuiVfxEffectTypes type, Setup setup, Callback<void()> completed) {
    if (const EffectInfo* info = InfoOf(type)) return Start(*info, std::move(setup), std::move(completed)).Forget();
    zoLog::Warn(this, Format("effects.Find: {0} -> null", type));
    completed();
}

Task<> GuiVfxEffectController::Play(GuiVfxEffectTypes type, Setup setup, CancellationToken token,
                                    Callback<void()> completed) {
    // The flag is shared because the callback can outlive a cancelled wait. The token reaches only
    // the wait, so cancelling it doesn't stop the effect.
    const auto isOver = std::make_shared<bool>(false);
    Play(type, std::move(setup), [isOver, completed] {
        completed();
        *isOver = true;
    });
    co_await Frame::Until([isOver] { return *isOver; }, token);
}

// The entry comes by value and self holds a reference, so both outlast the wait for the object.
Task<> GuiVfxEffectController::Start(EffectInfo info, Setup setup, Callback<void()> completed) {
    const Ref self(this);
    ++_requestingForPlayingCount;
    const Handle<SceneObject> object = co_await LoadAsyncInternal(info.effectPath);
    --_requestingForPlayingCount;
    auto* effect = object ? object->GetComponent<IGuiVfxEffect>() : nullptr;
    if (!effect) {
        zoLog::Error(this,
                     object ? "GetEffect -> obj.GetComponent<IGuiVfxEffect>() -> null" : "GetEffect -> obj == null");
        if (object) DisableEffect(object.Get());
        zoLog::Error(this, Format("Show -> item.GetEffect -> effect is null, type: {0}", info.effectType));
        co_return completed();
    }
    EventSystem::Surprise(*object);
    // Listed before it is shown, so an effect that ends inside ShowEffect is still found by
    // OnCompleted.
    _playingEffects.push_back({object, effect});
    effect->ShowEffect(setup ? setup(*effect) : nullptr, [self, completed](IGuiVfxEffect& ended) {
        // The entry is gone before the caller hears of the end, so IsPlaying no longer counts this
        // effect when completed runs.
        self->OnCompleted(ended);
        completed();
        self->_signalBus->Fire<GuiVfxEffectCompletedSignal>();
    });
}

Task<Handle<SceneObject>> GuiVfxEffectController::LoadAsyncInternal(std::string path) {
    // Null takes Start down its error path, where completed still runs.
    if (PlatformHelper::IsReplayChecker) co_return nullptr;
    ObjectsPool& pool = ObjectsPool::instance();
    if (ObjectsPool::check_obj_instance(path, "", ObjectPrefabType::Unknown))
        co_return pool.request_obj_instance(path, "", {}, {}, ObjectPrefabType::Unknown);
    co_return co_await pool.request_obj_instance_async(path, "", {}, {}, ObjectPrefabType::Unknown);
}

void GuiVfxEffectController::DisableEffect(SceneObject* effect) {
    ObjectsPool::instance().disable_obj(effect, ObjectsPool::GetEffectsPath(effect), false);
}

void GuiVfxEffectController::OnCompleted(IGuiVfxEffect& effect) {
    const auto found = std::ranges::find(_playingEffects, &effect, &Playing::Effect);
    if (found == _playingEffects.end()) return;
    // Copied first, as erase invalidates found.
    const Handle<SceneObject> object = found->Object;
    _playingEffects.erase(found);
    if (object) DisableEffect(object.Get());
}

void GuiVfxEffectController::StopAll() {
    // Goes over a copy, since an effect that ends at once erases its entry from the real list.
    for (const Playing& playing : std::vector(_playingEffects))
        if (playing.Object) playing.Effect->StopEffect();
}

} // namespace orvanta
