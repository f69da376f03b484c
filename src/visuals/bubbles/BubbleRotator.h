#pragma once

#include "engine/base/Ref.h"

namespace orvanta {

class BubblesRotation;

class BubbleRotator : public RefCounted { // orders and sizes the bubbles over the map after each move of the camera
public:
    void AddBubble(BubblesRotation& bubble);
    void RemoveBubble(BubblesRotation& bubble);
    void Clear() { _bubbles.clear(); }
    void UpdateBubbleTransform();
    static void UpdateScale(BubblesRotation& bubble);
    static void ScaleNew(BubblesRotation& bubble); // for one that came after the update of its first frame

private:
    std::vector<Handle<BubblesRotation>> _bubbles; // as last sorted, the farthest first
};

} // namespace orvanta
