/*
 * Gives the two subscription interfaces their virtual destructors, defined once here.
 */
#include "ui/forms/UIFormSubscription.h"

namespace orvanta {

IFormSubscription::~IFormSubscription() = default;
IFormAsyncSubscription::~IFormAsyncSubscription() = default;

} // namespace orvanta
