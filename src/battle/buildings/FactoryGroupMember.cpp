/*
 * Decides where a building of a factory group stands and tells listeners on the signal bus when
 * its model comes or goes. A stored override of position or rotation wins over the answer of
 * AnchoredBuilding. Both existence signals pass through one sender, which stays silent until the
 * group index is known.
 */
#include "battle/buildings/FactoryGroupMember.h"

#include "app/signals/FactorySignals.h"
#include "battle/objects/ObjectHelpers.h"
#include "engine/base/SignalBus.h"
#include "ui/forms/BubbleCanvases.h"

namespace orvanta {

using namespace objects;

IFactoryVisualPartChangeSignalUser::~IFactoryVisualPartChangeSignalUser() = default;
FactoryGroupMember::~FactoryGroupMember() = default;

void FactoryGroupMember::AfterInstantiate() {
    AnchoredBuilding::AfterInstantiate();
    TrySendFactoryVisualPartIsExistSignal();
}

// Tests whether an override is present, not its value, so an override of 0 degrees still counts.
int32_t FactoryGroupMember::GetDirectionAngle() const {
    return OverriddenRotation ? *OverriddenRotation : AnchoredBuilding::GetDirectionAngle();
}

Vector3 FactoryGroupMember::GetInstantiatePosition() const {
    return OverriddenPosition.value_or(AnchoredBuilding::GetInstantiatePosition());
}

void FactoryGroupMember::ApplyOverridenPosition(const Vector3& position, int32_t rotation) {
    FactoryGroupOverridenPositionUserHelper::ApplyOverridenPosition(*this, position, rotation);
}

// Sends nothing without a model, as there would be no view to hand over; the Empty signal has no
// such condition and carries a null view.
void FactoryGroupMember::TrySendFactoryVisualPartIsExistSignal() {
    if (GameObject()) SendVisualPart(FactoryVisualPartExistStateType::Exist, GameObject());
}

void FactoryGroupMember::TrySendFactoryVisualPartIsEmptySignal() {
    SendVisualPart(FactoryVisualPartExistStateType::Empty, nullptr);
}

void FactoryGroupMember::SendVisualPart(FactoryVisualPartExistStateType existState, SceneObject* view) const {
    if (const auto address = FactoryAddress())
        Holder::Signals->Fire(Factory_FactoryVisualPartChangeSignal{*address, VisualPartType(), existState, view});
}

// The address pairs the index with the base the building stands on, so index 2 on the Zerg base
// and index 2 on the main base stay distinct.
std::optional<FactoryAddress> FactoryGroupMember::FactoryAddress() const {
    const std::optional<int32_t> index = FactoryIndex();
    if (!index) return {};
    return {{IsZergBuilding() ? FactoryLocationType::ZergBase : FactoryLocationType::MainBase, *index}};
}

Int2 FactoryGroupMember::DroneCell(const SceneObject* view, Int2 otherwise) {
    if (!view) return otherwise;
    const auto* marker = ComponentBelow<DronePosition>(view);
    // A DronePosition marker on the model decides the place, otherwise the model's own origin
    // does. World x and z become the cell's x and y; the height is dropped.
    const Vector3 place = (marker ? marker->GetTransform() : view->GetTransform()).Position();
    return Int2::CreateFromFloat(place.x, place.z, /*specialRound=*/false);
}

} // namespace orvanta
