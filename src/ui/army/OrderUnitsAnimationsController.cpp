/*
 * Flies a copy of one image's icon to another image, drawing on a pool of reusable icons.
 * StartAnimation takes an icon whose ClassId is -1, dresses it like the source and records it
 * under its class. Landing, or a call of KillAnimatingObject, removes the record and releases the
 * icon.
 */
#include "ui/army/OrderUnitsAnimationsController.h"

#include "engine/scene/Fields.h"
#include "engine/ui/Image.h"
#include "engine/ui/RectTransform.h"
#include "ui/army/AnimationIconController.h"

namespace orvanta {

static const Registered<OrderUnitsAnimationsController> registered;

OrderUnitsAnimationsController::~OrderUnitsAnimationsController() = default;

AnimationIconController& OrderUnitsAnimationsController::TakeIcon() {
    for (const Handle<AnimationIconController>& icon : Icons)
        if (icon->ClassId == -1) return *icon;
    // Icons must hold at least its template, because at(0) throws on an empty vector.
    Icons.emplace_back(SceneObject::Instantiate(*Icons.at(0), GetTransform()));
    Icons.back()->Release();
    return *Icons.back();
}

void OrderUnitsAnimationsController::StartAnimation(Image* from, Image* to, int32_t classId, int32_t countInQueue) {
    if (!from || !to) return;
    AnimationIconController& icon = TakeIcon();
    const Rect size = from->Rectangle().LocalRect();
    icon.Rectangle().SetSizeDelta({size.width, size.height});
    icon.Rectangle().SetLocalScale(from->Rectangle().LocalScale());
    icon.Image()->SetSprite(from->GetSprite());
    icon.ClassId = classId;
    to->SetAlpha(countInQueue < 2 ? 0.5f : 1); // The first unit of a class is pale until it has landed.
    _runningAnimationItems[classId] = &icon;
    // The callback keeps handles to the controller and the target, as either may be gone by the
    // time the icon lands.
    icon.StartAnimation(*from, *to, [self = Handle(this), target = Handle(to)](AnimationIconController& landed) {
        if (self) self->_runningAnimationItems.erase(landed.ClassId);
        if (target) target->SetAlpha(1);
        landed.Release();
    });
}

bool OrderUnitsAnimationsController::KillAnimatingObject(int32_t classId) {
    // extract finds and removes the entry in one step; a class without an entry gives an empty
    // node, hence false.
    const auto entry = _runningAnimationItems.extract(classId);
    if (entry && entry.mapped()) entry.mapped()->Release();
    return bool(entry);
}

} // namespace orvanta
