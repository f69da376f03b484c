// What lies under a point of the screen, and who hears of it.
#pragma once

#include "engine/scene/Transform.h"
#include "engine/ui/CanvasTree.h"

namespace orvanta {

class PointerHits {
public:
    using Rule = std::function<bool(Graphic&, Vector3)>;

    static bool Find(Vector2 pixels, CanvasHit& hit);                           // the frontmost pointer target
    static bool FindDrawn(Vector2 pixels, const Rule& isMeant, CanvasHit& hit); // the frontmost element of those meant

    // The nearest object at or above with an active component that has the interface.
    template <class Interface> static SceneObject* Hearer(SceneObject* from) {
        for (Transform* at = from ? &from->GetTransform() : nullptr; at; at = at->Parent())
            for (Component* component : at->GetSceneObject().GetComponents<Component>())
                if (CastComponent<Interface>(*component) && component->IsActiveAndEnabled())
                    return &at->GetSceneObject();
        return nullptr;
    }
};

} // namespace orvanta
