/*
 * Holds nothing but the static object that registers the form.
 */
#include "ui/profile/UIFormCommandCenter.h"

#include "engine/scene/Fields.h"

namespace orvanta {

static const Registered<UIFormCommandCenter> registered;

} // namespace orvanta
