/*
 * Turns a fill value from 0 to 1 into a stage number and loads the heap that belongs to it. A
 * change of stage restarts the loading slot, so only the newest request can put its heap in place.
 * The old heap stays until the new one has arrived, and a failed load rolls the stage back.
 */
#include "visuals/buildings/ResourceFillLevelObjectSpawner.h"

#include "engine/scene/DataAsset.h"
#include "render/managers/HighlightOnSelectMgr.h"
#include "visuals/controllers/ViewSteps.h"
#include "visuals/effects/VfxInstantiateHelper.h"
#include "visuals/effects/VfxInstantiatePropertiesHolder.h"

namespace orvanta {

ResourceFillLevelObjectSpawner::ResourceFillLevelObjectSpawner(
    Handle<ResourceFillLevelObjectSpawnerProps> props, const VfxInstantiatePropertiesHolderWithTr& fillStagePropWithTr,
    SceneObject& parent)
    : _props(props)
    , _fillStagePropWithTr(fillStagePropWithTr)
    , _parentObjWptr(&parent) {}

ResourceFillLevelObjectSpawner::~ResourceFillLevelObjectSpawner() = default;

int32_t ResourceFillLevelObjectSpawner::StageOf(float value, int32_t stageCount) {
    // With 3 stages, 0.5 gives floor(1.5) = 1. A full 1.0 gives 3, which the clamp brings down to
    // 2, the last stage.
    return std::clamp(Maths::FloorToInt(float(stageCount) * Maths::Clamp01(value)), 0, stageCount - 1);
}

void ResourceFillLevelObjectSpawner::SetFillValue(float value, CancellationToken lifetime) {
    if (!_props) return zoLog::Warn(this, "[FillSpawner] _props is null — spawning skipped.");
    if (!_fillStagePropWithTr.Holder)
        return zoLog::Warn(this, "[FillSpawner] _fillStagePropWithTr.Holder is null — VFX description missing.");
    if (_props->StageCount < 1)
        return zoLog::Warn(this, Format("[FillSpawner] StageCount is {0} — invalid, must be > 0", _props->StageCount));
    const int32_t stage = StageOf(value, _props->StageCount);
    // Stores the stage before the load ends, so further values within the same stage do not start
    // it again.
    if (std::exchange(_stage, stage) == stage) return;
    Load(_props->StagePrefix + std::to_string(stage), _loadingCts.Restart({lifetime})).Forget();
}

Task<> ResourceFillLevelObjectSpawner::Load(std::string name, CancellationToken token) {
    if (!_parentObjWptr) zoLog::Warn(this, "[FillSpawner] Parent GameObject has been garbage collected.");
    // A copy, because the name, place and user set below belong to this heap and must not change
    // the shared description.
    VfxInstantiateProperties heap = _fillStagePropWithTr.Holder->Desc;
    heap.Name = std::move(name);
    heap.ParentTransform = _fillStagePropWithTr.Tr;
    heap.VfxUser = _parentObjWptr;
    const Ref<VfxHolder> holder = co_await heap.CreateVFXHolderAsync(token);
    // A replaced or disposed load stops here, before it can touch the stages or the heap of a
    // newer one.
    token.ThrowIfCancelled();
    _loadingCts.End(token);
    if (holder) {
        ClearObj();
        _fillObjHolder = holder;
        _shownStage = _stage;
    }
    // If stage 1 fails while 0 is shown, this goes back to 0, and the next value for stage 1 loads
    // again.
    _stage = _shownStage; // A stage that did not come may be asked for again.
}

void ResourceFillLevelObjectSpawner::ClearObj() {
    // The highlight has to leave the child object before the effect under it is cleared.
    if (const auto& place = _fillStagePropWithTr.Tr; _fillObjHolder && place && _parentObjWptr)
        HighlightOnSelectMgr::instance().RemoveHighlightFromChildObject(_parentObjWptr.Get(), &place->GetSceneObject());
    ClearVfx(_fillObjHolder);
}

void ResourceFillLevelObjectSpawner::Dispose() {
    // With -1 no stage counts as shown, so a later value would load even stage 0 anew.
    _stage = _shownStage = -1;
    _loadingCts.Cancel();
    ClearObj();
}

static const AllRegistered<ResourceFillLevelObjectSpawnerProps> registered;

} // namespace orvanta
