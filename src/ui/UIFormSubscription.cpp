/*
 * Defines the destructors of both subscription interfaces outside their header.
 */
#include "ui/UIFormSubscription.h"

namespace orvanta {

IFormSubscription::~IFormSubscription() = default;
IFormAsyncSubscription::~IFormAsyncSubscription() = default;

} // namespace orvanta
