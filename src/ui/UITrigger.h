#pragma once

#include "engine/base/Event.h"
#include "engine/ui/MaskableGraphic.h"
#include "ui/GuiSoundController.h"

namespace orvanta {

class UITrigger : public MaskableGraphic { // an area that is drawn as nothing and hears touches
public:
    inline static Event<UITrigger&> OnClick; // of all triggers
    SoundTags SoundTag = SoundTags::Button;
};

} // namespace orvanta
