#pragma once

namespace orvanta {

class GameObjectState;
class IHeroplaceMapObject;

class HeroplaceHelperMapObject {
public:
    static void SetVisualEffect(IHeroplaceMapObject& heroplace, const GameObjectState* state);
};

} // namespace orvanta
