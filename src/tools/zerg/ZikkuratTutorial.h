#pragma once

#include "features/zerg/ZergForgeBuffName.h"
#include "tools/story/Guide.h"
#include "tools/zerg/ZikkuratTutorialStep.h"

namespace orvanta {

class ItemToFeedZerg;
class SignalBus;
class Ziggurat_ZergFeedSignal;
class ZikkuratRuzozTool;
struct ZergBuffData;

// It leads through the first building and feeding of a zerg. Nothing real is spent meanwhile: the units come from a
// list of the tutorial, and what they change is only shown.
class ZikkuratTutorial : public RefCounted {
public:
    using ZergBuffData = orvanta::ZergBuffData;
    using EStateEvent = ZikkuratTutorialStep::Action;

    ZikkuratTutorial(ZikkuratRuzozTool& tool, SignalBus& signalBus);
    ~ZikkuratTutorial() override;

    bool IsStarted() const { return _state == GuideState::Started; }
    void Start(bool force); // Then it begins anew, and its steps are not kept.
    void Stop();
    void SetState(EStateEvent action); // The player has done this.
    void OnFed(const Ziggurat_ZergFeedSignal& fed);
    std::vector<Ref<ItemToFeedZerg>> GetItemsToFeedRuzoz();
    int32_t GetBuffValue(const ZergBuffData& data); // The first question after a feeding adds what that has brought.

    // ---- For the steps

    ZikkuratRuzozTool& Tool() const { return _tool; }
    void GoTo(int32_t step); // It begins this one, or the nearest one before it that can begin.
    void InitBuff(int32_t cellId);

private:
    void SaveStep(int32_t step, GuideState state) const;
    void Complete();
    void LeaveStep();
    void ShowTutorialResources(bool show) const;

    ZikkuratRuzozTool& _tool;
    SignalBus& _signalBus;
    GuideState _state = GuideState::NotStarted;
    bool _force = false, _isFillFakeItemsToFeedRuzoz = false;
    std::vector<std::unique_ptr<ZikkuratTutorialStep>> _steps; // The first one is step 1.
    ZikkuratTutorialStep* _current = nullptr;
    std::map<ZergForgeBuffName, int32_t> _buffValues; // empty until the zerg's cell is known
    std::set<ZergForgeBuffName> _raised;              // by the last feeding
};

struct ZergBuffData {
    Handle<ZikkuratTutorial> Tutor;
    ZergForgeBuffName Property{};
    int32_t ZergCode = 0, CellId = 0, UnitCode = 0;
    float BaseValue = 0;
    bool TutorIsStarted() const { return Tutor && Tutor->IsStarted(); }
};

} // namespace orvanta
