/*
 * A figure on the ziggurat is split into a shared base, which owns the model holder, the lifetime
 * slot and the load task, and two kinds that supply their own life controller through the pure
 * virtual AddLifeController. The model comes asynchronously, so Init takes a callback that reports
 * success or failure. A hunt ties two figures together: the hunting kind is given the sacrificed
 * one by reference.
 */
#pragma once

#include "features/zerg/ZergBaseCommonFactory.h"
#include "visuals/zerg/UnitsOnZiggurat.h"

namespace orvanta {

class UnitViewControllerBase;
class VfxHolder;

// A figure on the ziggurat: its model comes, gets a life controller, and goes back to the pool at the end.
class UnitOnZigguratVisualHelperBase : public RefCounted {
public:
    enum class LoadVisualResultType : int32_t { Successfully = 0, Fail = 1 };
    using Loaded = Callback<void(LoadVisualResultType)>;
    static constexpr float DeployDropSmokeVfxSelectRadius = 0.4f;

    ~UnitOnZigguratVisualHelperBase() override;
    void Init(int32_t classID, int32_t unitCode, Vector3 position, Quaternion rotation, Loaded onCompliteLoadAction,
              CancellationToken zigguratLifetimeToken);
    virtual void Dispose();

    // Follows the lifetime run, not the model, so a true answer does not mean that a model or a
    // life controller is there.
    bool IsAlive() const { return _lifetime.IsRunning(); }
    struct Place {
        Vector3 Position;
        float Radius = 0;
    };
    Place GetPositionAndRadius();

protected:
    virtual UnitLifeControllerOnZigguratBase* AddLifeController(SceneObject& model) = 0;
    virtual void OnCompliteLoadSuccessfullyImpl();
    UnitViewControllerBase* VC() const; // none before the model has come

    int32_t _classID = 0;
    Handle<UnitLifeControllerOnZigguratBase> _unitLifeController;
    CancellationToken _lifetimeToken;

private:
    // The position, the class id and the token are no parameters, so this task can only take them
    // from the members.
    Task<> CreateUnitAsync(int32_t unitCode, Quaternion rotation, Loaded onCompliteLoadAction);

    RunSlot _lifetime;
    ZergBaseCommonFactory::Holder _objHolder;
    Vector3 _lastUpdatedPosition;
    float _radius = 0;
};

class UnitOnZigguratVisualHelper_Sacrifice : public UnitOnZigguratVisualHelperBase { // technical units explode
public:
    // Defined out of line, so this header can hold a Ref to VfxHolder with no more than its
    // forward declaration.
    ~UnitOnZigguratVisualHelper_Sacrifice() override;
    void Dispose() override;
    void PlaySacrificeKill(Callback<void()> onCompliteDeathAnimationAction, CancellationToken zergLifetimeToken);

protected:
    UnitLifeControllerOnZigguratBase* AddLifeController(SceneObject& model) override;
    void OnCompliteLoadSuccessfullyImpl() override;

private:
    UnitLifeControllerOnZiggurat_Sacrifice* UnitLifeController() const;
    bool IsTechnical() const;
    void MakeDeployDropSmokeVfx() const;
    Task<> ShowTechnicalUnitBodySparks();

    Ref<VfxHolder> _technicalUnitBodySparksVfxHolder;
};

class UnitOnZigguratVisualHelper_Zerg : public UnitOnZigguratVisualHelperBase { // hunts, or rests in the middle
public:
    using Sacrifice = UnitOnZigguratVisualHelper_Sacrifice;
    void StartHuntToUnit(Sacrifice& unit, Callback<void()> onCompliteDeathAnimationAction,
                         Callback<void(ZergHuntResultType)> onHuntCompliteAction);
    void ReturnToCenter();

protected:
    UnitLifeControllerOnZigguratBase* AddLifeController(SceneObject& model) override;
    void OnCompliteLoadSuccessfullyImpl() override;

private:
    UnitLifeControllerOnZiggurat_Zerg* UnitLifeController() const;
    // A slot apart from the lifetime in the base, so that a scenario can be ended without ending
    // the figure.
    RunSlot _zergCurrentScenario;
};

} // namespace orvanta
