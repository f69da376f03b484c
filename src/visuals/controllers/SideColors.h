#pragma once

namespace orvanta {

class MapObject;

// Whose colours things show in a battle or replay: the player keeps his own when he or his squad is attacked.
bool OurSideDefends();
bool IsOnEnemySide(const MapObject& object);

} // namespace orvanta
