/*
 * Registers the form's type through a static object built at program start.
 */
#include "ui/story/UIFormSkipTutorial.h"

#include "engine/scene/Fields.h"

namespace orvanta {

static const Registered<UIFormSkipTutorial> registered;

} // namespace orvanta
