#include "ui/micropass/UIFormMicroPassButton.h"

#include "engine/scene/Fields.h"
#include "engine/ui/RectTransform.h"

namespace orvanta {

static const Registered<UIFormMicroPassButton> registered;

} // namespace orvanta
