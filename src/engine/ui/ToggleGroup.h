#pragma once

#include "engine/ui/UiBehaviour.h"

namespace orvanta {

class ToggleGroup : public UiBehaviour { // at most one of its toggles is on
public:
    void Add(Toggle& toggle);
    void Remove(Toggle& toggle);
    void SwitchOffOthers(Toggle& lit, bool notify);

private:
    std::vector<Handle<Toggle>> _toggles;
};
BOOST_DESCRIBE_STRUCT(ToggleGroup, (UiBehaviour), ())

} // namespace orvanta
