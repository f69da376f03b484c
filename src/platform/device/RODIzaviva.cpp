/*
 * Defines the base's virtual destructor, through which derived objects can be destroyed.
 */
#include "platform/device/RODIzaviva.h"

namespace orvanta {

RODIzaviva::~RODIzaviva() = default;

} // namespace orvanta
