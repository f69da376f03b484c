/*
 * Turns a description of a shot into a loaded bullet model and sets it flying. Create works out
 * the start pose and asks for the model asynchronously; when it arrives, Launch passes it to the
 * bullet's controller with either a fixed point or a target object.
 */
#include "visuals/projectiles/BulletFactory.h"

#include "battle/ai/AIAction.h"
#include "battle/ai/GameObjectState.h"
#include "battle/combat/BattleMapObject.h"
#include "core/log/zoLog.h"
#include "engine/scene/Transform.h"
#include "render/pools/ObjectPrefabType.h"
#include "visuals/effects/VfxInstantiateHelper.h"
#include "visuals/projectiles/BulletViewControllerBase.h"

namespace orvanta {

static void Launch(const BulletFactory::Desc& desc, const Ref<VfxHolder>& holder) {
    BulletViewControllerBase* bullet = holder->ObjWptr->GetComponent<BulletViewControllerBase>();
    if (bullet && desc.TargetSourceType == BulletFactory::TARGET_SOURCE::WORLD_POSITION)
        return bullet->Init(holder, desc.TargetPosition, desc.FlyTime);
    if (bullet && desc.TargetLogicObj) return bullet->Init(holder, *desc.TargetLogicObj, desc.FlyTime);
    // Auto-disable is off for these models, so one that cannot be launched has to be cleared here.
    VfxInstantiateHelper::ClearLinkedVfx(*holder);
    zoLog::Error(bullet ? "Нет логического объекта цели у пули. Удаляем объект"
                        : "Нет контроллера пули на объекте. Удаляем объект");
}

void BulletFactory::CalculateLifetimeAndCreate(Desc desc, BattleMapObject& shooter) {
    if (!shooter.NextAction) return;
    // The action's time is in milliseconds: 1500 ahead of now gives a flight of 1.5 seconds.
    desc.FlyTime = float(shooter.NextAction->At - GameObjectState::Now()) * 0.001f;
    desc.ParentLogicObj = &shooter;
    Create(desc);
}

void BulletFactory::Create(const Desc& desc) {
    // A shot at an object that is already gone is dropped before anything is loaded.
    if (desc.TargetSourceType == TARGET_SOURCE::LOGIC_OBJECT && !desc.TargetLogicObj) return;
    const bool fromMuzzle = desc.CreationPositionSourceType == CREATION_POSITION_SOURCE::FROM_TRANSFORM_POSITION;
    VfxInstantiateProperties model{.Name = desc.PrefabName, .Type = ObjectPrefabType::Bullet, .UseAutoDisable = false};
    model.Offset = {fromMuzzle ? desc.CreationTr->Position() : desc.CreationPosition};
    if (desc.UseStartDirectionType == USE_START_DIRECTION::USE)
        model.Rotation = {fromMuzzle ? desc.CreationTr->Rotation() : desc.StartDirectionRotation};

    // A shooter whose model goes while the bullet loads fires none.
    const bool isShown = desc.ParentLogicObj && !desc.ParentLogicObj->GameObjectToken.IsCancelled();
    // With no parent, or one whose token is already cancelled, the load gets an empty token and is
    // not tied to a shooter. The callback copies the description because it can run after Create
    // has returned.
    model
        .CreateVFXHolderAsync(
            isShown ? desc.ParentLogicObj->GameObjectToken : CancellationToken(),
            [desc, target = desc.TargetLogicObj.Lock()](Ref<VfxHolder> holder) { Launch(desc, holder); })
        .Forget();
}

} // namespace orvanta
