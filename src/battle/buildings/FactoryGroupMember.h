#pragma once

#include "battle/buildings/AnchoredBuilding.h"
#include "battle/buildings/FactoryGroupOverridenPosition.h"
#include "visuals/army/FactoryAddress.h"

namespace orvanta {

class IFactoryVisualPartChangeSignalUser {
public:
    virtual ~IFactoryVisualPartChangeSignalUser();
    virtual FactoryVisualPartType VisualPartType() const = 0;
    virtual std::optional<int32_t> FactoryIndex() const = 0; // the slot of its group; none before that is wired
    virtual void TrySendFactoryVisualPartIsExistSignal() = 0;
    virtual void TrySendFactoryVisualPartIsEmptySignal() = 0;
};

// What a factory, its units lab and its military base share: they stand where the slot of their group says, and tell
// the views of the group when their model comes and goes.
class FactoryGroupMember : public AnchoredBuilding,
                           public IFactoryVisualPartChangeSignalUser,
                           public IFactoryGroupOverridenPositionUser {
public:
    ~FactoryGroupMember() override;
    bool CanContainBacklayer() const override { return false; }
    bool CanBeAddedToConumeResourceObj() const override { return false; }
    void AfterInstantiate() override;
    int32_t GetDirectionAngle() const override;
    Vector3 GetInstantiatePosition() const override;
    void ApplyOverridenPosition(const Vector3& position, int32_t rotation) override;
    void TrySendFactoryVisualPartIsExistSignal() override;
    void TrySendFactoryVisualPartIsEmptySignal() override;

    std::optional<orvanta::FactoryAddress> FactoryAddress() const;
    // The cell at which drones gather on a model; `otherwise` without one.
    static Int2 DroneCell(const SceneObject* view, Int2 otherwise);

private:
    void SendVisualPart(FactoryVisualPartExistStateType existState, SceneObject* view) const;
};

} // namespace orvanta
