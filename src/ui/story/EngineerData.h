#pragma once

#include "engine/base/ClassInfo.h"
#include "ui/mvvm/IViewModel.h"
#include "ui/mvvm/Property.h"
#include "ui/story/Avatars.h"

namespace orvanta {

// Tells what stands beside the engineer, or who speaks.
class EngineerItemViewModel : public RefCounted, public IViewModel {
public:
    static constexpr bool IsData = false;
    AvatarSetup Avatar;
    std::string TtsMessageCode;
    void UpdateStaticData() override {}
    virtual std::string TtsMessage() const = 0;
    virtual const ClassInfo& GetWidgetType() const = 0;
};

class EngineerData : public RefCounted {
public:
    explicit EngineerData(Ref<EngineerItemViewModel> content = {}) : ContentViewModel(std::move(content)) {}
    std::string MessageId;
    // A touch anywhere ends it.
    bool CloseTriggerIsOn = true;
    bool BlockRaycast = false;
    Ref<EngineerItemViewModel> ContentViewModel;
    const ClassInfo* GetContentType() const { return ContentViewModel ? &ContentViewModel->GetWidgetType() : nullptr; }
};

} // namespace orvanta
