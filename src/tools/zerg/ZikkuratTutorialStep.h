#pragma once

#include "engine/base/Ref.h"

namespace orvanta {

class ItemToFeedZerg;
class ZikkuratTutorial;
struct ZergBuffData;

class ZikkuratTutorialStep {
public:
    enum class Action : int32_t { SelectCell = 0, SelectZerg, BuildZerg, ZergFeeding, ZergFeed };
    using Items = std::vector<Ref<ItemToFeedZerg>>;

    static std::vector<std::unique_ptr<ZikkuratTutorialStep>> MakeAll(ZikkuratTutorial& owner);

    ZikkuratTutorialStep(ZikkuratTutorial& owner, int32_t id) : Id(id), _owner(owner) {}
    virtual ~ZikkuratTutorialStep() = default;

    const int32_t Id; // from 1

    // A step that is complete must leave the next one able to start.
    virtual bool CanStart() const { return true; }
    virtual bool CanComplete() const = 0;
    virtual void Reset() {}
    virtual void Enter() = 0;
    virtual void OnAction(Action action) {} // It has not completed the step, and the step could still start.

    virtual bool Eat(int32_t unitCode) { return false; } // It gives false for a unit that the step does not want.
    virtual Items GetItemsToFeedRuzoz() const { return {}; }
    virtual int32_t GetBuffValue(const ZergBuffData& data) const { return 0; }

protected:
    ZikkuratTutorial& _owner;
};

} // namespace orvanta
