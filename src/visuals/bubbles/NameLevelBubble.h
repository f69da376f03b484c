/*
 * Declares a bubble of two texts, which UpdateNameLevel always writes together.
 */
#pragma once

#include "engine/base/Describe.h"
#include "engine/scene/Component.h"

namespace orvanta {

class ZoText;

class NameLevelBubble : public Component {
public:
    ~NameLevelBubble() override;
    void OnRemoved() override;

    Handle<ZoText> Name, Level;

    // The level is ignored when showLevel is false.
    void UpdateNameLevel(std::string_view name, int32_t level, bool showLevel = true, bool greenLevel = false);

    BOOST_DESCRIBE_CLASS(NameLevelBubble, (Component), (Name, Level), (), ())
};

} // namespace orvanta
