#pragma once

#include "tools/chain/ToolBase.h"
#include "ui/boxes/OpenObjectSetupData.h"

namespace orvanta {

class UIFormOpenObjectEffect;

class OpenObjectEffectTool : public ToolBase { // presents what is new to the player, one thing after the other
public:
    using Items = std::vector<OpenObjectSetupData>;

    static Ref<OpenObjectEffectTool> Create(MapView* view, Items objects, Callback<void()> completed = {});
    OpenObjectEffectTool(MapView* view, Items objects, Callback<void()> completed);

    void AddItems(Items objects);
    // Whether another window has opened over it before the player could see anything.
    bool CameTooEarly() const { return IsDestroying() && !_hasShown && _currentSetupDataIndex < _data.size(); }
    void Destroy(bool stopAllJobs) override;

protected:
    void AddAllForms() override;

private:
    bool CheckNextSteps();
    void SetupFormOpenObjectEffect(UIFormOpenObjectEffect& form);
    Task<> Prewarm();
    Task<> ShowCurrentSetupData();
    void FadeInCompletedEventHandler() { _hasShown = true; }
    void FadeOutCompletedEventHandler();
    void OptionalButtonClickedEventHandler();

    Items _data;
    Callback<void()> _fadeOutCompletedCallback;
    size_t _currentSetupDataIndex = 0;
    bool _hasShown = false;
};

} // namespace orvanta
