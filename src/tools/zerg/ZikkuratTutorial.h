#pragma once

#include "app/signals/ZergBaseSignals.h"
#include "features/zerg/ZergForgeBuffName.h"
#include "tools/story/Guide.h"

namespace orvanta {

class ItemToFeedZerg;
class RuzozResourcesTool;
class ZikkuratRuzozTool;
class ZikkuratTutorialStep;
struct ZergBuffData;

// It leads through the first building and feeding of a zerg. Nothing real is spent meanwhile: the units come from a
// list of the tutorial, and what they change is only shown.
class ZikkuratTutorial : public RefCounted {
public:
    using ZergBuffData = orvanta::ZergBuffData;
    enum class EStateEvent : int32_t { SelectCell = 0, SelectZerg, BuildZerg, ZergFeeding, ZergFeed };

    explicit ZikkuratTutorial(ZikkuratRuzozTool& tool);
    ~ZikkuratTutorial() override;

    bool IsStarted() const { return _state == GuideState::Started; }
    void Start(bool force); // force: from the first step, and none is kept
    void Stop();
    void SetState(EStateEvent state, const Ziggurat_ZergFeedSignal& fed = {}); // The player has done this.
    std::vector<Ref<ItemToFeedZerg>> GetItemsToFeedRuzoz();
    int32_t GetBuffValue(const ZergBuffData& data); // The first question after a feeding adds what that has brought.

    // ---- For the steps

    Event<> OnCellSelectedEvent, OnZergSelectedEvent, OnBuildZergEvent, OnZergFeedingEvent;
    Event<const Ziggurat_ZergFeedSignal&> OnDeployEvent;
    ZikkuratRuzozTool& Tool() const { return _tool; }
    bool IsForced() const { return _force; }
    bool IsCurrent(const ZikkuratTutorialStep& step) const { return _currentStep == &step; }
    void ChangeStepHandler(int32_t step); // to this one, or to the nearest one before it that can start
    void InitBuff(int32_t cellId);
    void AddNucleotids(int32_t value) const;

private:
    bool PlayStep(int32_t id); // false when it can't start
    void Complete();
    void ResetBuff();
    RuzozResourcesTool* ResourcesTool() const;
    void ShowTutorialResources(bool show) const;

    ZikkuratRuzozTool& _tool;
    GuideState _state = GuideState::NotStarted;
    bool _force = false, _isFillFakeItemsToFeedRuzoz = false;
    std::vector<Ref<ZikkuratTutorialStep>> _steps;
    Ref<ZikkuratTutorialStep> _currentStep;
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
