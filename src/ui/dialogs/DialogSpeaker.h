#pragma once

#include "engine/scene/Component.h"

namespace orvanta {

class Image;

// The picture beside a dialog. The engineer speaks, unless somebody has shown the thing that the dialog is about.
class DialogSpeaker : public Component {
public:
    ~DialogSpeaker() override;
    void OnFrame() override;

    Handle<Image> Engineer, Thing;
    BOOST_DESCRIBE_CLASS(DialogSpeaker, (), (Engineer, Thing), (), ())
};

} // namespace orvanta
