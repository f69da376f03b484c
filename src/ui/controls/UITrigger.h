#pragma once

#include "engine/scene/WiredEvent.h"
#include "engine/ui/MaskableGraphic.h"
#include "engine/ui/input/PointerData.h"
#include "engine/ui/input/PointerEvents.h"
#include "ui/controls/GuiSoundController.h"

namespace orvanta {

class Job;

// An area that is drawn as nothing and hears touches. Held down, it may click again and again.
class UITrigger : public MaskableGraphic,
                  public IPointerClick,
                  public IPointerDown,
                  public IPointerUp,
                  public IPointerExit {
public:
    using ClickEvent = WiredEvent<Ref<PointerData>>; // none for clicks made by code

    UITrigger();
    ~UITrigger() override;
    inline static Event<UITrigger&> OnClick; // of all triggers
    inline static Event<UITrigger&, PointerData*> OnClickWithPointerEventDataEvent;

    SoundTags SoundTag = SoundTags::Button;
    std::string OnPointerClickHandlerName; // called on this object and those above; "" passes no clicks on
    bool AllowAutoClick = false;
    float AutoClickDelay = 0.5f, AutoClickInterval = 0.2f; // seconds
    ClickEvent OnClickEvent;

    bool Interactable() const { return _interactable; }
    void SetInteractable(bool value);
    bool ShouldSendActivityEvents() const { return OnClickEvent.WiredCount() > 0; }

    void OnPointerClick(PointerData* data) override;
    void OnPointerDown(PointerData* data) override;
    void OnPointerUp(PointerData*) override { StopAutoClick(); }
    void OnPointerExit(PointerData*) override { StopAutoClick(); }
    void OnEnable() override;
    void OnDisable() override;
    void OnRemoved() override { StopAutoClick(); }

protected:
    void BuildMesh(MeshBuilder&) override {}

private:
    void StopAutoClick();
    void TellEnabled(bool enabled);

    bool _interactable = true;
    Ref<Job> autoClickJob;
    BOOST_DESCRIBE_CLASS(UITrigger, (MaskableGraphic),
                         (SoundTag, OnPointerClickHandlerName, AllowAutoClick, AutoClickDelay, AutoClickInterval,
                          OnClickEvent, Interactable, SetInteractable),
                         (), ())
};

} // namespace orvanta
