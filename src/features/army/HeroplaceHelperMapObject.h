#pragma once

namespace orvanta {

class GameObjectState;
class IHeroplaceMapObject;

class HeroplaceHelperMapObject {
public:
    static void SetVisualEffect(IHeroplaceMapObject& heroplace, const GameObjectState* state); // the ring of a state
};

} // namespace orvanta
