#pragma once

namespace orvanta {

class MapObject;

// Objects look at each other through handles, and the rules still ask the fallen: a shot lands on a dead target, a buff
// outlives its perk. So whatever leaves a battle is kept here until the battle's view is disposed, and no rule depends
// on how long a picture holds on to it.
class BattleMemory {
public:
    static void Keep(MapObject& object);
    static void Clear(); // Whatever else a battle shares ends too, so that the next begins as in a new checker.
};

} // namespace orvanta
