/*
 * Defines construction and destruction here, where SystemResponse.h is included.
 */
#include "sync/PopupParameters.h"

#include "sync/SystemResponse.h"

namespace orvanta {

PopupParameters::PopupParameters() = default;
PopupParameters::~PopupParameters() = default;

} // namespace orvanta
