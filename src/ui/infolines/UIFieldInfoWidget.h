#pragma once

#include "engine/ui/UiBehaviour.h"

namespace orvanta {

class FieldInfoData;
class Image;
class ZoText;

class UIFieldInfoWidget : public UiBehaviour { // It shows one named value of an info card.
public:
    Handle<ZoText> Label, Counter;
    Handle<Image> Icon;
    bool busy = false; // The card marks the rows that it uses.
    void Refresh(const FieldInfoData& data);
    BOOST_DESCRIBE_CLASS(UIFieldInfoWidget, (UiBehaviour), (Label, Counter, Icon), (), ())
};

} // namespace orvanta
