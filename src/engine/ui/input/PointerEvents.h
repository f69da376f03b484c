// A component takes part in an event by having its interface. Calls from code may pass a null record.
#pragma once

namespace orvanta {

class PointerData;

// clang-format off
struct IPointerEnter { virtual void OnPointerEnter(PointerData* data) = 0; };
struct IPointerExit  { virtual void OnPointerExit(PointerData* data) = 0; };
struct IPointerDown  { virtual void OnPointerDown(PointerData* data) = 0; };
struct IPointerUp    { virtual void OnPointerUp(PointerData* data) = 0; };
struct IPointerClick { virtual void OnPointerClick(PointerData* data) = 0; };
struct IPotentialDrag { virtual void OnPotentialDrag(PointerData* data) = 0; }; // a press that may become a drag
struct IBeginDrag    { virtual void OnBeginDrag(PointerData* data) = 0; };
struct IDrag         { virtual void OnDrag(PointerData* data) = 0; };
struct IEndDrag      { virtual void OnEndDrag(PointerData* data) = 0; };
struct IWheel        { virtual void OnWheel(PointerData* data) = 0; };
// clang-format on

} // namespace orvanta
