#pragma once

namespace orvanta {

class EffectsControllerBase;
class MapObject;

// Whose colours things show in a battle or replay: the player keeps his own when he or his squad is attacked.
bool OurSideDefends();
bool IsOnEnemySide(const MapObject& object);
// Colours the model of a view that has learned whose it is: a frame later its old colours would have been seen.
void TakeSideColors(EffectsControllerBase& view);

} // namespace orvanta
