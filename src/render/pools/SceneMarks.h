#pragma once

#include "core/services/MonoSingleton.h"

namespace orvanta {

// Marks on scene objects, without behaviour.

class Placeholder : public Component { // in place of a template that the scene's editor puts there
public:
    ~Placeholder() override;
    std::string link;
    bool findOnScene = false, serializedTransform = false, restoreTransform = false;
    BOOST_DESCRIBE_CLASS(Placeholder, (Component), (link, findOnScene, serializedTransform, restoreTransform), (), ())
};

class Root : public Component {
public:
    ~Root() override;
};

class SoundTrackManager : public MonoSingleton<SoundTrackManager> {
public:
    ~SoundTrackManager() override;
};

} // namespace orvanta
