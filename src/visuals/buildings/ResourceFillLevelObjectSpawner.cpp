#include "visuals/buildings/ResourceFillLevelObjectSpawner.h"

#include "engine/scene/DataAsset.h"
#include "render/managers/HighlightOnSelectMgr.h"
#include "visuals/controllers/EffectsControllerBase.h"
#include "visuals/controllers/ViewSteps.h"
#include "visuals/effects/VfxInstantiateHelper.h"
#include "visuals/effects/VfxInstantiatePropertiesHolder.h"

namespace orvanta {

int32_t ResourceFillLevelObjectSpawner::StageOf(float value, int32_t stageCount) {
    return std::clamp(Maths::FloorToInt(float(stageCount) * Maths::Clamp01(value)), 0, stageCount - 1);
}

void ResourceFillLevelObjectSpawner::SetFillValue(float value, const ResourceFillLevelObjectSpawnerProps* props,
                                                  const VfxInstantiatePropertiesHolderWithTr& place,
                                                  const EffectsControllerBase& view) {
    if (!props) return zoLog::Warn(&view, "[FillSpawner] _props is null — spawning skipped.");
    if (!place.Holder)
        return zoLog::Warn(&view, "[FillSpawner] _fillStagePropWithTr.Holder is null — VFX description missing.");
    if (props->StageCount < 1)
        return zoLog::Warn(&view, Format("[FillSpawner] StageCount is {0} — invalid, must be > 0", props->StageCount));
    const int32_t stage = StageOf(value, props->StageCount);
    if (std::exchange(_stage, stage) == stage) return;
    _parentObjWptr = &view.GetSceneObject();
    _place = place.Tr;
    VfxInstantiateProperties heap = VfxOn(place.Holder->Desc, place.Tr, view);
    heap.Name = props->StagePrefix + std::to_string(stage);
    Load(std::move(heap), Ref<const Component>(&view), _loading.Restart({view.LifetimeToken()})).Forget();
}

// The view is held because this object is a part of it.
Task<> ResourceFillLevelObjectSpawner::Load(VfxInstantiateProperties heap, Ref<const Component> view,
                                            CancellationToken token) {
    const Ref<VfxHolder> holder = co_await heap.CreateVFXHolderAsync(token);
    token.ThrowIfCancelled();
    if (holder) {
        ClearObj();
        _fillObjHolder = holder;
        _shownStage = _stage;
    }
    _stage = _shownStage; // A stage that did not come may be asked for again.
}

void ResourceFillLevelObjectSpawner::ClearObj() {
    if (_fillObjHolder && _place && _parentObjWptr)
        HighlightOnSelectMgr::instance().RemoveHighlightFromChildObject(_parentObjWptr.Get(),
                                                                        &_place->GetSceneObject());
    ClearVfx(_fillObjHolder);
}

void ResourceFillLevelObjectSpawner::Dispose() {
    _stage = _shownStage = -1;
    _loading.Cancel();
    ClearObj();
}

static const AllRegistered<ResourceFillLevelObjectSpawnerProps> registered;

} // namespace orvanta
