#include "ui/profile/UIUserProfileItemWidget.h"

#include "engine/scene/Fields.h"

namespace orvanta {

static const Registered<UIUserProfileItemWidget> registered;

UIUserProfileItemWidget::~UIUserProfileItemWidget() = default;

} // namespace orvanta
