#pragma once

#include "ui/mvvm/Property.h"
#include "ui/story/Avatars.h"

namespace orvanta {

class EngineerItemViewModel : public RefCounted { // what the engineer shows beside himself
public:
    AvatarSetup Avatar;
    std::string TtsMessageCode;
};

class EngineerMessageItemViewModel : public EngineerItemViewModel {
public:
    Property<std::string> MessageProperty;
};

class EngineerData : public RefCounted { // one thing that the engineer has to say
public:
    std::string MessageId;
    bool CloseTriggerIsOn = true; // a touch anywhere ends it
    bool BlockRaycast = false;
    Ref<EngineerItemViewModel> ContentViewModel;
};

} // namespace orvanta
