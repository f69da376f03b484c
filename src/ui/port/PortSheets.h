/*
 * Names the tabs of the port form and the combinations of tab buttons it can show; both enums are
 * described, so their names can be read at run time.
 */
#pragma once

namespace orvanta {

enum class PortSheet : int32_t { Caravan = 0, Inventory = 1, OrvantaPass = 2, Embassy = 3, None = 4 };
BOOST_DESCRIBE_ENUM(PortSheet, Caravan, Inventory, OrvantaPass, Embassy, None)
enum class PortButtons : int32_t {
    None = 0,
    Inventory = 1,
    CaravanAndPass = 2,
    CaravanAndPassAndEmbassy = 3,
    Pass = 4
};
BOOST_DESCRIBE_ENUM(PortButtons, None, Inventory, CaravanAndPass, CaravanAndPassAndEmbassy, Pass)

} // namespace orvanta
