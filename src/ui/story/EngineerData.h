#pragma once

#include "engine/base/ClassInfo.h"
#include "ui/mvvm/IViewModel.h"
#include "ui/mvvm/Property.h"
#include "ui/story/Avatars.h"

namespace orvanta {

class EngineerItemViewModel : public RefCounted, public IViewModel { // what stands beside the engineer, or who speaks
public:
    static constexpr bool IsData = false;
    AvatarSetup Avatar;
    std::string TtsMessageCode;
    void UpdateStaticData() override {}
    virtual std::string TtsMessage() const = 0;         // what is spoken
    virtual const ClassInfo& GetWidgetType() const = 0; // the panel that shows it
};

class EngineerData : public RefCounted { // one thing that the engineer has to say
public:
    explicit EngineerData(Ref<EngineerItemViewModel> content = {}) : ContentViewModel(std::move(content)) {}
    std::string MessageId;
    bool CloseTriggerIsOn = true; // a touch anywhere ends it
    bool BlockRaycast = false;
    Ref<EngineerItemViewModel> ContentViewModel;
    const ClassInfo* GetContentType() const { return ContentViewModel ? &ContentViewModel->GetWidgetType() : nullptr; }
};

} // namespace orvanta
