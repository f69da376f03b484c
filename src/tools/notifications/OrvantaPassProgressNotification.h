#pragma once

#include "engine/base/Maths.h"
#include "tools/chain/INotification.h"

namespace orvanta {

class OrvantaPassButtonModel;
class OrvantaPassButtonViewModel;
class Tween;

// Flies earned stars to the pass button and fills its bar. The button keeps its old model until then.
class OrvantaPassProgressNotification : public INotification, public IIgnoreCheckChildTools {
public:
    OrvantaPassProgressNotification(Ref<OrvantaPassButtonModel> newModel, int32_t stars, Vector3 starsTarget);
    ~OrvantaPassProgressNotification() override;
    bool CanShow() override { return true; }
    Task<> Show(Ref<ToolBase> parentTool, CancellationToken token) override;

private:
    Task<> StartProgressAnimation(CancellationToken token) const;
    Task<> StartNewLevelAnimation(CancellationToken token) const;
    static Ref<Tween> GetOrvantaPassProgressTween(const Ref<OrvantaPassButtonViewModel>& button, float value);

    Ref<OrvantaPassButtonModel> _newModel;
    int32_t _stars;
    Vector3 _starsTarget;
};

} // namespace orvanta
