#pragma once

#include "ui/army/UIAvailableTechnologyWidget.h"
#include "ui/forms/UIBase.h"

namespace orvanta {

class Image;
class ZoText;

class UISquadManagementUnitWidget : public UIBase { // It shows units that the squad has given, with a star a level.
public:
    Handle<Image> Icon;
    Handle<ZoText> Counter;
    std::vector<Handle<Image>> Stars;

    void Refresh(Ref<AvailableTechnologyItem> data);

private:
    Ref<AvailableTechnologyItem> _data;
    BOOST_DESCRIBE_CLASS(UISquadManagementUnitWidget, (UIBase), (Icon, Counter, Stars), (), ())
};

} // namespace orvanta
